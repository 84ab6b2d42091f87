// Things that are used step by step: what they ask for, take and give, and what stays in them.
#include <gmock/gmock.h>

#include <fstream>

#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "engine/storage/Files.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/Navigator.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/story/Dialogs.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/world/InteractionManager.hpp"
#include "game/world/LongUnlockManager.hpp"
#include "game/world/TradePanels.hpp"
#include "tests/startup/GameFixture.hpp"

namespace interactions_test {

using namespace game;
using engine::Object;
using world::InteractionObjectComponent;

InteractionObjectComponent& Make(const std::string& uid) {
  Object& original = engine::TemplateFromText(R"({"BoxCollider": {"Trigger": true},
      "InteractionObjectComponent": {"Uid": ")" +
                                              uid + R"(", "MarkerPosition": "."}})");
  return *engine::Instantiate(engine::Scenes::Services(), original).Find<InteractionObjectComponent>();
}

/// Notes down what a thing in the world brings about.
struct Witness {
  Witness() {
    engine::Container& scene = engine::Scenes::Services();
    scene.Get<core::StatisticsHappened>().Listen(this, &Witness::OnCounted);
    scene.Get<core::AlertsShow>().Listen(this, &Witness::OnSaid);
    scene.Get<story::StartDialogInstantly>().Listen(this, &Witness::OnSaid);
  }
  ~Witness() { engine::AnySignal::Forget(this, sizeof *this); }
  void OnCounted(std::string key, int) { heard.push_back(key); }
  void OnSaid(std::string what) { heard.push_back(what); }

  std::vector<std::string> heard;
};

struct Interactions : GameFixture {
  Interactions() {
    Write("tables/interactions.tsv",
          "Uid\tMarker\tMarkerDistance\tEvents\n"
          "Well\tIcon\t3\tGive::Bottle/2:2:well:Draw|JustEvent::well.empty:1:well:\n"
          "Barter\tIcon\t3\tGive:Rope/3:Log/4:2:well:Swap\n"
          "Engine\tIcon\t3\tLongUnlock::Engine:1:well:\n"
          "Gate\t\t3\tEnterArea:::1:well:\n");
    Write("tables/unlocks.tsv",
          "Uid\tPicture\tType\tItems\tButton\tDublons\n"
          "Engine\twell\tSixItems\tLog:10|KeyCard:2\tButtons.Repair\t7\n");
    Enter("Game");
    Play(0.5);
    pockets = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
    pockets->Storage->Clear(true);
  }

  static void Tap(const InteractionObjectComponent& thing) {
    Get<hud::SceneMarkerSystem>().Get(thing.Owner())->OnClick();
    Play(4);  // opening takes three seconds
  }
  static void Press(const char* button) {
    Get<world::UIWantedPanel>().Owner().At(button)->Find<ui::UISimpleButton>()->Click();
    Play(1);
  }

  std::shared_ptr<items::StackContainer> pockets;
};

TEST_F(Interactions, GiveWhatTheyHaveStepByStep) {
  const auto& well = Make("Well");
  const engine::Ref<const InteractionObjectComponent> alive(well);
  const Object& place = well.Owner();
  for (int times = 1; times <= 2; ++times) {
    Tap(well);
    Get<items::UIDropContainerPanel>().Owner().At("Buttons/Take")->Find<ui::UISimpleButton>()->Click();
    Play(1);
    EXPECT_EQ(pockets->Count("Bottle"), 2 * times);
  }
  EXPECT_EQ(well.GetStep(), 1);
  Tap(well);
  EXPECT_EQ(Counted("well.empty"), 1);
  EXPECT_FALSE(alive);  // that was the well's last step
  EXPECT_FALSE(place.Find<engine::Collider>()) << "what stands behind it can be pressed";
}

TEST_F(Interactions, TakeExactlyWhatAnExchangeAsksFor) {
  const auto& barter = Make("Barter");
  const auto& interactions = Get<world::InteractionManager>();
  EXPECT_FALSE(interactions.CheckItems({"Rope", "Log"}));
  pockets->Put({"Rope"}, 5);
  EXPECT_TRUE(interactions.CheckItems({"Log", "Rope"}));
  Tap(barter);
  Press("Button");
  EXPECT_EQ(pockets->Count("Rope"), 2);
  EXPECT_EQ(pockets->Count("Log"), 4);
  EXPECT_EQ(Counted("Take.Barter"), 1);
  EXPECT_EQ(Counted("Give.Barter"), 1);
}

/// The offer of the film is still leaving when the film ends.
TEST_F(Interactions, AreOverOnceAFilmHasBroughtWhatTheyTake) {
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
  Tap(Make("Barter"));
  Press("Button");
  Get<shop::UIItemPurchseWithVideoPopup>()
      .Owner()
      .At("Main/Panel/Buttons/Video")
      ->Find<ui::UISimpleButton>()
      ->Click();
  Play(1);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);
  EXPECT_EQ(pockets->Count("Log"), 4);
  EXPECT_EQ(Counted("Take.Barter"), 1);
}

TEST_F(Interactions, ArePointedAtWhereverTheyLie) {
  const engine::Object& player = Get<player::Movement>().Owner();
  Object& well = Make("Well").Owner();
  const auto turn = [&](const glm::vec3& fromPlayer) {
    well.SetPosition(player.ToWorld(fromPlayer));
    Get<hud::Navigator>().ShowNearInteractionObject();
    Play(0.05);
    return Get<hud::Navigator>().Owner().At("Arrow")->LocalAngles().z;
  };
  const auto near = [](float degrees) {
    return testing::Truly([=](float turn) { return std::abs(std::remainder(turn - degrees, 360.f)) < 5; });
  };
  EXPECT_THAT(turn({0, 0, 40}), near(0));
  EXPECT_THAT(turn({20, 0, -20}), near(-135));
  EXPECT_THAT(turn({-30, 0, -1}), near(90));
  EXPECT_THAT(turn({0, 0, -20}), near(180));
  well.SetActive(false);
  EXPECT_FALSE(Get<hud::Navigator>().GetNearest()) << "it points to what isn't there any more";
}

TEST_F(Interactions, KeepThePartsOfALongRepairBetweenVisits) {
  const auto& broken = Make("Engine");
  const auto tapSlots = [&](bool isLit) {
    Tap(broken);
    EXPECT_EQ(Get<world::UIWantedPanel>().Owner().At("Button")->Find<ui::UISimpleButton>()->IsBlocked(),
              !isLit);
    for (const char* const slot : {"Wanted/1", "Wanted/2"})
      Get<world::UIWantedPanel>().Owner().At(slot)->Find<world::WantedSlot>()->Tap();
    Press("Button");
  };
  pockets->Put({"Log"}, 4);
  pockets->Put({"KeyCard"}, 1);
  tapSlots(false);
  EXPECT_EQ(pockets->Count("Log"), 0);
  EXPECT_EQ(Counted("repair.Engine"), 0);
  Get<core::OnBackFull>().Fire();
  Play(1);

  pockets->Put({"Log"}, 9);
  pockets->Put({"KeyCard"}, 1);
  tapSlots(true);
  EXPECT_EQ(pockets->Count("Log"), 3);  // six were missing
  EXPECT_EQ(pockets->Count("KeyCard"), 0);
  EXPECT_EQ(Counted("repair.Engine"), 1);
  EXPECT_EQ(Get<save::GameDataSaver>().Get("repair.Engine"), 1);
}

TEST_F(Interactions, KeepWhatWasBroughtUntilAllIsThere) {
  Tap(Make("Barter"));
  const auto bring = [&](int ropes) {
    Get<core::OnBackFull>().Fire();
    Play(1);
    pockets->Put({"Rope"}, ropes);
    Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("NpcBackpack");
    Play(1);
    Get<world::UIWantedPanel>().Owner().At("Wanted/1")->Find<world::WantedSlot>()->Tap();
    Press("Button");
  };
  bring(2);
  EXPECT_EQ(Counted("Take.Barter"), 0);
  EXPECT_TRUE(engine::World::Find<items::NoHaveItemView>()) << "it tells what is missing";
  bring(2);
  EXPECT_EQ(pockets->Count("Rope"), 1);
  EXPECT_EQ(Counted("Take.Barter"), 1);
}

struct Well : Interactions {
  Well() {
    well.Find<InteractionObjectComponent>()->Uid = "Well";
    engine::Inject(engine::Scenes::Services(), well);
    well.Wake();
  }
  /// Whether the key E uses the well.
  static bool IsUsed() {
    Play(0.5);
    engine::Input::PressKey("E", true);
    Play(0.1);
    engine::Input::PressKey("E", false);
    Play(4);
    return Get<ui::WindowsController>().OpenWindows() > 1;
  }
  Object& Block(float ahead, float width) const {
    Object& block = Object::Make("Block");
    block.SetLayer(engine::LayerNumber("Wall"));
    block.SetPosition(eyes.Position() + eyes.Forward() * ahead);
    block.Add<engine::BoxCollider>().SetSize({width, width, 0.1f});
    return block;
  }

  const Object& eyes = engine::Camera::Main()->Owner();
  Object& well = engine::CopyAsleep(*engine::FindTemplate("Land/Use"));
};

/// So close to the well, the player's eyes are inside its collider.
TEST_F(Well, AnswersWhoStandsRightBeforeIt) {
  well.SetPosition(eyes.Position() - glm::vec3(0, 1.2f, 0));
  Play(0.5);
  EXPECT_TRUE(Get<player::ActivityController>().IsBlinkingIcon());
  EXPECT_TRUE(IsUsed());
}

TEST_F(Well, AnswersThroughItsStonesAndNoWall) {
  well.SetPosition(eyes.Position() + eyes.Forward() * 1.8f - glm::vec3(0, 1.2f, 0));
  Block(1.5f, 0.6f);
  Object& house = Block(0.8f, 4);
  EXPECT_FALSE(IsUsed());
  house.SetActive(false);
  EXPECT_TRUE(IsUsed());
}

TEST_F(Interactions, GiveBackWhatAnotherVersionWanted) {
  const auto& broken = Make("Engine");
  auto& containers = Get<items::ContainersFactory>();
  for (const auto& [slots, surplus] : {std::pair(2, 4), std::pair(3, 14)}) {  // wanted: 10 logs, in 2 slots
    containers.RemoveContainer("Engine");
    containers.Container("Engine", slots)->Cells()[0]->Set(&Get<items::Items>().Get("Log"), 14);
    Tap(broken);
    EXPECT_EQ(pockets->Count("Log"), surplus);
    Get<core::OnBackFull>().Fire();
    Play(1);
    pockets->Storage->Clear(true);
  }
}

TEST_F(Interactions, NoticeWhoComesNear) {
  auto& gate = Make("Gate");
  Get<world::InteractionSignal>().Fire(gate, world::InteractionAction::CameToArea);
  EXPECT_EQ(Counted("EnterArea.Gate"), 1);
}

struct Authored : GameFixture {};

TEST_F(Authored, ThingsOfTheWorldAllAnswer) {
  std::ifstream table(engine::files::Authored("tables/interactions.tsv"));
  std::string line;
  std::getline(table, line);
  std::vector<std::string> silent;
  Enter("Game");
  Witness witness;
  while (std::getline(table, line)) {
    Play(0.5);
    const std::string uid = line.substr(0, line.find('\t'));
    auto& thing = Make(uid);
    witness.heard.clear();
    const auto& windows = Get<ui::WindowsController>();
    const int open = windows.OpenWindows();
    if (const auto* const mark = Get<hud::SceneMarkerSystem>().Get(thing.Owner()))
      mark->OnClick();
    else
      Get<world::InteractionSignal>().Fire(thing, world::InteractionAction::CameToArea);
    const auto isSilent = [&] { return witness.heard.empty() && windows.OpenWindows() <= open; };
    for (int second = 0; second < 5 && isSilent(); ++second) Play(1);
    if (isSilent()) silent.push_back(uid);
    Get<core::OnBackFull>().Fire();
    Get<enemies::EnemyFabric>().DestroyAllEnemies();  // some things lead to enemies, such as a bunker's door
  }
  EXPECT_THAT(silent, testing::IsEmpty());
}

TEST_F(Authored, WhatWasMendedIsNotAskedForAgain) {
  Enter("Game");
  const auto isRepair = [](const InteractionObjectComponent* thing) {
    const auto* const row = Get<const world::InteractionObjectsModel>().Get(thing->Uid);
    return row && row->Events.front().Rule == world::InteractionRules::LongUnlock;
  };
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary37");  // shows the machine in the lake's bunker
  std::vector<std::string> mended;
  for (const char* const name :
       {"Islands/Bunker", "Islands/Plane", "Islands/Container", "Islands/Lake", "Islands/Hangar",
        "Islands/CrashPlane", "Islands/RadioTower", "Bunkers/TraderBunker", "Bunkers/LakeBunker"}) {
    Object& place = engine::Instantiate(engine::Scenes::Services(), *engine::FindTemplate(name));
    for (const char* const late : {"CargoBridge", "PowerBoxDoor"})
      if (Object* const thing = place.Child(late)) thing->SetActive(true);  // as the story does
    const auto next = [&] {
      const auto things = place.FindAllBelow<InteractionObjectComponent>();
      const auto found = std::ranges::find_if(things, isRepair);
      return found == things.end() ? nullptr : *found;
    };
    while (const auto* const thing = next()) {
      mended.push_back(thing->Uid);
      Get<save::GameDataSaver>().Add("repair." + thing->Uid);
      ASSERT_FALSE(thing->Owner().IsActive()) << thing->Uid;
    }
    place.DestroyNow();
  }
  EXPECT_EQ(mended.size(), 9u);
}

}  // namespace interactions_test
