// The gallery's pages of controls that show items: ./play --scene GalleryItems
#include "commands/Gallery.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/hud/DelayCounters.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/HideSlot.hpp"
#include "game/items/MainBeltCell.hpp"
#include "game/items/RecipeSlots.hpp"
#include "game/stations/StationDisplays.hpp"
#include "game/stations/StationSlots.hpp"
#include "game/ui/BindWindow.hpp"

namespace gallery {

using StorageRef = std::shared_ptr<items::IStorage>;

// Binds what the item pages and their controls ask for. Items, UIDragItem, ConsumeAnimatorSignal
// and DublonSignals are taken directly by the Inject methods below, so removing one of them here
// breaks the page that names it.
class GalleryItems : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.BindInstance(engine::Asset<items::Items>("Items"));
    scene.BindInstance(engine::Asset<player::WeaponModels>("WeaponModels"));
    scene.BindInstance(engine::Asset<core::ExtraSettings>("ExtraSettings"));
    scene.Bind<core::StatisticsInc>();
    scene.Bind<core::DublonSignals::Subtract>();
    scene.Bind<core::DublonSignals::DelayedSubtract>();
    scene.Bind<core::DublonSignals::Add>();
    scene.Bind<core::DublonSignals::DublonsRefresh>();
    scene.Bind<core::DublonSignals>();
    scene.Bind<construction::BuildNow>();
    scene.Bind<world::DropOnDoveEmptied>();
    scene.Bind<hud::DublonCounterManager, hud::IDelayCounter>().AtStart();
    scene.Bind<hud::ChestCounterManager, hud::IDelayCounter>().AtStart();
    BindView<items::HintStatusView>(scene, "HintView");
    BindView<items::HintWithButtonView>(scene, "HintButtonView");
    scene.BindInstance(engine::Asset<items::DescriptionBase>("DescriptionBase"));
    scene.Bind<items::HintStatusManager>();
    BindView<items::UIDragItem>(scene, "Drag_Cell");
    scene.Bind<items::ConsumeAnimatorSignal>();
  }
};
COMPONENT(GalleryItems)

class ItemPage : public Page {
 public:
  // A page that needs more declares an Inject of its own, which hides this one. It has to call
  // this one too, or Item, Recipe and NameOf would go through null pointers.
  void Inject(items::Items& items, LocalizationManager& texts) {
    _items = &items;
    _texts = &texts;
  }

 protected:
  std::string NameOf(const std::string& uid) const { return _texts->Get(uid, "Name"); }
  const items::Item& Item(const std::string& uid) const { return _items->Get(uid); }
  // The recipe is dereferenced unchecked, so the uid must be one that has a recipe. The single
  // result becomes a list of one.
  stations::StationRecipe Recipe(const std::string& uid) const {
    const items::Recipe& recipe = *_items->GetRecipe(uid);
    return {.Uid = uid, .Consume = recipe.Ingredients, .Result = {recipe.Result}};
  }
  /// A storage with these things, one in each cell. An amount of 0 leaves the cell empty.
  StorageRef Store(const std::string& uid, int size, int open,
                   const std::vector<core::Ingredient>& things) const {
    // Nothing checks that the things fit, so there may be no more of them than the storage has
    // cells.
    auto storage = std::make_shared<items::Storage>(
        items::Storage::Settings{.Uid = uid, .Size = size, .UnblockedCells = open});
    // A thing's place in the list is its cell. An entry with amount 0 still uses up its index, so
    // the things after it keep their places.
    for (size_t cell = 0; cell < things.size(); ++cell)
      if (things[cell].Amount > 0)
        storage->Cells()[cell]->Put(Item(things[cell].Thing.Uid), things[cell].Amount,
                                    things[cell].Durability);
    return storage;
  }

  // Not owned, and null until Inject has run.
  items::Items* _items = nullptr;
  LocalizationManager* _texts = nullptr;
};

// Some("Plank", 12) is twelve planks in one cell, and Some("Axe", 1, 20) is one axe with a
// durability of 20.
core::Ingredient Some(const std::string& uid, int amount = 1, int durability = 0) {
  return {.Thing = {uid}, .Amount = amount, .Durability = durability};
}

/// Two inventories whose items can be dragged about, and a belt.
class CellsPage : public ItemPage {
 public:
  void Inject(items::Items& items, LocalizationManager& texts, items::UIDragItem& dragItem,
              items::ConsumeAnimatorSignal& consumed) {
    ItemPage::Inject(items, texts);
    _dragItem = &dragItem;
    _consumed = &consumed;
  }

 private:
  void OnStarted() override;
  void Refresh() const;
  void Take(int cell, const StorageRef& storage);
  void Drop(int cell, const StorageRef& storage);

  items::UIDragItem* _dragItem = nullptr;
  items::ConsumeAnimatorSignal* _consumed = nullptr;
  std::vector<items::UIDragContainerDisplay*> _displays;
  // Set by Take and read by Drop. Drop doesn't clear it, so the last source is remembered until
  // the next Take.
  StorageRef _from;  // the storage from which an item is dragged
  // The index within _from, which means something only once _from is set.
  int _cell = 0;
};
COMPONENT(CellsPage)

void CellsPage::OnStarted() {
  const StorageRef pockets =
      Store("Pockets", 15, 12,
            {Some("Plank", 12), Some("Log", 40), Some("Axe", 1, 20), Some("WoodenSpear"), Some("Boat.White"),
             Some("StartBackpack"), Some("Fur", 3), Some("Log", 2), Some("Pistol"), Some("PalmHat")});
  const StorageRef chest = Store("Chest", 12, 0, {Some("Plank", 4), Some("Coconut", 3)});
  // Index 6, counted from 0, is the cell with the 3 Fur, so the page also shows a filled cell that
  // is not available.
  pockets->Cells()[6]->SetAvailable(false);
  // The order matters below: 0 is the pockets, 1 is the chest.
  _displays = {&At<items::UIDragContainerDisplay>("Storages/Left/Pockets"),
               &At<items::UIDragContainerDisplay>("Storages/Right/Chest")};
  _displays[0]->Initialize(pockets, true);
  _displays[1]->Initialize(chest, true);
  Refresh();
  // Both displays get the same two callbacks, and the storage passed along tells which one was
  // touched. That is how a drag can begin in the pockets and end in the chest.
  for (items::UIDragContainerDisplay* display : _displays)
    display->Listen([this](int cell, const StorageRef& storage) { Take(cell, storage); },
                    [this](int cell, const StorageRef& storage) { Drop(cell, storage); }, _dragItem);
  _dragItem->Attach();
  // The chest has things only in cells 0 and 1, so the backgrounds of cells 4 and 5 are set on
  // empty cells. The cell that blinks holds the 3 coconuts.
  _displays[1]->Cells[4]->SetBackground("hat_background", "Hat");
  _displays[1]->Cells[5]->SetBackground("shirt_background", "");
  _displays[1]->Cells[1]->SetBlink(true);
  On("Low/Eat", [this] {
    // Names cell 1 of the chest, the coconuts. The callback itself leaves the storage as it is and
    // only fires the signal.
    _consumed->Fire({"Chest", 1, {{"", "hot-meal", "12"}, {"", "water-bottle", "5"}}});
  });

  const StorageRef belt =
      Store("Belt", 5, 0, {Some("Hook"), Some("Axe", 1, 30), Some("WoodenSpear"), Some("Coconut", 4)});
  auto& row = At<items::UIContainerDisplay>("Low/Left/Belt");
  row.Initialize(belt);
  row.Refresh();
  // The listener outlives OnStarted, so it holds the belt by shared pointer, while the row is the
  // display that it is attached to.
  row.Listen([belt, &row](int index) {
    // Comparing every cell with the pressed one selects that one and unselects the rest: a press
    // on index 2 leaves only the WoodenSpear selected.
    for (const items::CellRef& cell : belt->Cells()) cell->Selected = cell == belt->Cells()[index];
    belt->Cells()[index]->UseItem(10);
    // Comes last, so that the row shows both the new selection and what the use has changed.
    row.Refresh();
  });
}

// Redraws both displays, because a drag may change the storage at either end.
void CellsPage::Refresh() const {
  for (items::UIDragContainerDisplay* display : _displays) display->Refresh();
}

// Remembers where the drag begins and moves the selection there. The old cell is unselected before
// the new one is selected. If both are the same cell, the other order would leave it unselected.
// Before the first drag there is no old cell, hence the check.
void CellsPage::Take(int cell, const StorageRef& storage) {
  if (_from) _from->Cells()[_cell]->Selected = false;
  _from = storage;
  _cell = cell;
  _from->Cells()[cell]->Selected = true;
  Refresh();
}

// Finishes a drag that Take has begun, and must not run before one, since it reads _from and
// _cell. The source and the target may be the same storage, when an item is moved within one
// inventory.
void CellsPage::Drop(int cell, const StorageRef& storage) {
  items::CellContainer source(*_items, _from), target(*_items, storage);
  target.SwapOrCombine(cell, *_from->Cells()[_cell], source);
  Refresh();
  // Read after the exchange, so it is what the target cell holds now. With 4 of Plank in it the
  // text is "4 Plank", and with nothing in it "nothing".
  const items::Cell& dropped = *storage->Cells()[cell];
  Say(dropped.Thing() ? std::to_string(dropped.Quantity()) + " " + dropped.Thing()->GetUid() : "nothing");
}

class StationsPage : public ItemPage {
  void OnEnabled() override;  // fills in the texts in the present language
};
COMPONENT(StationsPage)

void StationsPage::OnEnabled() {
  // Since this runs whenever the page is enabled, coming back also resets it: places that were
  // emptied by presses are filled again.
  auto& places = At<stations::UIBonfireProgressContainerDisplay>("Work");
  // Serves as both of the last two callbacks of the places, so either of them makes a place ready.
  const auto finish = [&places](int index) { places.SetSlot(index, stations::CellState::Ready); };
  // The four places are put into four different states, so that their looks can be compared side
  // by side.
  places.SetSlot(0, stations::CellState::Ready);
  places.SetItem(0, &Item("FishFried"), 2, _texts->Get("Buttons.Take"));
  places.SetSlot(1, stations::CellState::Producing);
  places.SetItem(1, &Item("Rope"), 4, _texts->Get("Buttons.Take"));
  places.SetTimer(1, 3725);
  places.SetCostSpeedUp(1, 8);
  places.SetDublonIcon(true);
  places.SetSlot(2, stations::CellState::Empty);
  places.ResetItem(2);
  places.SetSlot(3, stations::CellState::Locked);
  places.ResetItem(3);
  places.SetCostBuyCells(25, false);
  places.Listen([&places](int index) { places.SetSlot(index, stations::CellState::Empty); },
                [&places](int index) {
                  places.ShowHint(index, "+2", "fried-fish");
                  // The item is cleared along with the state, as for place 2 above, so that an
                  // empty place doesn't keep the picture of what was in it.
                  places.ResetItem(index);
                  places.SetSlot(index, stations::CellState::Empty);
                },
                finish, finish);

  At<stations::UIBonfireResultDisplay>("Low/Left/Fire").SetRecipe(Recipe("Rope"));
  auto& recipe = At<stations::UIUpgradableResultDisplay>("Low/Recipe");
  // The Axe recipe is measured against this made-up stock of 1 Log and 20 Trash, so the page
  // doesn't depend on what a player owns.
  const StorageRef stock = Store("Stock", 4, 0, {Some("Log", 1), Some("Trash", 20)});
  recipe.SetRecipe(Recipe("Axe"), items::StackContainer(*_items, stock),
                   {{"", "sword", "10"}, {"", "durability", "60"}});
  recipe.SetTimer("01:30");
  recipe.Listen(nullptr, [&recipe] { recipe.FocusButton(false); });

  auto& level = At<stations::UIUpgradableDisplay>("Low/Left/Level");
  level.SetLevel("1", "2");
  // The bar starts at 0. The first callback below moves it to 0.4 and the second shows the highest
  // level. Enabling the page again sets level and progress anew.
  level.SetProgress(0, false);
  level.SetRemainingTime("02:15");
  level.Listen([&level] { level.SetProgress(0.4f, true); }, [&level] { level.SetMaxLevel(); });
}

class RecipesPage : public ItemPage {
  void OnEnabled() override;  // fills in the texts in the present language
};
COMPONENT(RecipesPage)

void RecipesPage::OnEnabled() {
  auto& plain = At<items::UIRecipeSlot>("Left/Plain");
  plain.Set(NameOf("Rope"), "rope-coil");
  // The index passed back is ignored, because each slot has a listener of its own.
  plain.Listen(0, [&plain](int) { plain.Select(); });
  plain.Deselect();
  // This lambda runs only within OnEnabled, so it may capture by reference. The listener inside it
  // stays behind afterwards and therefore holds nothing but the slot.
  const auto set = [&, this](const std::string& name, const std::string& uid, bool isAvailable,
                             bool isPremium, bool isBought) {
    auto& slot = At<items::UIRecipeUpgradableSlot>(name);
    const items::Item& item = Item(uid);
    slot.Set(NameOf(uid), item.Icon, isAvailable, isPremium, isBought, &item);
    slot.Listen(0, [&slot](int) {
      slot.Select();
      slot.ShowText("Show");
    });
  };
  set("Left/Open", "Axe", true, false, false);
  set("Left/Locked", "WoodenSpear", false, false, false);
  set("Left/Premium", "Fur", true, true, false);
  set("Left/Bought", "Fur", true, true, true);
  At<items::UIRecipeUpgradableSlot>("Left/Open").Flash(true);
  set("Middle/Known", "Plank", true, false, false);
  set("Middle/ToStudy", "Rope", true, false, false);
  set("Middle/Studying", "Coconut", true, false, false);
  set("Middle/Later", "WoodenSpear", false, false, false);
  // Runs on the same four objects that `set` has just filled, and adds how far the study has come.
  // The third value is worked out from the others: "Middle/Later" is not available and can't be
  // built, which gives true, while the other three give false.
  const auto study = [&, this](const std::string& name, bool isNotAvailable, bool studying, bool canBuild) {
    At<items::UICraftRecipeStudiedSlot>(name).Set(isNotAvailable, studying, isNotAvailable && !canBuild,
                                                  canBuild);
  };
  study("Middle/Known", true, false, true);
  study("Middle/ToStudy", false, false, false);
  study("Middle/Studying", true, true, true);
  study("Middle/Later", true, false, false);
  // Whether it can be made is stated here, not worked out from a storage, so that both looks are
  // sure to appear.
  At<items::UIRecipieCell>("Right/Can").Set(Recipe("Axe"), true);
  At<items::UIRecipieCell>("Right/Not").Set(Recipe("Campfire"), false);
}

/// Hints, counters and prizes.
class HintsPage : public ItemPage {
 public:
  void Inject(items::Items& items, LocalizationManager& texts, core::DublonSignals& dublons,
              ILocalizationLanguage& language) {
    ItemPage::Inject(items, texts);
    _dublons = &dublons;
    _language = &language;
  }

 private:
  void OnStarted() override;

  core::DublonSignals* _dublons = nullptr;
  ILocalizationLanguage* _language = nullptr;
  // The page's own count, because the signal carries only the old and the new amount.
  int _balance = 100;
};
COMPONENT(HintsPage)

void HintsPage::OnStarted() {
  auto& item = At<items::UIUpgradableResultSlot>("Places/Item");
  // The flag agrees with the amounts: 2 against 5 is false here, and 7 against 5 is true in the
  // next one.
  item.Set(Item("Coconut"), 5, false, 2);
  At<items::UIUpgradableResultSlot>("Places/Enough").Set(Item("Plank"), 5, true, 7);
  At<items::UIUpgradableResultSlot>("Places/Unknown").IconsSet("unknown_cell_02", "");
  for (const char* name : {"Hungry", "Thirsty"}) {
    auto& hint = At<items::HintStatusComponent>(std::string("Places/") + name);
    // `name` is a plain pointer, so one side has to be a string for the text to be compared and
    // not the address.
    const bool isVideo = name == std::string("Thirsty");
    hint.SetHintWithButton(name, isVideo ? "ThirstLow" : "HungerLow", nullptr,
                           [=](items::HintStatusDataBase& data) {
                             data.IsVideoButton = isVideo;
                             data.ButtonIcon = isVideo ? nullptr : UIAtlases::GetSprite("coconuts");
                           });
  }
  auto& prize = At<items::UIHideSlot>("Prizes/Prize");
  prize.Set(Item("Fur"), 3, false, -1);
  prize.SetBorder("outline");
  // The calls with 0 first put the prize at alpha 0 and half its size, and those with 0.6 then
  // bring both to 1. Without the first pair a second press would have nothing to reveal.
  At<UISimpleButton>("Prizes/Reveal").Listen([&prize] {
    prize.SetAlpha(0, 0);
    prize.ScaleImage(0, 0.5f);
    prize.SetAlpha(0.6f, 1);
    prize.ScaleImage(0.6f, 1);
  });
  for (const int change : {50, -50})
    At<UISimpleButton>(change > 0 ? "Prizes/More" : "Prizes/Less").Listen([this, change] {
      // Fired before the balance changes, as both amounts are needed: the first press on
      // "Prizes/More" sends 100 and 150, and a press on "Prizes/Less" after it 150 and 100.
      _dublons->Refresh.Fire(_balance, _balance + change);
      _balance += change;
    });
  // Gives the counter its first amount, going from 0 to 100.
  _dublons->Refresh.Fire(0, _balance);
  On("Prizes/Language", [this] { _language->NextLanguage(); });
}

}  // namespace gallery
