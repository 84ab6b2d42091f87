#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/ItemCell.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace item_cells_test {

using namespace game;
using namespace game::ui;
using items::UIDragItemCell;
using testing::ElementsAre;

struct ItemCells : TouchedScreen {
  ItemCells() {
    container.Bind<core::StatisticsInc>();
    container.Bind<core::UnloadLevel>();
    container.Bind<core::ObserverManager>();
    container.BindInstance(engine::Asset<player::WeaponModels>("WeaponModels"));
    container.BindInstance(engine::Asset<UIColorAtlas>("UIColorAtlas"));
  }
  ~ItemCells() override { engine::World::Clear(true); }  // the cells go before their services

  const items::Item& Item(const std::string& uid) const { return items.Get(uid); }
  static std::shared_ptr<items::Storage> Store(int size, int open = 0) {
    return std::make_shared<items::Storage>(
        items::Storage::Settings{.Uid = "Belt", .Size = size, .UnblockedCells = open});
  }
  items::UIDragContainerDisplay& Display() {
    auto& display = Show<items::UIDragContainerDisplay>(R"({
      "Rect": {"Size": [304, 96]}, "Layout": {"Kind": "Grid", "Cell": [96, 96], "Columns": 3},
      "UIDragContainerDisplay": {"_prefab": "Widgets/Inventory_Cell"}})");
    engine::Inject(container, display.Owner());
    return display;
  }
  static const engine::Label& Count(const engine::Component& cell) {
    return *cell.Owner().Child("Count")->Find<engine::Label>();
  }
  static glm::vec2 Middle(const engine::Component& cell) {
    return cell.Owner().Find<engine::Rect>()->Middle();
  }
  void Drag(const glm::vec2& from, const glm::vec2& to) {
    Press(from);
    Move(to);
    Release(to);
  }

  engine::Container container;
  const items::Items& items = engine::Asset<items::Items>("Items");
};

TEST_F(ItemCells, ACellTellsWhatMattersOfItsItem) {
  auto& cell = Show<UIDragItemCell>(R"({"use": "Widgets/Inventory_Cell"})");
  engine::Inject(container, cell.Owner());
  const struct {
    const char* uid;
    int quantity;
    const char* text;
    float size;
    bool isWeapon, isSkin;
  } cases[] = {{"Plank", 12, "12", 22, false, false},      {"PalmHat", 1, "", 22, false, false},
               {"StartBackpack", 1, "", 22, false, false}, {"WoodenSpear", 1, "6", 13, true, false},
               {"Boat.White", 1, "", 22, false, true},     {"Axe", 1, "1", 22, false, false}};
  for (const auto& [uid, quantity, text, size, isWeapon, isSkin] : cases) {
    const auto stored = std::make_shared<items::Cell>();
    stored->Put(Item(uid), quantity);
    cell.Set(stored);
    EXPECT_TRUE(cell.IsItem()) << uid;
    EXPECT_EQ(Count(cell).GetText(), text) << uid;
    EXPECT_EQ(Count(cell).GetFontSize(), size) << uid;
    EXPECT_EQ(cell.Owner().Child("Weapon")->IsActive(), isWeapon) << uid;
    EXPECT_EQ(cell.Owner().Child("Skin")->IsActive(), isSkin) << uid;
    EXPECT_EQ(cell.Owner().Child("Icon")->Find<engine::Image>()->IsEnabled(), !isSkin) << uid;
  }
}

TEST_F(ItemCells, ABrokenToolLeavesEveryCellThatShowsIt) {
  auto& cell = Show<UIDragItemCell>(R"({"use": "Widgets/Inventory_Cell"})");
  auto& belt = Show<items::UIItemCell>(R"({"use": "Widgets/ItemCell"})");
  const auto axe = std::make_shared<items::Cell>();
  axe->Put(Item("Axe"), 1, 20);
  cell.Set(axe);
  belt.Set(axe);
  const auto& wear = *cell.Owner().Child("Wear")->Find<engine::Slider>();
  axe->UseItem(5);
  EXPECT_FLOAT_EQ(wear.GetValue(), axe->DurabilityPercent());
  axe->UseItem(15);
  EXPECT_FALSE(cell.IsItem());
  EXPECT_FALSE(wear.Owner().IsActive());
  EXPECT_FALSE(belt.Owner().Child("Icon")->Find<engine::Image>()->IsEnabled());
}

TEST_F(ItemCells, ADisplayShowsTheCellsOfItsStorage) {
  auto& display = Display();
  const auto shown = [&] {
    return std::count_if(display.Cells.begin(), display.Cells.end(),
                         [](const auto& cell) { return cell->Owner().IsActive(); });
  };
  std::vector<std::string> counted;
  struct Counter {
    void OnInc(std::string key) { keys.push_back(key); }
    std::vector<std::string>& keys;
  } counter{counted};
  container.Get<core::StatisticsInc>().Listen(&counter, &Counter::OnInc);

  const auto storage = Store(6, 4);
  storage->Cells()[1]->Put(Item("Plank"), 2);
  storage->Cells()[1]->Selected = true;
  display.Initialize(storage, true);
  display.Refresh();
  EXPECT_EQ(shown(), 6);
  EXPECT_TRUE(display.Cells[4]->Owner().Child("Blocked")->IsActive());
  EXPECT_THAT(counted, ElementsAre("item.select", "item.select.Plank"));

  display.Initialize(storage, false);
  display.Refresh();
  EXPECT_EQ(shown(), 4);
  display.Initialize(Store(8), true);
  EXPECT_EQ(shown(), 8);
  EXPECT_EQ(display.Cells.size(), 8u);
  container.Get<core::StatisticsInc>().Unlisten(&counter, &Counter::OnInc);
}

TEST_F(ItemCells, AnItemGoesWhereItIsLetGo) {
  auto& display = Display();
  const auto storage = Store(3);
  storage->Cells()[0]->Put(Item("Plank"), 2);
  display.Initialize(storage, true);
  display.Refresh();
  auto& picture = Show<items::UIDragItem>(R"({"use": "Windows/Drag_Cell", "active": false})", {900, 600});
  engine::Inject(container, picture.Owner());
  picture.Attach();
  std::vector<std::string> heard;
  const auto hear = [&](const std::string& what) {
    return [&, what](int cell, const auto&) { heard.push_back(what + std::to_string(cell)); };
  };
  display.Listen(hear("take "), hear("drop "), &picture);
  Frame();

  const glm::vec2 first = Middle(*display.Cells[0]), last = Middle(*display.Cells[2]);
  Press(first);
  Move(last);
  EXPECT_EQ(picture.Owner().Find<engine::Group>()->Alpha, 1);
  EXPECT_EQ(glm::vec2(picture.Owner().Position()), last);
  Release(last);
  EXPECT_EQ(picture.Owner().Find<engine::Group>()->Alpha, 0);
  EXPECT_THAT(heard, ElementsAre("take 0", "drop 2"));

  heard.clear();
  Drag(first, {20, 20});  // no cell is there
  Drag(last, first);      // the last cell is empty
  EXPECT_THAT(heard, ElementsAre("take 0", "take 2"));

  heard.clear();
  Press(first);
  Press(last, 1);  // by another finger
  Move(last);
  Release(last, 1);
  Release(last);
  EXPECT_THAT(heard, ElementsAre("take 0", "drop 2"));
}

TEST_F(ItemCells, SomeCellsOnlyShowWhatLiesInThem) {
  auto& cell = Show<items::UIDragPlayerCell>(R"({"use": "Widgets/PlayerCell"})");
  engine::Inject(container, cell.Owner());
  const auto storage = Store(1);
  storage->Cells()[0]->Put(Item("Plank"), 2);
  int heard = 0;
  const auto hear = [&](int, const auto&) { ++heard; };
  cell.Listen(0, hear, hear, nullptr, storage);
  cell.Set(storage->Cells()[0]);
  EXPECT_EQ(Count(cell).GetText(), "2");
  Drag(Middle(cell), {20, 20});
  EXPECT_EQ(heard, 0);
}

TEST_F(ItemCells, AnEmptyCellLetsItsListBeScrolled) {
  auto& area = Show<engine::ScrollArea>(R"({
    "use": "Controls/ScrollGrid", "Rect": {"Size": [120, 150]},
    "children": [{"name": "Content", "children": [
      {"name": "1", "use": "Widgets/Inventory_Cell"}, {"name": "2", "use": "Widgets/Inventory_Cell"},
      {"name": "3", "use": "Widgets/Inventory_Cell"}]}]})");
  Drag({530, 360}, {530, 420});
  EXPECT_LT(area.GetPosition().y, 0.9f);
}

}  // namespace item_cells_test
