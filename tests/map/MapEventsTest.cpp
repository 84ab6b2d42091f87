#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/save/SaveSwitches.hpp"
#include "game/startup/MapEventPanel.hpp"
#include "game/startup/OlderMainScreen.hpp"
#include "tests/scene/Authoring.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game::map;

struct MapEvents : testing::Test, PlayedGame {
  static MapEventsManager& Events() { return Get<MapEventsManager>(); }
};

TEST_F(MapEvents, AreDrawnOnceAndKept) {
  Enter("Map");
  const EventData* const event = Events().GetEvent("WhaleRoad");
  ASSERT_TRUE(event);
  EXPECT_EQ(Events().GetEvent("WhaleRoad"), event);
  EXPECT_FALSE(Events().GetEvent("Nowhere"));
  const std::vector<std::string> rewards = event->Rewards;
  EXPECT_EQ(std::set<std::string>(rewards.begin(), rewards.end()).size(), 3u);
  EXPECT_THAT(event->DublonPrice, testing::AllOf(testing::Ge(7), testing::Le(15)));

  const auto now = [] { return engine::clock::Local() / engine::clock::kTicksPerSecond; };
  Events().StartEvent("WhaleRoad");
  EXPECT_TRUE(Events().IsEventStarted());
  EXPECT_THAT(event->EndTime - now(), testing::AllOf(testing::Ge(15 * 60), testing::Lt(30 * 60)));

  auto& store = Get<game::save::IDataService>();
  auto& players = Get<game::player::PlayerManager>();
  auto& time = Get<game::core::BaseTimeProvider>();
  MapEventsManager later(store, Get<LocationEventsSetting>(), time, players);
  EXPECT_EQ(later.GetEvent("WhaleRoad")->Rewards, rewards);
  EXPECT_TRUE(later.IsEventStarted());
  later.QuickFinishEvent("WhaleRoad");
  EXPECT_EQ(later.GetEvent("WhaleRoad")->EndTime, now());
  later.Clear();
  EXPECT_FALSE(later.IsEventStarted());
  EXPECT_FALSE(store.Has("Map.Events"));
  EXPECT_EQ(store.GetInt("Map.Events.Seed"), 3);
}

using namespace game::startup;

struct MapWindows : Authoring, PlayedGame {};

TEST_F(MapWindows, AnExpeditionEndsWithItsReward) {
  Enter("Map");
  std::string slots;
  for (const char* name : {"I0", "I1", "I2"})
    slots += std::string(R"({"name": ")") + name + R"(", "Image": {}},)";
  for (const char* name : {"T0", "T1", "T2"})
    slots += std::string(R"({"name": ")") + name + R"(", "Label": {}},)";
  engine::Object& view = engine::Copy(engine::TemplateFromText(R"({"Canvas": {}, "children": [)" + slots + R"(
    {"name": "Take", "UISimpleButton": {}}, {"name": "Double", "UISimpleButton": {}},
    {"name": "Balance", "UIDublonView": {"_animator": "Balance", "_dublonCount": "T0"}, "Animator": {}}],
    "UIRewardView": {"_take": "Take", "_double": "Double", "_icons": ["I0", "I1", "I2"], "_amounts": ["T0", "T1", "T2"],
                     "_dublonView": "Balance"}})"));
  auto& events = Get<MapEventsManager>();
  events.StartEvent(events.GetEvent("WhaleRoad")->Uid);
  const auto films = engine::Scenes::Services().New<game::store::AdvertiseShow>();
  game::ui::OnBack onBack;
  game::core::AddItemGroup addItem;
  struct Bag {
    void Take(game::items::AddItemData data) { items.push_back(data.Items.Items.at(0)); }
    std::vector<game::items::ItemForAdd> items;
  } bag;
  addItem.Listen(&bag, &Bag::Take);
  EventRewardManager window(*view.Find<UIRewardView>(), events, Get<game::player::PlayerManager>(), *films,
                            Get<game::analytics::AnalyticsManager>(), Get<game::items::Items>(), onBack,
                            addItem);
  window.Open("WhaleRoad");
  window.Listen();
  view.Child("Take")->Find<game::ui::UISimpleButton>()->Click();
  view.Child("Take")->Find<game::ui::UISimpleButton>()->Click();
  EXPECT_EQ(bag.items.size(), 3u);
  EXPECT_GT(bag.items.at(0).Quantity, 0);
  EXPECT_FALSE(events.IsEventStarted());
}

TEST_F(MapWindows, TheOlderMenuOffersTheSandbox) {
  Enter("Map");
  engine::Object& view = engine::Copy(engine::TemplateFromText(R"({"Canvas": {},
    "MainScreenWindow": {"_playButton": "Play", "_startSandboxButton": "Sandbox"},
    "children": [{"name": "Play", "UISimpleButton": {}}, {"name": "Sandbox", "active": false, "UISimpleButton": {}}]})"));
  MainScreenWindowManager menu(*view.Find<MainScreenWindow>(), Get<SidePanelManager>(), Get<MyVideoPlayer>(),
                               Get<Loading>());
  menu.Show();
  Play(0.1);
  EXPECT_TRUE(view.Child("Sandbox")->IsActive());
  view.Child("Sandbox")->Find<game::ui::UISimpleButton>()->Click();
  EXPECT_TRUE(*game::save::SaveSwitches::SandboxEnabled);
  Play(2);
  EXPECT_EQ(engine::Scenes::ActiveName(), "Game");
}

struct Ear {
  void Hear(ILocation* location) { heard = location ? location->Uid() : "none"; }
  std::string heard;
};

struct LocationMap : Authoring {};

TEST_F(LocationMap, MarkersLeadToTheirPlaces) {
  Write("resources/Test/Marker.json",
        R"({"active": false, "MarkerView": {"_button": "", "_icon": "Icon", "_animator": "Icon"},
    "UIWorldButton": {}, "children": [{"name": "Icon", "Image": {}, "Animator": {}}]})");
  const std::string place =
      R"("LocationView": {"_uid": "House", "_prefab": "Model", "_button": "", "_canvasAnimator": ""},
    "UIWorldButton": {}, "Animator": {}, "children": [{"name": "Model", "position": [1, 2, 3]}])";
  Write("resources/Test/House.json", "{" + place + "}");
  engine::Container scene;
  auto& view = *engine::Copy(*engine::FindTemplate("Test/House")).Find<LocationView>();
  scene.BindInstance(view);
  scene.Bind<LocationController, ILocation>().Id("House");
  scene.Bind<LocationFactory>();
  scene.Bind<MapSignals::ZoomIn>();
  scene.Bind<MapSignals::LookAt>();
  LocationsDb places{{{"Test/House"}}, {"Test/Marker"}};
  scene.BindInstance(places);
  scene.BindInstance(engine::Object::Make("Locations").Add<LocationsView>());
  scene.Bind<MarkerManager>();

  auto& markers = scene.Get<MarkerManager>();
  Ear ear;
  scene.Get<MapSignals::ZoomIn>().Listen(&ear, &Ear::Hear);
  markers.Listen();
  auto& marker = engine::World::Find<MarkerView>()->Owner();
  EXPECT_EQ(marker.Position(), glm::vec3(1, 12, 3));
  engine::Pointer::Press(marker);
  EXPECT_EQ(ear.heard, "House");
  markers.ShowMarkers(false);
  ear.heard.clear();
  scene.Get<MapSignals::LookAt>().Fire("House");
  EXPECT_EQ(ear.heard, "");
  markers.Focus("Elsewhere");
  EXPECT_EQ(ear.heard, "none");
  engine::AnySignal::Forget(&ear, sizeof ear);
}

}  // namespace
