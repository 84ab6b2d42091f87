#include <gmock/gmock.h>

#include "engine/scene/Bind.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/shop/ModernShopPanel.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/world/LongUnlockManager.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace root_windows_test {

using namespace game;
using namespace game::windows;
using testing::ElementsAre;

std::vector<std::string> story;

template <class Family>
struct Panel : Family {
  explicit Panel(std::string name) : uid(std::move(name)) {}
  std::string Uid() const override { return uid; }
  void Attach(engine::Object* parent) override { story.push_back(uid + " in " + parent->Name()); }
  void Detach() override { story.push_back(uid + " out"); }
  void Listen() override { story.push_back(uid + " listens"); }
  void Unlisten() override { story.push_back(uid + " is deaf"); }
  std::string uid;
};

struct Base : ui::AbstractWindowManager<UIBankView> {
  void Show() override {}
  void Listen() override {}
};

/// Tells of the signals that closing windows fire.
struct Listener {
  Listener() {
    engine::Bound<core::BackpackClose>().Listen(this, &Listener::OnBackpack);
    engine::Bound<stations::StationClose>().Listen(this, &Listener::OnStation);
    engine::Bound<core::StatisticsInc>().Listen(this, &Listener::OnStatistics);
    engine::Bound<core::OpenWindow>().Listen(this, &Listener::OnWindow);
  }
  void OnBackpack() { story.push_back("backpack closes"); }
  void OnStation() { story.push_back("station closes"); }
  void OnStatistics(const std::string& key) { story.push_back(key); }
  void OnWindow(const std::string& window, bool opens) {
    story.push_back(window + (opens ? " opens" : " closes"));
  }
};

struct Bar : hud::IStatusBar {
  std::string Uid() const override { return "Health"; }
  void Attach(engine::Object*) override {}
  void Detach() override {}
  void Listen() override {}
  void Unlisten() override {}
};

struct RootWindows : TouchedScreen {
  RootWindows() {
    canvas->Add<ui::UIHudInterface>();
    ui::InstallUi(scene);
    ui::InstallUiOfScene(scene);
    scene.Bind<core::BackpackClose>();
    scene.Bind<core::OpenWindow>();
    scene.Bind<core::ScreenStateChange>();
    scene.Bind<core::UnloadLevel>();
    scene.Bind<core::StatisticsInc>();
    scene.Bind<stations::StationClose>();
    scene.Bind<Bar, hud::IStatusBar>();
    scene.Bind<Listener>().AtStart();
    ui::BindView<UIBankView>(scene, "Bank");
    ui::BindManager<Base>(scene);
  }

  template <class Family>
  void AddPanel(const std::string& uid) {
    scene.BindMethod<Panel<Family>, Family>(
        [=](engine::Container&, const engine::Asker&) { return std::make_unique<Panel<Family>>(uid); });
  }
  void Start() {
    scene.Start();
    scene.Get<ui::WindowsController>().Window<Base>().Fire();
  }
  template <class T, class Value>
  void Open(Value value) {
    story.clear();
    scene.Get<ui::WindowsController>().Window<T, Value>().Fire(value);
  }
  template <class View>
  void Close() {
    story.clear();
    engine::Pointer::Press(*scene.Get<View>().Owner().At("Panel/Close"));
  }

  engine::Container scene;
};

struct Things : ui::IInventory {
  std::string Uid() const override { return "Things"; }
  void Attach(engine::Object*) override {}
  void Detach() override {}
  void Listen() override {}
  void Unlisten() override {}
  void ResetAvailable() override {}
};

struct Backpack : RootWindows {
  Backpack() {
    ui::BindWindow<UIBackpackView, BackpackManager>(scene, "Backpack");
    engine::BindNew<items::UIDragItem>(scene, "Drag");
    scene.Bind<core::ObserverManager>();
    scene.Bind<Things, ui::IInventory>();
    for (const char* uid : {"InventoryInfoNEW", "DropContainer", "Collector", "LongUnlock"})
      AddPanel<ui::IBackpack>(uid);
    Start();
  }
};

TEST_F(Backpack, ShowsWhatItWasOpenedWith) {
  Open<BackpackManager>(std::string("Collector"));
  EXPECT_THAT(story, ElementsAre("Collector in Secondary", "Collector listens", "window.backpack.open"));
  Open<BackpackManager>(std::string("DropContainer"));
  EXPECT_THAT(story, ElementsAre("Collector is deaf", "Collector out", "DropContainer in Secondary",
                                 "DropContainer listens", "window.backpack.open"));
  EXPECT_THROW(Open<BackpackManager>(std::string("Ship")), std::logic_error);
}

TEST_F(Backpack, TellsWhatHasClosed) {
  world::LongUnlockManager::LockUid = "Boat";
  const std::pair<const char*, std::vector<std::string>> cases[] = {
      {"InventoryInfoNEW", {"interface.backpack.exit", "station closes"}},
      {"DropContainer", {"station closes"}},
      {"Collector", {"backpack closes", "station closes"}},
      {"LongUnlock", {"interface.backpack.exit", "station closes", "exit.Boat"}}};
  for (const auto& [panel, told] : cases) {
    Open<BackpackManager>(std::string(panel));
    Close<UIBackpackView>();
    std::erase(story, panel + std::string(" is deaf"));
    EXPECT_EQ(story, told) << panel;
    EXPECT_EQ(scene.Get<ui::WindowsController>().OpenWindows(), 1);
  }
}

TEST_F(RootWindows, TheShopOpensAtAShelfAlsoWhereNobodyPlays) {
  ui::BindManager<BankManager>(scene);
  AddPanel<ui::IBank>("RegularIAPs");
  Start();
  Open<BankManager>(std::string("Offers"));
  EXPECT_EQ(*shop::ModernShopPanel::NeedOpenRubric, "Offers");
  EXPECT_THAT(story, ElementsAre("RegularIAPs in Main", "Shop opens", "RegularIAPs listens"));
  EXPECT_TRUE(scene.Get<BankManager>().IsOpen());
  Close<UIBankView>();
  EXPECT_THAT(story, ElementsAre("RegularIAPs out", "Shop closes", "RegularIAPs is deaf"));
}

TEST(AskedRecipe, IsWhatAQuestWantsFromAWorkshop) {
  using enum quests::QuestType::Kind;
  const quests::Quest quest{.QuestTypes = {{Build, "Boat,Sail"},
                                           {BuildInStation, "Workshop,Nails"},
                                           {BuildInStation, "Workshop"},
                                           {BuildInStation, "Workshop,Nails,3"}}};
  const std::pair<int, std::string> cases[] = {{0, ""}, {1, "Nails"}, {2, ""}, {3, "Nails"}, {4, ""}};
  for (const auto& [step, recipe] : cases) EXPECT_EQ(AskedRecipe(quest, step), recipe) << step;
}

}  // namespace root_windows_test
