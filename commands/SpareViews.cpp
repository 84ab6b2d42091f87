#include "commands/SpareViews.hpp"

#include "commands/GetService.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/bundles/Resources.hpp"
#include "game/hud/EnemyPointer.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/HudQuestPanel.hpp"
#include "game/items/PlainInventoryPanel.hpp"
#include "game/map/SwimIslandWindow.hpp"
#include "game/player/RespawnWindow.hpp"
#include "game/quests/QuestRows.hpp"
#include "game/startup/MainScreen.hpp"
#include "game/startup/OlderMainScreen.hpp"
#include "game/stations/RecipesManager.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Journal.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/windows/Descriptions.hpp"
#include "game/windows/LinkDescription.hpp"

namespace {

using namespace game;

std::string Text(const std::string& key) { return GetService<ui::LocalizationManager>().Get(key); }

const engine::Rect& MiddleOfScreen() {
  return *GetService<hud::UIHudControlsPanel>().LookTouchpad().Owner().Find<engine::Rect>();
}

void Fill(startup::MainScreenWindow&) {}
void Fill(startup::MainScreenWindow2& menu) {
  const auto picture = [](const char* name) {
    return bundles::ResourceManager::GetSprite(bundles::ResourceFolders::WindowSprites, name);
  };
  menu.SetIcons(picture("vevizodu_picture2"), picture("sandbox_back2"));
  menu.EnableSandboxButton(false);
}
void Fill(map::SwimIslandWindow& timer) {
  timer.Listen(nullptr);
  timer.SetTimer(754);
}
void Fill(hud::UIHudQuestPanel& quests) {
  for (const char* const uid : {"Quest1", "Quest2", "Quest3", "Quest4", "Quest5"}) quests.Add(uid, "quest");
}
void Fill(hud::UIStaticENSPanel& pointer) {
  pointer.SetIcon(GetService<enemies::EnemyModels>().GetAll().front().MarkerIcon);
}
void Fill(player::RespawnWindowView& ways) {
  for (int way = 0; way < 3; ++way) {
    ways.SetPanel(way, 40, 60, "80 / 120", way == 0 ? Text("Label.WakeFreeText") : "", "");
    ways.SetButton(way, way == 2 ? 25 : way - 1);
  }
}
void Fill(windows::LinkDescription& link) {
  link.Init(Text("Sawmill.Name"), Text("Sawmill.Description"), MiddleOfScreen());
}
void Fill(quests::QuestInLineView& quest) { quest.Set("EventQuest.Campfire", true); }
void Fill(quests::QuestConditionView& condition) {
  condition.Set(Text("Quest.Description.EventQuest.Campfire"), true);
}
void Fill(stations::UIRecipesPanel& recipes) {
  const auto row = [](const char* uid) {
    return stations::UIRecipesPanel::Row{GetService<items::Items>().Get(uid).Icon,
                                         Text(std::string(uid) + ".Name")};
  };
  recipes.SetRecipes({row("Axe"), row("Rope"), row("WoodenWall")}, nullptr);
  recipes.Select(1);
}
void Fill(story::JournalTab& tab) {
  tab.SetMark(true);
  tab.Highlight(true);
}
void Fill(story::DialogTelephone& call) { call.Show("lighthouse"); }
void Fill(items::UIInventoryPanel& inventory) {
  auto& storages = GetService<items::ContainersFactory>();
  inventory.SetInventory(storages.Backpack());
  inventory.SetBelt(storages.Belt());
  inventory.SetDublon(1250);
  inventory.ShowInventoryFull(true);
  inventory.SetUse(true);
}

template <class View>
std::function<engine::Object&()> Shown(const char* name, ui::WindowType type = ui::WindowType::Control) {
  return [=]() -> engine::Object& {
    engine::Object& view =
        ui::MakeView(engine::Scenes::Services(), *engine::FindTemplate(std::string("Windows/") + name), type);
    view.SetActive(true);
    Fill(*view.Find<View>());
    return view;
  };
}

/// Shows an item's description with these numbers.
std::function<engine::Object&()> Described(std::string uid, std::vector<player::WindowView> numbers,
                                           ui::Action install = nullptr) {
  return [=]() -> engine::Object& {
    auto& tooltip = GetService<windows::ItemDescriptionView>();
    tooltip.Show({.Title = Text(uid + ".Name"),
                  .Text = Text(uid + ".Description"),
                  .Icon = GetService<items::Items>().Get(uid).Icon,
                  .Effects = numbers,
                  .Install = install},
                 MiddleOfScreen());
    return tooltip.Owner();
  };
}

}  // namespace

std::vector<std::pair<std::string, std::function<engine::Object&()>>> SpareViews() {
  if (engine::Scenes::ActiveName() == "Map")
    return {{"plain-menu", Shown<startup::MainScreenWindow>("MainScreen", ui::WindowType::Interface)},
            {"menu-without-free-building",
             Shown<startup::MainScreenWindow2>("MainScreen2", ui::WindowType::Interface)}};
  return {
      {"travel-timer", Shown<map::SwimIslandWindow>("TravelTimer")},
      {"quest-buttons", Shown<hud::UIHudQuestPanel>("QuestButtons")},
      {"enemy-pointer", Shown<hud::UIStaticENSPanel>("EnemyPointer")},
      {"respawn", Shown<player::RespawnWindowView>("Respawn")},
      {"risen-tab", Shown<story::JournalTab>("JournalTab")},
      {"small-call", Shown<story::DialogTelephone>("DialogTelephone")},
      {"link", Shown<windows::LinkDescription>("LinkDescription")},
      {"quest-name", Shown<quests::QuestInLineView>("QuestInLine")},
      {"quest-condition", Shown<quests::QuestConditionView>("QuestCondition")},
      {"all-recipes", Shown<stations::UIRecipesPanel>("Recipes")},
      {"plain-inventory", Shown<items::UIInventoryPanel>("PlainInventory")},
      {"workshop-in-numbers", Described("Sawmill", windows::NumbersOfStation(3, 12), [] {})},
      {"tool-in-numbers", Described("Axe", windows::NumbersOfTool(2, 6, 140))},
  };
}
