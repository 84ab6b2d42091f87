// The windows of stations, and how things get into and out of them.
#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/Repair.hpp"
#include "game/quests/InteractableInterface.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/stations/BedroomPanel.hpp"
#include "game/stations/ChestPanel.hpp"
#include "game/stations/ChristmasManager.hpp"
#include "game/stations/ManufactureManager.hpp"
#include "game/stations/StationBonfireManager.hpp"
#include "game/stations/StationUpgradableManager.hpp"
#include "game/stations/StatusStorageManager.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using stations::StationInstance;
using stations::StationKind;
using testing::Contains;
using testing::Pair;

struct OpenStations : Homestead {
  static void Open(StationInstance& station) {
    Stations().OpenInstance(station, "");
    Play(0.5);
  }
  template <class Panel>
  static void Press(const char* button) {
    Get<Panel>().Owner().At(button)->template Find<ui::UISimpleButton>()->Click();
  }
  static bool IsShown(const std::string& part) {
    return Get<stations::UIStationUpgradablePanel>().Owner().At(part)->IsActive();
  }
  static void Touch(const glm::vec2& point, bool isDown) {
    engine::Input::PressFinger(0, point, isDown);
    Play(0.04);
  }
  static void FillBackpack() {
    for (const auto& cell : Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
      if (!cell->Thing()) cell->Set(&Get<items::Items>().Get("Axe"), 1);
  }
};

TEST_F(OpenStations, GiftsWaitForRoom) {
  using stations::UIChristmasPanel;
  StationInstance& palm = Build("ChristmasTreeStation");
  const std::vector<core::Ingredient>& toys = palm.Type->Recipes.front().Consume;
  for (size_t toy = 1; toy < toys.size(); ++toy)
    palm.StorageInput->Cells()[toy]->Set(toys[toy].Item, toys[toy].Amount);
  Open(palm);
  const items::Cell& gift = *palm.StorageOutput->Cells()[0];
  Press<UIChristmasPanel>("Making/Buttons/Take");  // a toy is missing
  EXPECT_FALSE(gift.Thing());
  palm.StorageInput->Cells()[0]->Set(toys[0].Item, toys[0].Amount + 1);
  Get<items::SelectionManager>().Refresh();
  Press<UIChristmasPanel>("Making/Buttons/Take");
  ASSERT_TRUE(gift.Thing());
  EXPECT_EQ(palm.StorageInput->Cells()[0]->Quantity(), 1);

  const std::string item = gift.Thing()->GetUid();
  const int count = gift.Quantity();
  FillBackpack();
  Press<UIChristmasPanel>("Gifts/Take");
  EXPECT_EQ(gift.Quantity(), count);
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->ClearAll();
  Press<UIChristmasPanel>("Gifts/Take");
  EXPECT_THAT(Owned(), Contains(Pair(item, count)));
  EXPECT_FALSE(palm.StorageOutput->Cells()[1]->Thing());  // the second gift costs a film
}

TEST_F(OpenStations, GiftsBehindAFilmStayThereWhenThePalmIsTakenAway) {
  for (const int films : {0, 1}) {
    StationInstance& palm = Build("ChristmasTreeStation");
    for (const int place : {0, 1}) Put(*palm.StorageOutput, place, place == 0 ? "Nails" : "Gear", 3);
    palm.Find("Dublons")->Value = 70;
    for (const char* film : {"Cell0", "Cell1"}) palm.Find(film)->Value = films;
    const int before = Dublons();
    Remove("ChristmasTreeStation");
    EXPECT_EQ(Dublons(), before + 70 * films);
    EXPECT_EQ(Owned()["Nails"], 3 * (films + 1));
    EXPECT_EQ(Owned()["Gear"], 3 * films);
  }
}

TEST_F(OpenStations, ComeBackAfterARepair) {
  StationInstance &table = Build("Table"), &fire = Build("Campfire", 3);
  const items::CellRef axe = Get<items::ContainersFactory>().Backpack()->Cells()[0];
  axe->Set(&Get<items::Items>().Get("Axe"), 1, 1);
  Open(table);
  Get<items::RepairManager>().Open(axe);
  Open(fire);  // as if the fire made a part for the repair
  Get<core::OnBack>().Fire();
  Get<items::RepairManager>().Back();
  Play(0.5);
  EXPECT_EQ(Stations().Current, &table);
}

TEST_F(OpenStations, AnOldChestGivesItsGoldToThePurse) {
  StationInstance& chest = Build("SmallChest");
  Put(*chest.StorageInput, 0, "Dublon", 7);
  Put(*chest.StorageInput, 1, "Log", 2);
  Open(chest);
  const int before = Dublons();
  Press<stations::UIChestPanelExtendable>("Buttons/Get");
  EXPECT_EQ(Dublons(), before + 7);
  EXPECT_THAT(Owned(), Contains(Pair("Log", 2)));
  EXPECT_FALSE(Owned().contains("Dublon"));
}

TEST_F(OpenStations, AChestIsAsItWasWhenAQuestionHasClosed) {
  StationInstance& chest = Build("SmallChest");
  items::IStorage& things = *chest.StorageInput;
  Put(things, 14, "Battery", 1);
  auto& selection = Get<items::SelectionManager>();
  auto& list = *Get<stations::UIChestPanelExtendable>().Owner().At("View")->Find<engine::ScrollArea>();
  for (int time = 0; time < 2; ++time) {
    Open(chest);
    EXPECT_FLOAT_EQ(list.GetPosition().y, 1) << "it opens at its top";
    list.SetPosition({0, 0});
    selection.OnClick(14, things);
    Get<player::ActionWithItemsManager>().ThrowAway();
    Play(0.5);
    Press<ui::YesNoPopup>("Main/Panel/Buttons/No");
    Play(0.5);
    EXPECT_NEAR(list.GetPosition().y, 0, 0.001);
    EXPECT_EQ(selection.Selected, things.Cells()[14]);
    Get<core::OnBackFull>().Fire();
  }
}

TEST_F(OpenStations, ADoubleClickImprovesALarderOnce) {
  StationInstance& larder = Build("FoodStorage");
  auto& pockets = *Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  for (const int step : {0, 1})
    for (const core::Ingredient& part : larder.Type->Upgrades.at(step).Ingredients)
      pockets.Put(part.Thing, part.Amount);
  Open(larder);
  const engine::Object& button = *Get<stations::UIStatusStoragePanel>().Owner().At("Next/Upgrade");
  for (const bool isDown : {true, false, true, false}) Touch(button.Find<engine::Rect>()->Middle(), isDown);
  EXPECT_EQ(larder.GetLevel(), 1);
}

/// The offer of the film is still leaving when the film ends.
TEST_F(OpenStations, AnImprovementBeginsOnceAFilmHasBroughtItsParts) {
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
  StationInstance& loom = Build("Loom");
  Open(loom);
  Press<stations::UIStationUpgradablePanel>("Upgrade/Upgrade");
  Play(0.5);
  Press<stations::UIUpgradeStationPanel>("Main/Panel/Buttons/Upgrade");
  Play(0.5);
  Press<shop::UIItemPurchseWithVideoPopup>("Main/Panel/Buttons/Video");
  Play(1);
  EXPECT_NE(Value(loom, "ProcessCount"), 0);
  EXPECT_FALSE(Get<stations::UIUpgradeStationPanel>().Owner().IsActive());
  EXPECT_TRUE(Get<stations::UIStationUpgradablePanel>().Owner().IsActive());
}

TEST_F(OpenStations, AnImprovementWhoseTimerWasLostCanBeginAgain) {
  StationInstance& loom = Build("Loom");
  loom.Find("ProcessCount")->Value = 7;
  for (const core::Ingredient& part : loom.Type->Upgrades.at(0).Ingredients)
    Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put(part.Thing, part.Amount);
  Open(loom);
  Press<stations::UIStationUpgradablePanel>("Upgrade/Upgrade");
  Play(0.5);
  Press<stations::UIUpgradeStationPanel>("Main/Panel/Buttons/Upgrade");
  EXPECT_TRUE(Get<core::GameTimer>().GetTimer(static_cast<int>(Value(loom, "ProcessCount"))));
}

TEST_F(OpenStations, ATableGivesBackWhatItDoesNotUse) {
  using stations::UIManufacturePanel;
  StationInstance& table = Build("Table");
  Open(table);
  UIManufacturePanel& panel = Get<UIManufacturePanel>();
  EXPECT_TRUE(panel.RecipieWindowOpen());
  Press<UIManufacturePanel>("Recipes/Content/Row");
  Put(*table.StorageInput, 0, "Reed", 7);
  Play(1.5);
  const float left = panel.Owner().At("Making/Things/Progress/Bar")->Find<engine::Slider>()->GetValue();
  EXPECT_NEAR(left, 59 / 60.f, 0.02) << "the bar empties";
  Later(60);
  Play(1.5);
  EXPECT_EQ(table.GetItemInOutput(0), "Rope");
  Press<UIManufacturePanel>("Making/Things/Change/Button");  // refused while the rope lies there
  EXPECT_FALSE(panel.RecipieWindowOpen());
  Play(0.5);
  Get<core::OnBack>().Fire();  // closes the popup that refused
  Play(0.5);
  Press<UIManufacturePanel>("Making/Buttons/Take");
  Press<UIManufacturePanel>("Making/Things/Change/Button");
  EXPECT_TRUE(panel.RecipieWindowOpen());
  const items::IStorage& pockets = *Get<items::ContainersFactory>().Backpack();
  for (int place = 0; place < pockets.Length(); ++place)  // the hidden cells take nothing
    Get<items::SelectionManager>().QuickTransfer(place, pockets);
  EXPECT_THAT(Owned(), Contains(Pair("Reed", 4)));
  EXPECT_THAT(Owned(), Contains(Pair("Rope", 1)));
  EXPECT_EQ(Counted("item.add.Rope"), 1);
  EXPECT_EQ(Counted("item.add.Reed"), 0);
}

TEST_F(OpenStations, ABonfireTakesOtherFoodInExchange) {
  StationInstance& fire = Build("Bonfire");
  const auto& recipes = fire.Type->Recipes;
  const items::Item *const first = recipes[0].Consume.front().Item, *const other =
                                                                        recipes[1].Consume.front().Item;
  Open(fire);
  items::Cell& lying = *fire.StorageInput->Cells()[0];
  items::IStorage& pockets = *Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage;
  const auto drop = [&](const items::Item& food, int count) {
    pockets.Cells()[0]->Set(&food, count);
    Get<items::SelectionManager>().OnClick(0, pockets);
    Get<items::SelectionManager>().OnDrag(0, *fire.StorageInput);
  };
  const auto& place =
      *Get<stations::UIStationBonfirePanel>().Owner().FindBelow<quests::InteractableComponentStationInput>();
  EXPECT_EQ(place.ComponentUid(), "Input" + first->GetUid()) << "lessons lead there";
  const auto drag = [&](const items::Item& thing) {  // onto the fire, beside the place
    pockets.Cells()[0]->Set(&thing, 1);
    Get<items::SelectionManager>().OnClick(0, pockets);
    Get<stations::UIStationBonfirePanel>().Owner().Find<items::ItemDropZone>()->EndDrag();
    return quests::InteractableInterface::kComponentClicked.Read(Get<core::ObserverManager>())
        ->Value()
        .ComponentUid;
  };
  EXPECT_EQ(drag(Get<items::Items>().Get("Log")), "") << "a lesson waits for food";
  EXPECT_EQ(drag(*first), place.ComponentUid());
  lying.Reset();
  drop(*first, 1);
  drop(*other, 1);
  EXPECT_EQ(lying.Thing(), other);
  EXPECT_EQ(place.ComponentUid(), "Input" + other->GetUid());
  EXPECT_EQ(pockets.Cells()[0]->Thing(), first);
  drop(Get<items::Items>().Get("Log"), 1);
  EXPECT_EQ(lying.Thing(), other);
}

TEST_F(OpenStations, WhatABonfireHasGreyedIsBrightAgain) {
  auto& backpacks = Get<items::PlayerBackpacksManager>();
  Get<core::PlayerBackpackActivate>().Fire(true, "StartBackpack");
  const auto pockets = Get<items::ContainersFactory>().Backpack(), worn = backpacks.SelectedBackpack;
  for (const auto& storage : {pockets, worn}) storage->Clear(true);
  Put(*pockets, 0, "Log", 1);
  Open(Build("Bonfire"));
  EXPECT_FALSE(pockets->Cells()[0]->IsAvailable());
  Get<items::SelectionManager>().OnClick(0, *pockets);
  Get<items::SelectionManager>().OnDrag(0, *worn);
  Get<core::OnBack>().Fire();
  Play(0.5);
  EXPECT_TRUE(worn->Cells()[0]->Contains("Log"));
  EXPECT_TRUE(worn->Cells()[0]->IsAvailable());
  Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
  Play(0.5);
  for (const items::UIDragItemCell* cell : engine::World::FindAll<items::UIDragItemCell>())
    if (cell->Storage() == pockets)
      EXPECT_TRUE(cell->Owner().Find<engine::Animator>()->GetBool("CellAvailable")) << cell->Index();
}

TEST_F(OpenStations, WhatIsDraggedIsLetGoWhenItsWindowCloses) {
  StationInstance &sawmill = Build("Sawmill"), &chest = Build("SmallChest");
  Put(*chest.StorageInput, 0, "Log", 7);
  Open(sawmill);
  Open(chest);
  for (const items::UIDragItemCell* cell : engine::World::FindAll<items::UIDragItemCell>())
    if (cell->Storage() == chest.StorageInput && cell->Index() == 0)
      Touch(cell->Owner().Find<engine::Rect>()->Middle(), true);
  engine::Input::MoveFinger(0, {540, 360});
  Play(0.04);
  const engine::Group& picture = *Get<items::UIDragItem>().Owner().Find<engine::Group>();
  EXPECT_EQ(picture.Alpha, 1);
  Get<core::OnBack>().Fire();
  Play(0.5);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 2);
  EXPECT_EQ(picture.Alpha, 0);
  Touch({540, 360}, false);
  EXPECT_EQ(chest.StorageInput->Cells()[0]->Quantity(), 7);
}

TEST_F(OpenStations, WhoHasLeftTheBedIsNotCalledBack) {
  Open(Build("Bed"));
  Press<stations::BedroomPanel>("Sleep");
  Get<core::OnBackFull>().Fire();
  Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
  Play(3);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 2);
}

TEST_F(OpenStations, NobodyWakesUpAsHotAsTheDayBefore) {
  auto& vitals = Get<player::ICharacteristicManager>();
  vitals.Change("Temperature", {player::EffectType::increment, 8});
  Open(Build("Bed"));
  Press<stations::BedroomPanel>("Sleep");
  Play(3);
  EXPECT_LT(vitals.GetCharacteristic("Temperature")->Value(), 5);
}

TEST_F(OpenStations, AllThatIsReadyIsTakenAtOnceAsFarAsThereIsRoom) {
  StationInstance& stove = Build("Stove");
  for (const char* recipe : {"Bread1", "Stew1", "Bread1"}) Make(stove, recipe);
  stations::ProductionOf(stove)->SpeedUpAll();
  Open(stove);
  auto& panel = Get<stations::SequenceStationPanelManager>();
  const auto left = [&] { return stations::ProductionOf(stove)->Count(stations::CellState::Ready); };
  FillBackpack();
  Press<stations::UIStationUpgradablePanel>("Places/2/Take");
  for (const char* const place : {"1", "2", "3"})
    EXPECT_EQ(IsShown("Places/" + std::string(place) + "/Full"), place[0] == '2') << place;
  panel.OnTakeAll();
  EXPECT_EQ(left(), 3);
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->ClearAll();
  panel.OnTakeAll();
  EXPECT_EQ(left(), 0);
  EXPECT_EQ(Owned().size(), 2u);
}

TEST_F(OpenStations, AStoveTakesASecondOrderOnlyAfterTheLessons) {
  StationInstance& stove = Build("Stove");
  Make(stove, "Bread1");
  stations::ProductionOf(stove)->Open(1);
  items::IStorage& backpack = *Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage;
  Put(backpack, 0, "Wheat", 9);
  Put(backpack, 1, "Bottle", 9);
  for (const bool isTaught : {false, true}) {
    core::Lessons::TutorialDone = isTaught;
    Open(stove);
    Get<core::StationRecipeSelect>().Fire(*Get<stations::Stations>().GetRecipe("Bread1"));
    EXPECT_EQ(IsShown("Places/3/Later"), !isTaught);
    EXPECT_EQ(IsShown("Places/3/FirstBuy"), isTaught);
    Press<stations::UIStationUpgradablePanel>("Recipe/Buttons/Cook");
    EXPECT_EQ(stations::ProductionOf(stove)->Count(stations::CellState::Queued), isTaught ? 1 : 0);
    Get<core::OnBackFull>().Fire();
  }
}

TEST_F(OpenStations, WhatTheyMakeCountsLikeWorkByHand) {
  const auto take = [&]<class Panel>(const char* type, const char* recipe) {
    StationInstance& station = Build(type);
    Make(station, recipe);
    stations::ProductionOf(station)->SpeedUpAll();
    Open(station);
    Get<Panel>().OnTakeAll();
  };
  take.operator()<stations::StationUpgradableManager>("Loom", "Rope1");
  take.operator()<stations::SequenceStationPanelManager>("ArmsWorkbench", "Arrow1");
  for (const char* const key : {"craft.item.", "achi.craft."}) {
    EXPECT_EQ(Counted(key + std::string("Rope")), 2) << key;
    EXPECT_EQ(Counted(key + std::string("Arrow")), 12) << key;
  }
}

TEST_F(OpenStations, WhatIsCancelledGivesItsIngredientsBack) {
  StationInstance& stove = Build("Stove");
  for (const char* recipe : {"Bread1", "Stew1"}) Make(stove, recipe);
  Open(stove);
  FillBackpack();
  const std::map<std::string, int> before = Owned();
  Press<stations::UIStationUpgradablePanel>("Places/2/Cancel");
  EXPECT_EQ(Owned(), before) << "not unasked";
  Press<ui::YesNoPopup>("Main/Panel/Buttons/Yes");
  std::map<std::string, int> expected = before;
  const stations::StationRecipe& recipe = *Get<stations::Stations>().GetRecipe("Stew1");
  for (const core::Ingredient& part : recipe.Consume) expected[part.Thing.Uid] += part.Amount;
  EXPECT_EQ(Owned(), expected);
  EXPECT_EQ(stations::ProductionOf(stove)->State(1), stations::CellState::Empty);

  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->ClearAll();
  auto& mail = Get<shop::MailManager>();
  mail.PutLeft({recipe.Consume.front().Thing.Uid, 1});  // a prize, which counts as new
  while (mail.CountMessages() > 0) Get<shop::ModernShopMail>().Take(0);
  for (const core::Ingredient& part : recipe.Consume)
    EXPECT_EQ(Counted("item.add." + part.Thing.Uid), &part == &recipe.Consume.front() ? 1 : 0);
}

TEST_F(OpenStations, AWorkshopShowsEveryIngredient) {
  const auto ingredients = [](const stations::StationRecipe& recipe) { return recipe.Consume.size(); };
  for (const stations::Station& type : Get<stations::Stations>().List) {
    if (type.Kind != StationKind::StationUpgradable && type.Kind != StationKind::Sequence) continue;
    const auto longest = std::ranges::max_element(type.Recipes, {}, ingredients);
    Open(Build(type.Uid));
    Get<core::StationRecipeSelect>().Fire(*longest);
    const engine::Object* const last = Get<stations::UIStationUpgradablePanel>().Owner().At(
        "Recipe/Recipe/Input" + std::to_string(ingredients(*longest)));
    EXPECT_TRUE(last && last->IsActive()) << type.Uid;
    Get<core::OnBackFull>().Fire();
    Remove(type.Uid);
  }
}

}  // namespace
