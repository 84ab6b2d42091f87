// Stations on the dove: what lies in them is neither lost nor doubled, and only so many work at once.
#include "engine/services/ServiceStubs.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/stations/BuyMoreWindow.hpp"
#include "game/stations/CollectorWindow.hpp"
#include "game/stations/ProcessesExtendedWindow.hpp"
#include "game/stations/StationUpgradableManager.hpp"
#include "game/stations/StatusStorageManager.hpp"
#include "game/stations/UpgradeForDublons.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using engine::clock::kTicksPerSecond;
using stations::CellState;
using stations::StationInstance;
using stations::StationKind;

constexpr double kMonth = 30 * 86400;

TEST_F(Homestead, WhatLayInAStationGoesToItsOwner) {
  const auto entries = [] {
    Get<save::SaveGameManager>().Save(false, "test");
    return Get<player::PlayerManager>().GetPlayerJson()->UidEntries.size();
  };
  const size_t before = entries();
  StationInstance& chest = Build("SmallChest");
  for (int cell = 0; cell < 14; ++cell) Put(*chest.StorageInput, cell, "Stone", 5);
  Put(*chest.StorageInput, 14, "Hook", 1);
  StationInstance& fire = Build("Campfire", 0);
  Make(fire, "FishFried1");
  Later(21);
  Make(fire, "FishFried1");
  auto expected = Owned();
  expected["Stone"] += 70;
  expected["Hook"] += 1;
  for (const char* each : {"FishFried", "Fish", "Log"}) ++expected[each];
  const auto removed = chest.Uid;
  Build("Stove", 3);
  for (const char* each : {"SmallChest", "Campfire", "Stove"}) Remove(each);
  EXPECT_EQ(entries(), before) << "nobody asks for what remains of them";
  EXPECT_EQ(Owned(), expected);
  for (const char* const own : {"Stone", "Fish", "Log"})
    EXPECT_EQ(Counted(std::string("item.add.") + own), 0);
  EXPECT_EQ(Counted("item.add.FishFried"), 1) << "he has made it";
  EXPECT_EQ(Stations().FindInstance(removed), nullptr);
  SaveAndBegin();
  EXPECT_EQ(Owned(), expected);
}

TEST_F(Homestead, NoTwoStationsShareAName) {
  engine::Chance().Seed(5);
  const std::string first = Build("SmallChest").Uid;
  engine::Chance().Seed(5);  // another start of the game may draw the same numbers
  EXPECT_NE(Build("SmallChest", 0).Uid, first);
}

TEST_F(Homestead, AFireWarmsWhoStandsByIt) {
  auto& body = Get<player::ICharacteristicManager>();
  const player::ICharacteristic& warmth = *body.GetCharacteristic("Temperature");
  body.Change("Temperature", {player::EffectType::increment, -14, {}});
  const int cold = warmth.Value();
  Play(5);
  EXPECT_LE(warmth.Value(), cold + 1);
  Build("Campfire", 0);
  Play(12);
  EXPECT_GE(warmth.Value(), cold + 4);
  Play(30);
  EXPECT_LE(warmth.Value(), 3);
}

TEST_F(Homestead, AWindowKeepsItsStationWhileOthersAreOpenedFromIt) {
  for (const char* const each : {"FoodStorage", "Sawmill", "Bed", "BigChest", "CropPlot"}) Build(each);
  auto& windows = Get<ui::WindowsController>();
  Stations().Open("FoodStorage", "");
  windows.Window<stations::UpgradeStationManager>().Fire();
  windows.Window<stations::UpgradeForDublonsManager, int>().Fire(5);
  Stations().Open("Bed", "");
  Get<core::OnBackFull>().Fire();
  Stations().Open("BigChest", "");
  windows.Window<stations::UpgradeForDublonsManager, int>().Fire(5);
  Stations().Open("CropPlot", "");
  Get<core::OnBackFull>().Fire();
  Stations().Open("FoodStorage", "");
  Stations().Open("Sawmill", "Plank");
  Get<core::OnBack>().Fire();
  EXPECT_EQ(windows.OpenWindows(), 2);
  Remove("FoodStorage");
  Play(0.5);
  EXPECT_EQ(Stations().FindStations("FoodStorage").size(), 0u);
}

TEST_F(Homestead, TheWorkshopThatCanMakeItAndHasRoomOpens) {
  using stations::CellState;
  stations::StationInstance &old = Build("RainCatcher", 0), &larger = Build("RainCatcher", 1.5f);
  const auto opened = [](const char* item) {
    Stations().Open("RainCatcher", item);
    return Stations().Current;
  };
  EXPECT_EQ(opened("Bottle"), &old);
  larger.Find("Level")->Value = 2;
  EXPECT_EQ(opened("Canteen"), &larger);
  EXPECT_EQ(opened("EmptyCanteen"), &larger) << "errands name what is filled";

  const auto fill = [](stations::StationInstance& station) {
    const auto production = stations::ProductionOf(station);
    while (production->Find(CellState::Empty) >= 0 || production->Find(CellState::Locked) >= 0)
      Make(station, "Bottle1");
  };
  fill(old);
  EXPECT_EQ(opened("Bottle"), &larger);
  fill(larger);
  EXPECT_EQ(opened("Bottle"), &old);
  EXPECT_EQ(opened("Canteen"), &larger);

  stations::ProductionOf(larger)->SpeedUpAll();
  stations::ProductionOf(old)->Clear(0);
  EXPECT_EQ(opened("Bottle"), &larger) << "where it only has to be taken";
}

TEST_F(Homestead, AWindowClosesWithItsStationAlsoWhenAnotherWasOpenedFromIt) {
  for (const char* const each : {"NetForCatching", "Sawmill"}) Build(each);
  Stations().Open("NetForCatching", "");
  Get<ui::WindowsController>().Window<ui::AlertPopupManager, std::string>().Fire("Popups.NoPlace");
  Stations().Open("Sawmill", "Plank");
  EXPECT_EQ(Stations().Current->Name(), "Sawmill") << "though the net's window was back for a moment";
  Get<core::OnBack>().Fire();
  Get<stations::UICollectorPanel>()
      .UpgradeDisplay()
      .Owner()
      .At("Upgrade")
      ->Find<ui::UISimpleButton>()
      ->Click();
  EXPECT_EQ(Stations().Current->Name(), "NetForCatching") << "or the sawmill would be improved";
  Get<core::OnBack>().Fire();
  Remove("NetForCatching");
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);
}

TEST_F(Homestead, AFilmBringsAnImprovementForward) {
  constexpr int kHour = 3600;
  StationInstance& sawmill = Build("Sawmill");
  auto& timers = Get<core::GameTimer>();
  const int timer = timers.Start(2 * kHour, false, false);
  sawmill.Find("ProcessCount")->Value = timer;
  Later(kHour);
  Stations().OpenInstance(sawmill, "");
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
  const auto watch = [&] {
    Play(0.5);
    Get<stations::UIStationUpgradablePanel>()
        .UpgradeDisplay()
        .Owner()
        .At("SpeedUp")
        ->Find<ui::UISimpleButton>()
        ->Click();
    Get<windows::SpeedUpPopup>().Owner().At("Main/Panel/Buttons/Film")->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  };
  watch();
  EXPECT_NEAR(timers.GetRemainingTime(timer), kHour / 2, 2);
  EXPECT_NEAR(timers.GetTime(timer), kHour, 2) << "or its bar would begin anew";
  watch();
  EXPECT_EQ(sawmill.GetLevel(), 1);
}

TEST_F(Homestead, AllStationsKeepTheirThingsUntilTheyAreRemoved) {
  const auto& types = engine::Asset<stations::Stations>("Stations").List;
  for (const stations::Station& type : types) {
    if (Stations().FindStations(type.Uid).empty()) Build(type.Uid);
    for (const auto& storage : Station(type.Uid).Storages) Put(*storage, 0, "Log", 2);
    if (stations::ProductionOf(Station(type.Uid))) Make(Station(type.Uid), type.Recipes.front().Uid);
  }
  const auto describe = [&] {
    std::map<std::string, std::string> all;
    for (const stations::Station& type : types)
      for (StationInstance* each : Stations().FindStations(type.Uid))
        for (const auto& item : each->GetContents().Items)
          all[type.Uid] += item.Uid + " " + std::to_string(item.Quantity) + ", ";
    return all;
  };
  const auto before = describe();
  EXPECT_EQ(Stations().GetAllStations().size(), types.size());
  SaveAndBegin();
  EXPECT_EQ(Stations().GetAllStations().size(), types.size());
  EXPECT_EQ(describe(), before);
  Later(kMonth);
  Play(1);
  auto expected = Owned();
  const auto removable = [](const stations::Station& type) {
    return type.Uid != "LotteryBox" && type.Uid != "LeadersBoard";
  };
  for (const stations::Station& type : types)
    for (const auto& item : Station(type.Uid).GetContents().Items)
      if (removable(type)) expected[item.Uid] += item.Quantity;
  for (const char* made : {"FishFried", "Plank", "Bread", "Coconut"}) EXPECT_GT(expected[made], 0) << made;
  for (const stations::Station& type : types)
    if (removable(type)) Remove(type.Uid);
  EXPECT_EQ(Stations().GetAllStations().size(), 2u);
  EXPECT_EQ(Owned(), expected);
}

TEST_F(Homestead, AStationOfAnUnknownKindOnlyStands) {
  for (stations::Station& type : Get<stations::Stations>().List) {
    type.Kind = StationKind::None;  // as a misspelt one is read
    Stations().OpenInstance(Build(type.Uid), "");
  }
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);
}

TEST_F(Homestead, EveryWorkshopGrowsAsFarAsItGoes) {
  const auto press = [](engine::Component& view, const char* button) {
    view.Owner().At(button)->Find<ui::UISimpleButton>()->Click();
  };
  const auto grow = [&](const std::string& type, const stations::StationUpgrade& step) {
    Get<ui::WindowsController>().Window<stations::UpgradeStationManager>().Fire();
    press(Get<stations::UIUpgradeStationPanel>(), "Main/Panel/Buttons/Upgrade");
    Later(step.Time - 1);
    Play(0.1);
    EXPECT_EQ(Station(type).GetLevel(), step.Level - 2) << type;
    Later(1);
    Play(0.1);
  };
  for (const stations::Station& type : Get<stations::Stations>().List) {
    if (type.Upgrades.empty()) continue;
    if (Stations().FindStations(type.Uid).empty()) Build(type.Uid);
    for (const stations::StationUpgrade& step : type.Upgrades) {
      auto& pockets = *Get<items::PlayerBackpacksManager>().GetLargeBackpack();
      pockets.Clear();
      for (const core::Ingredient& part : step.Ingredients) pockets.Put(part.Thing, part.Amount);
      Stations().Open(type.Uid, "");
      if (type.Kind == StationKind::StatusStorage)
        press(Get<stations::UIStatusStoragePanel>(), "Next/Upgrade");
      else
        grow(type.Uid, step);
      EXPECT_EQ(Station(type.Uid).GetLevel(), step.Level - 1) << type.Uid;
      EXPECT_TRUE(Owned().empty()) << type.Uid << step.Level;
      Get<core::OnBackFull>().Fire();
    }
    Remove(type.Uid);
  }
}

TEST_F(Homestead, ADamagedSaveKeepsTheThings) {
  StationInstance& mill = Build("Sawmill");
  Make(mill, "Plank1");
  mill.Find("Timestamp0")->Value += 1000 * 86400 * kTicksPerSecond;  // far in the future
  mill.Find("Duration0")->Value = INT64_MAX / 4;
  Put(*mill.StorageOutput, 1, "Plank", 3);  // in an empty place
  mill.Find("Cell2")->Value = 77;
  Put(*mill.StorageOutput, 2, "Gear", 4);  // which no sawmill makes
  mill.Find("Cell3")->Value = 3;
  Put(*mill.StorageOutput, 3, "Beam", 1);  // in a place that a sawmill doesn't have
  StationInstance& stove = Build("Stove", 0);
  stove.Find("MainStatus")->Value = 2;
  stove.StringData[0]->Value = "Soup of Yesterday";
  auto expected = Owned();
  expected["Gear"] += 4;
  expected["Beam"] += 1;
  SaveAndBegin();
  const StationInstance& loaded = Station("Sawmill");
  EXPECT_EQ(Owned(), expected);
  EXPECT_NEAR(static_cast<double>(loaded.GetRemainingTimeInSeconds(0)), 40, 1);
  EXPECT_EQ(Value(loaded, "Cell1"), static_cast<int>(CellState::Ready));
  EXPECT_EQ(Value(loaded, "Cell2"), static_cast<int>(CellState::Empty));
  EXPECT_EQ(Value(loaded, "Cell3"), static_cast<int>(CellState::Disabled));
  EXPECT_EQ(Value(Station("Stove"), "MainStatus"), static_cast<int>(CellState::Empty));
}

TEST_F(Homestead, WorkWaitsForASharkToLeave) {
  StationInstance& fire = Build("Campfire");
  Make(fire, "FishFried1");
  auto& attacked = Get<core::SharkAttacked>();
  attacked.Fire(false);  // no attack was under way
  attacked.Fire(true);
  Play(15);
  attacked.Fire(false);
  EXPECT_NEAR(fire.GetRemainingTimeInSeconds(0), 20, 1);
  EXPECT_EQ(fire.Find("Timestamp1")->Value, 0);
}

TEST_F(Homestead, AStorageOfFoodRaisesHungerOnce) {
  const auto most = [] { return Get<player::ICharacteristicManager>().GetCharacteristic("Hunger")->Max(); };
  const int before = most();
  StationInstance& larder = Build("FoodStorage");
  larder.Find("Level")->Value = 2;
  SaveAndBegin();
  const int more = most() - before;
  EXPECT_GT(more, 0);
  SaveAndBegin();
  EXPECT_EQ(most(), before + more);
  constexpr auto kSkill = progression::SkillEffectType::IncUpgrade;
  progression::SkillEffectsManager::SetDictionary(kSkill, 1.5f);
  for (int start = 0; start < 2; ++start) Get<progression::SkillEffectChange>().Fire(kSkill);
  EXPECT_NEAR(most() - before, more * 1.5, 1);
  Remove("FoodStorage");
  EXPECT_EQ(most(), before);
}

TEST_F(Homestead, ACanopyHelpsToRecoverAlsoAfterAStart) {
  const auto recovered = [] { return Get<player::PlayerStatus>().Health.Regenerate; };
  const int without = recovered();
  StationInstance& canopy = Build("Canopy");
  const int first = recovered();
  EXPECT_GT(first, without);
  canopy.Find("Level")->Value = 2;
  SaveAndBegin();
  const int later = recovered();
  EXPECT_GT(later, first);
  Build("Canopy", 0);  // a second canopy, as on some older doves
  EXPECT_EQ(recovered(), later);
  Remove("Canopy");
  EXPECT_EQ(recovered(), first);
  Remove("Canopy");
  EXPECT_EQ(recovered(), without);
}

TEST_F(Homestead, OnlySoManyStationsWork) {
  auto& processes = Get<stations::ProcessesManager>();
  const auto work = [&](const char* type, const char* recipe, int place = 0) {
    StationInstance& station = Build(type, 0.5f * static_cast<float>(place));
    Make(station, recipe);
    Make(station, recipe);
    processes.AddProcess(station);
  };
  work("Campfire", "FishFried1");
  for (int mill = 0; mill < 5; ++mill) work("Sawmill", "Resin1", mill);
  EXPECT_EQ(processes.GetCurrent(), 6);
  EXPECT_TRUE(processes.IsLimit());
  SaveAndBegin();
  auto& later = Get<stations::ProcessesManager>();
  EXPECT_TRUE(later.IsLimit());
  Get<stations::ProcessesExtendedManager>().PurchaseExtendedProcess();
  EXPECT_FALSE(later.IsLimit());
  Play(2.5);
  EXPECT_TRUE(later.IsLimit());  // the bought place is gone, as nothing used it
  StationInstance& table = Build("Table", 3);
  const auto put = [&](int reeds) {
    Put(*table.StorageInput, 0, "Reed", reeds);
    table.StorageInput->Fire();
    return table.StorageInput->Cells()[0]->Quantity();
  };
  EXPECT_EQ(put(3), 0);
  EXPECT_EQ(Owned()["Reed"], 3);
  Get<core::OnBackFull>().Fire();  // closes the offer of a place
  Get<stations::ProcessesExtendedManager>().PurchaseExtendedProcess();
  EXPECT_EQ(put(3), 3);
  Play(2.5);
  EXPECT_TRUE(later.IsLimit());
  EXPECT_EQ(put(6), 6) << "it has its place";
  Build("Generator", 0);
  Play(2.5);
  EXPECT_EQ(later.GetMax(), 7);
  Remove("Generator");
  Play(2.5);
  EXPECT_EQ(later.GetMax(), 6);
  int made = 0;
  Dublons() = 100;
  Get<stations::ProcessesWindowsStarter>().ShowWithRepeat([&] { ++made; }, "");
  auto& offer = *Get<stations::ProcessesExtendedWindowView>().Owner().At("Main/Panel/Buttons");
  const auto isFree = [&] {
    Play(2.5);
    EXPECT_NE(offer.At("Make")->IsActive(), offer.At("Dublons")->IsActive());
    return offer.At("Make")->IsActive();
  };
  EXPECT_FALSE(isFree());
  Build("Generator", 0);
  EXPECT_TRUE(isFree());
  Remove("Generator");
  EXPECT_FALSE(isFree()) << "the place is gone again";
  Later(20);  // the fish is done
  EXPECT_TRUE(isFree());
  EXPECT_EQ(later.GetCurrent(), 5);
  offer.At("Make")->Find<ui::UISimpleButton>()->Click();
  EXPECT_EQ(made, 1);
  EXPECT_EQ(Dublons(), 100) << "nobody pays for what is free by now";
  Remove("Sawmill");
  EXPECT_EQ(later.GetCurrent(), 4);
}

TEST_F(Homestead, APlaceCanBeHadForSomeHours) {
  const auto most = [] { return Get<stations::ProcessesManager>().GetMax(); };
  Dublons() = 100;
  Get<stations::ProcessesManager>().BuyProcess(1);
  EXPECT_EQ(most(), 7);
  EXPECT_EQ(Dublons(), 60);
  Get<stations::ProcessesManager>().BuyProcess(1);
  Get<stations::ProcessesManager>().BuyProcess(1);  // refused: there are no more
  EXPECT_EQ(most(), 8);
  SaveAndBegin();
  EXPECT_EQ(most(), 8);
  Later(8 * 3600 + 1);
  Play(0.1);
  EXPECT_EQ(most(), 6);

  auto& texts = Get<ui::LocalizationManager>();
  const std::pair<int, const char*> times[] = {
      {1800, "0 hours"}, {3600, "1 hour"}, {18000, "5 hours"}, {86400, "1 day"}, {259200, "3 days"}};
  for (const auto& [seconds, text] : times)
    EXPECT_EQ(stations::BuyMoreManager::PrintTime(seconds, texts), text);
  EXPECT_EQ(stations::BuyMoreManager::PrintLeft(86399, texts), "23:59:59");
  EXPECT_EQ(stations::BuyMoreManager::PrintLeft(90000, texts), "1 day");
}

TEST_F(Homestead, APlantIsHarvestedBlowByBlow) {
  StationInstance& tub = Build("TreePlanter");
  Make(tub, "Tree");
  const auto count = [](const std::map<std::string, int>& things) {
    int sum = 0;
    for (const auto& each : things) sum += each.second;
    return sum;
  };
  const int before = count(Owned());
  const auto hit = [&](int times) {
    for (int each = 0; each < times; ++each) Get<core::GrowerDropTake>().Fire(Station("TreePlanter"));
  };
  hit(4);  // the plant isn't ripe yet
  Later(5400);
  hit(3);
  EXPECT_EQ(count(Owned()), before);
  SaveAndBegin();
  hit(1);
  const int first = count(Owned());
  EXPECT_GT(first, before);
  hit(8);
  const int all = count(Owned());
  EXPECT_GT(all, first + 1);
  EXPECT_EQ(Value(Station("TreePlanter"), "Cell0"), static_cast<int>(CellState::Empty));
  hit(4);
  EXPECT_EQ(count(Owned()), all);
  const auto& counted = Get<core::StatisticsManager>();  // the planter's quest waits for these counts
  double taken = 0;
  for (const char* each : {"Log", "Resin", "Sapling"})
    taken += counted.Get("TreePlanter.Take." + std::string(each));
  EXPECT_EQ(taken, 3);
}

}  // namespace
