#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/PickablesManager.hpp"
#include "tests/TempFolder.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/scene/Authoring.hpp"
#include "tests/ui/BindWindows.hpp"

namespace {

using namespace game;
using testing::ElementsAre;

struct Taking : Authoring {
  Taking() {
    addItems.Listen(this, &Taking::OnAdd);
    statistics.Listen(this, &Taking::OnStatistics);
    experience.Listen(this, &Taking::OnExperience);
  }
  ~Taking() override { engine::AnySignal::Forget(this, sizeof *this); }

  void OnAdd(const items::AddItemData& data) {
    for (const items::ItemForAdd& item : data.Items.Items)
      added.push_back(item.Uid + NumberOf(item.Quantity));
    if (hasRoom && data.OnSpaceEnough) data.OnSpaceEnough(true);
  }
  void OnStatistics(const std::string& key, double value) { counted[key] += value; }
  void OnExperience(core::ExpType) { ++experiences; }
  engine::Container& WithWindows() {
    windows.Bind<core::ObserverManager>();
    BindWindows(windows);
    windows.Bind<ui::TempBlockWindows>();
    windows.Bind<core::Swimming>();
    windows.Bind<ui::WindowsOpenSequencer>();
    return windows;
  }
  static std::string NumberOf(int number) { return " " + std::to_string(number); }

  const items::Pickables fixed = *engine::FromText<items::Pickables>(
      R"({"List": [{"Name": "Box", "Items": ["Nails:1:6:6", "Nothing:1:1:1", "Canned:1:1:1"]}]})");
  const items::ItemGenerator generated = *engine::FromText<items::ItemGenerator>(
      R"({"Generators": [{"Id": "Leaf", "Items": ["PalmLeaf:1:2:2"]}, {"Id": "Letter", "Items": ["DiaryRecord:1:1:1"]}]})");
  core::AddItemGroup addItems;
  core::StatisticsAdd statistics;
  core::AddExpirience experience;
  core::StatisticsHappened happened;
  const TempFolder folder;
  engine::SettingsStore settings{folder / "settings.db"};
  const engine::Owned<core::MockDataService> data = MadeOf<core::MockDataService>(settings);
  const story::DiaryData records = *engine::FromText<story::DiaryData>(
      R"({"_res": [{"Uid": "Hello", "StartKey": "level.up2", "DropContainers": ["Letter"]}]})");
  story::DiaryChange change;
  story::DiaryLastTaken lastTaken;
  const engine::Owned<story::DiarySaver> saver =
      MadeOf<story::DiarySaver>(records, As<core::IDataService>(*data), change, lastTaken);
  core::StatisticsInc increased;
  core::StatisticsSet set;
  core::StatisticEvent event;
  core::StatisticsChange counting;
  const engine::Owned<core::StatisticsManager> life = MadeOf<core::StatisticsManager>(
      As<core::IDataService>(*data), increased, statistics, set, event, counting, happened);
  core::AlertsShow alerts;
  engine::Container windows;
  const engine::Owned<story::DiaryManager> diary =
      MadeIn<story::DiaryManager>(WithWindows(), records, *saver, *life, statistics, happened, alerts);
  const engine::Owned<player::PickablesManager> pickables =
      MadeOf<player::PickablesManager>(fixed, generated, addItems, statistics, experience, *diary);

  bool hasRoom = true;
  std::vector<std::string> added;
  std::map<std::string, double> counted;
  int experiences = 0;
};

TEST_F(Taking, GivesItemsStatisticsAndExperience) {
  pickables->Take("Box", true);
  EXPECT_THAT(added, ElementsAre("Nails 6", "Canned 1"));
  EXPECT_EQ(counted["container.collected.Box"], 1);
  EXPECT_EQ(counted["resource.collected.Nails"], 6);
  EXPECT_EQ(counted["resource.collected.all"], 7);
  EXPECT_EQ(experiences, 0);  // only what drifts by gives experience
  pickables->Take("Leaf", false);
  EXPECT_EQ(experiences, 0);
  pickables->Take("Leaf", true);
  EXPECT_EQ(experiences, 1);

  counted.clear();
  pickables->Take("Unheard", true);
  EXPECT_TRUE(counted.empty());
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(Taking, WhatDoesNotFitStays) {
  int taken = 0;
  hasRoom = false;
  pickables->Take("Leaf", true, [&] { ++taken; });
  EXPECT_EQ(taken, 0);
  EXPECT_TRUE(counted.empty());
  EXPECT_EQ(experiences, 0);
  hasRoom = true;
  happened.Fire("level.up2", 2);
  pickables->Take("Letter", true, [&] { ++taken; });
  EXPECT_EQ(taken, 1);
  EXPECT_THAT(added, ElementsAre("PalmLeaf 2"));  // letters go to the diary
  pickables->Take("Letter", true);
  EXPECT_EQ(counted["record.get.Hello"], 1);
}

TEST_F(Taking, AThingInABunkerTellsOnceThatItWasTaken) {
  core::GetPickable taken;
  engine::Object& object = engine::Object::Make("Can");
  auto& can = object.Add<player::BunkerPickableComponent>();
  can.Inject(taken);
  can.SetUid("Canned.Bunker1");
  EXPECT_EQ(can.Uid(), "Canned");
  std::string told;
  can.Listen([&](const std::string& id) {
    told += id;
    throw std::runtime_error("no such place");
  });
  taken.Fire(object.Id() + 1);
  EXPECT_EQ(told, "");
  taken.Fire(object.Id());
  taken.Fire(object.Id());
  EXPECT_EQ(told, "Canned.Bunker1");
}

}  // namespace
