// Views that no scene of the game shows by itself.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Effects.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IEnemyManager.hpp"
#include "game/hud/EnemyPointer.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/HudQuestPanel.hpp"
#include "game/hud/StationMarker.hpp"
#include "game/hud/StationProgress.hpp"
#include "game/items/PlainInventoryPanel.hpp"
#include "game/map/MapSigns.hpp"
#include "game/map/SwimIslandWindow.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/RespawnWindow.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/windows/Descriptions.hpp"
#include "game/windows/LinkDescription.hpp"
#include "tests/startup/GameFixture.hpp"

namespace spare_views_test {

using namespace game;

// Enters the game so that its services and templates are there, then makes each view by hand.
struct SpareViews : GameFixture {
  SpareViews() {
    Enter("Game");
    Play(0.2);
  }
  // The view is made from a template under Windows/, and 0.1 s is played before it is handed out
  // so that it has started. The template must hold a T, since the result of Find is followed
  // unchecked.
  template <class T>
  static T& Show(const std::string& name) {
    engine::Object& view = ui::MakeView(engine::Scenes::Services(), *engine::FindTemplate("Windows/" + name),
                                        ui::WindowType::Control);
    view.SetActive(true);
    Play(0.1);
    return *view.Find<T>();
  }
  static void Press(const engine::Component& view, const std::string& path) {
    view.Owner().At(path)->Find<ui::UISimpleButton>()->Click();
  }
};

TEST_F(SpareViews, TheMarkOfACatcherCountsWhatItHasCaught) {
  engine::Object& mark = engine::Copy(*engine::FindTemplate("Markers/StationCatcherMarker"), nullptr);
  hud::StationProgress progress{.IsNeedSort = true, .IsEmpty = false, .IsTimerActive = true};
  // Two of the four cells are complete, hence two lit lamps. Only the last is given minutes, so
  // the 03:00 can come from no other cell.
  for (const float part : {1.f, 0.f, 1.f, 0.4f}) {
    hud::CellProgress& cell = progress.Cells.emplace_back();
    cell.IsEmpty = false;
    cell.Progress = part;
  }
  progress.Cells.back().Minutes = 3;
  EXPECT_TRUE(mark.Find<hud::StationMarker>()->SetData(progress));
  const engine::Object& content = *mark.At("Head/Face/Content");
  EXPECT_EQ(content.At("Time")->Find<engine::Label>()->GetText(), "03:00");
  const auto lamps = content.Child("Caught")->Children();
  EXPECT_EQ(std::ranges::count_if(lamps, &engine::Object::IsActiveItself), 2);
  EXPECT_TRUE(content.Child("Waits")->IsActiveItself());
}

TEST_F(SpareViews, AVoyageCanBeWaitedForOrShortened) {
  auto& timer = Show<map::SwimIslandWindow>("TravelTimer");
  const engine::Object& body = *timer.Owner().Child("Body");
  int closed = 0;
  timer.Listen([&] { ++closed; });
  // A voyage of 5 s never shows its body; it just closes when the time is up.
  timer.SetTimer(5);
  EXPECT_FALSE(body.IsActive());
  Play(5);
  EXPECT_EQ(closed, 1);

  timer.Owner().SetActive(true);
  // The window closed, so it is activated and listened to anew. The count later goes from 1 to 2,
  // not 3: the first listener isn't called again.
  timer.Listen([&] { ++closed; });
  timer.SetTimer(600);
  Play(1);
  EXPECT_EQ(body.At("Time")->Find<engine::Label>()->GetText(), "09:59");
  // The 60 s of the pause don't count: after two played seconds 600 has become 598, which is
  // 09:58.
  timer.Pause();
  Play(60);
  timer.Resume();
  Play(1);
  EXPECT_EQ(body.At("Time")->Find<engine::Label>()->GetText(), "09:58");

  // The purse is a reference and follows the spending, so the amount before it is copied.
  const int& purse = Dublons();
  Get<core::DublonSignals>().DublonAdd.Fire(1000, "test");
  const int before = purse;
  Press(timer, "Body/Buttons/Dublons");
  EXPECT_EQ(closed, 2);
  EXPECT_LT(purse, before);
}

TEST_F(SpareViews, QuestsTakeTheFirstFreeButton) {
  auto& quests = Show<hud::UIHudQuestPanel>("QuestButtons");
  std::string pressed;
  quests.Listen([&](const std::string& uid) { pressed = uid; }, nullptr);
  for (const char* const uid : {"A", "B", "C", "D", "E", "F"}) quests.Add(uid, "quest");
  // The buttons are named from 1, so B leaves button 2 free and G takes it. The others don't move
  // up: E is still on 5. In the same way Quest14 later gets button 1 from A.
  quests.Remove("B");
  quests.Add("G", "quest");
  Press(quests, "2");
  EXPECT_EQ(pressed, "G");
  EXPECT_EQ(quests.Owner().Child("5")->Find<ui::UIQuestButton>()->Uid, "E");
  quests.Remove("A");
  quests.Add("Quest14", "quest");
  quests.Owner().Child("1")->Find<items::QuestObjectDescription>()->Show();
  Play(0.1);
  const engine::Object& description = *Get<windows::ItemDescriptionView>().Owner().At("Box/Head/Texts");
  EXPECT_TRUE(description.IsActive());
  EXPECT_EQ(description.At("Title")->Find<engine::Label>()->GetText(), "More Floor");
}

TEST_F(SpareViews, APlainInventoryHearsItsCellsAndButtons) {
  auto& panel = Show<items::UIInventoryPanel>("PlainInventory");
  auto& storages = Get<items::ContainersFactory>();
  storages.Backpack()->Clear(true);
  // The backpack is emptied first, so the planks in cell 3 are all it holds.
  storages.Backpack()->Cells()[3]->Put(Get<items::Items>().Get("Plank"), 5);
  panel.SetInventory(storages.Backpack());
  panel.SetBelt(storages.Belt());
  std::string heard;
  const auto hears = [&](const char* what) { return [&heard, what] { heard += what; }; };
  const auto cell = [&](const char* what) {
    return [&heard, what](int index, const auto&) { heard += what + std::to_string(index); };
  };
  // The listeners go by position: pockets, belt, then use, split and drop. Those this test doesn't
  // need are null, so only the gestures listened to may be made here.
  panel.Listen(cell("pocket"), nullptr, cell("belt"), nullptr, hears("use"), hears("split"), hears("drop"),
               nullptr);
  const auto cells = [&](const char* where) {
    return panel.Owner().Child(where)->FindAllBelow<items::UIDragItemCell>();
  };
  // Each cell is told its own index, and that number comes back in the text: pocket3, then belt1.
  cells("Pockets")[3]->BeginDrag(3);
  cells("Belt")[1]->BeginDrag(1);
  Press(panel, "Buttons/Split");
  EXPECT_EQ(heard, "pocket3belt1split");
  // The cell also takes on the uid of the item in it, by which quests can tell it.
  EXPECT_EQ(cells("Pockets")[3]->Owner().Find<quests::InteractableComponent>()->ComponentUid(), "Plank");
  // After this the buttons stay but reach nobody, so the text heard doesn't grow.
  panel.Unlisten();
  Press(panel, "Buttons/Use");
  EXPECT_EQ(heard, "pocket3belt1split");
}

TEST_F(SpareViews, ATooltipIsAsLargeAsWhatItSays) {
  auto& tooltip = Show<windows::LinkDescription>("LinkDescription");
  const engine::Rect& source = *Get<hud::UIHudControlsPanel>().Owner().Find<engine::Rect>();
  // The box is measured right after Init, with no frame between, so the layout has to be done
  // within Init.
  const auto size = [&](const std::string& text) {
    tooltip.Init("Salt", text, source);
    const auto& box = *tooltip.Owner().Child("Box")->Find<engine::Rect>();
    return glm::vec2(box.Width(), box.Height());
  };
  const glm::vec2 word = size("It is dry."), line = size("It is dry, and it is white."),
                  lines = size(
                      "It is dry, and it is white, and there is more of it than anybody could ever eat.");
  // A short text widens the box and keeps its height. The long one wraps instead: it grows taller
  // and its width stops at 400 or less.
  EXPECT_LT(word.x, line.x);
  EXPECT_EQ(word.y, line.y);
  EXPECT_LT(line.x, lines.x);
  EXPECT_LT(line.y, lines.y);
  EXPECT_LE(lines.x, 400);

  int hidden = 0;
  // The callback runs once, when the lifetime ends and the tooltip hides itself.
  tooltip.Init("Salt", "It is dry.", source, [&] { ++hidden; });
  Play(windows::BaseDescription::LIFE_TIME + 0.1);
  EXPECT_EQ(hidden, 1);
  EXPECT_FALSE(tooltip.Owner().IsActive());
}

TEST_F(SpareViews, TheNearestEnemyIsPointedAt) {
  engine::Container& scene = engine::Scenes::Services();
  // The view and its manager are bound here by hand, the view first, since the manager works on
  // it.
  ui::BindView<hud::UIStaticENSPanel>(scene, "EnemyPointer", ui::WindowType::Control);
  scene.Bind<hud::StaticENSManager>();
  auto& pointer = scene.Get<hud::StaticENSManager>();
  pointer.Listen();
  auto& fabric = Get<enemies::EnemyFabric>();
  const glm::vec3 player = Get<player::MovementController>().GetPosition();
  fabric.Create({"Spider", 1}, player + glm::vec3(9, 0, 0));
  // This spider is 3 m away and the other 9 m, and it is made second, so being first can't be what
  // makes it the nearest.
  enemies::IEnemyManager& near = *fabric.Create({"Spider", 1}, player + glm::vec3(0, 0, -3));
  Play(0.1);
  pointer.LateStep();
  auto& view = Get<hud::UIStaticENSPanel>();
  EXPECT_TRUE(view.IsActive());
  // A click turns the camera. A dot product above 0.8 means that the enemy is within about 37
  // degrees of the line of sight.
  view.Owner().Find<ui::UISimpleButton>()->Click();
  Play(0.3);
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  const glm::vec3 way = glm::normalize(near.GetObject()->Position() - eyes.Position());
  EXPECT_GT(glm::dot(eyes.Forward(), way), 0.8f);

  // With nobody left the pointer hides in its next step.
  fabric.DestroyAllEnemies();
  pointer.LateStep();
  EXPECT_FALSE(view.IsActive());

  fabric.Create({"Spider", 1}, player + glm::vec3(9, 0, 0));
  pointer.LateStep();
  // The enemy pointed at vanishes while the pointer isn't listening. After Listen it mustn't hold
  // on to that enemy, and one step has to hide the view.
  pointer.Unlisten();  // as when a window opens over the pointer
  fabric.DestroyAllEnemies();
  pointer.Listen();
  pointer.LateStep();
  EXPECT_FALSE(view.IsActive());
}

TEST_F(SpareViews, SignsOnTheMapLastAMoment) {
  const auto make = [](const char* name) -> engine::Object& {
    return engine::Instantiate(engine::Scenes::Services(), *engine::FindTemplate(std::string("Map/") + name));
  };
  auto& text = *make("NoIslandText").Find<map::NoIslandText>();
  EXPECT_FALSE(text.Owner().IsActive());
  // The second round shows that the sign can be used again after it has faded. It is fully opaque
  // at 1 s and gone by 2.5 s.
  for (int time = 0; time < 2; ++time) {
    text.Show({4000, 0, 4000});
    Play(1);
    EXPECT_TRUE(text.Owner().IsActive());
    EXPECT_EQ(text.Owner().Child("Face")->Find<engine::Group>()->Alpha, 1);
    Play(1.5);
    EXPECT_FALSE(text.Owner().IsActive());
  }

  auto& light = *make("MapLight").Find<map::MigAnimator>();
  const auto& lamp = *light.Owner().Child("Light")->Find<engine::WorldSprite>();
  for (int time = 0; time < 2; ++time) {
    // The light is shorter: bright at 0.2 s and wholly out by 0.7 s.
    light.Mig(1);
    Play(0.2);
    EXPECT_GT(lamp.Color.a, 0.3f);
    Play(0.5);
    EXPECT_EQ(lamp.Color.a, 0);
  }
}

TEST_F(SpareViews, WaysBackToLifeStandSideBySide) {
  auto& view = Show<player::RespawnWindowView>("Respawn");
  // -1 stands for no choice, so it tells a disabled button from one that reports its place.
  int chosen = -1;
  view.Listen([&](int place) { chosen = place; });
  view.SetPanel(1, 40, 60, "80 / 120", "Half of it is lost", "");
  view.SetButton(1, 0);
  view.DisableButton(save::RespawnType::BlackWater);
  Press(view, "Panel/Content/Water/Choose");
  EXPECT_EQ(chosen, -1);
  Press(view, "Panel/Content/Film/Choose");
  EXPECT_EQ(chosen, 1);

  const auto x = [&](const char* name) {
    return view.Owner().At("Panel/Content")->Child(name)->LocalPosition().x;
  };
  const float film = x("Film"), water = x("Water");
  // Film is place 1, as its button reported, and Water is place 2. They trade their x, which is
  // why both are read before the swap.
  view.SwapPanelsPosition(1, 2);
  Play(0.1);
  EXPECT_EQ(x("Film"), water);
  EXPECT_EQ(x("Water"), film);
}

}  // namespace spare_views_test
