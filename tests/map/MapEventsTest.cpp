/*
 * Checks the map's expeditions from the drawing of their rewards to the taking of them, and then
 * the markers that stand over places. A second events manager, made beside the first, reads what
 * that one stored and so stands for a later start of the game. The windows are built around small
 * views written as text, with local signals, so that a listener in the test can play the purse or
 * the bag. The last test has a container of its own and enters no game.
 */
#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/map/MapEventPanel.hpp"
#include "game/map/MapEventsManager.hpp"
#include "tests/container/MadeOf.hpp"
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
  // The same pointer, not just equal contents: the event is drawn once and its object kept, which
  // is why the variable event also sees the start further down.
  EXPECT_EQ(Events().GetEvent("WhaleRoad"), event);
  EXPECT_FALSE(Events().GetEvent("Nowhere"));
  const std::vector<std::string> rewards = event->Rewards;
  // A set drops duplicates, so this proves three different rewards.
  EXPECT_EQ(std::set<std::string>(rewards.begin(), rewards.end()).size(), 3u);
  EXPECT_THAT(event->DublonPrice, testing::AllOf(testing::Ge(7), testing::Le(15)));

  // EndTime is in whole seconds of local time, so the ticks are divided down.
  const auto now = [] { return engine::clock::Local() / engine::clock::kTicksPerSecond; };
  Events().StartEvent("WhaleRoad");
  EXPECT_TRUE(Events().IsEventStarted());
  EXPECT_THAT(event->EndTime - now(), testing::AllOf(testing::Ge(15 * 60), testing::Lt(30 * 60)));

  auto& store = Get<game::core::IDataService>();
  // Nothing is handed over from the first manager, so what this one knows comes from the store.
  // Drawing and starting must therefore both have been saved.
  const auto later = engine::Scenes::Services().New<MapEventsManager>();
  EXPECT_EQ(later->GetEvent("WhaleRoad")->Rewards, rewards);
  EXPECT_TRUE(later->IsEventStarted());
  later->QuickFinishEvent("WhaleRoad");
  EXPECT_EQ(later->GetEvent("WhaleRoad")->EndTime, now());
  later->Clear();
  EXPECT_FALSE(later->IsEventStarted());
  EXPECT_FALSE(store.Has("Map.Events"));
  // Clearing forgets the events but leaves the seed in the store.
  EXPECT_EQ(store.GetInt("Map.Events.Seed"), 3);
}

struct MapWindows : Authoring, PlayedGame {
  static MapEventsManager& Events() { return Get<MapEventsManager>(); }
};

TEST_F(MapWindows, AnExpeditionIsPaidForAndTakesItsTime) {
  Enter("Map");
  engine::Container& scene = engine::Scenes::Services();
  // Many fields share one object, because the test looks at no more than the buttons, the timer,
  // the closed sign and the price.
  engine::Object& view = engine::Instantiate(scene, engine::TemplateFromText(R"({"Canvas": {}, "children": [
    {"name": "Text", "Label": {}}, {"name": "Cost", "Label": {}}, {"name": "Timer", "Label": {}}, {"name": "Closed"},
    {"name": "Icon", "Image": {}, "UISimpleButton": {}}, {"name": "Get", "UISimpleButton": {}},
    {"name": "Hurry", "UISimpleButton": {}, "Label": {}},
    {"name": "Start", "UIDublonButton": {"_background": "Icon", "_text": "Text", "_price": "Start/Price"},
     "children": [{"name": "Price", "Label": {}}]},
    {"name": "Balance", "Animator": {}, "UIDublonView": {"_shop": "Icon", "_dublonCount": "Text"}}],
    "EventPanel": {"_dublonView": "Balance", "_animTitle": "Balance", "_animDublon": "Balance",
      "_required": ["Icon", "Icon"], "_requiredT": ["Text", "Cost"], "_rewards": ["Icon"], "_backgrounds": ["Icon"],
      "_rewardButtons": ["Icon"], "_action": "Start", "_getReward": "Get", "_speedUp": "Hurry", "_close": "Icon",
      "_timer": "Timer", "_closed": "Closed", "_text": "Timer", "_speedUpText": "Hurry", "_titleText": "Text",
      "_descriptionText": "Text"}})"));
  const auto isShown = [&](const char* name) { return view.Child(name)->IsActive(); };
  const auto press = [&](const char* name) { view.Child(name)->Find<game::ui::UISimpleButton>()->Click(); };

  // The signals are declared before the objects made from them, and so are destroyed after them.
  game::core::DublonSignals::Subtract subtract;
  game::core::DublonSignals::DelayedSubtract later;
  game::core::DublonSignals::Add add;
  game::core::DublonSignals::DublonsRefresh refresh;
  const auto dublons = MadeOf<game::core::DublonSignals>(subtract, later, add, refresh);
  struct Purse {
    // Plays a purse that has enough: it notes the price and calls back at once, so the expedition
    // has started by the time the click returns.
    void Pay(game::core::DublonSubstractData price) {
      paid = price.Value;
      price.OnEnough();
    }
    int paid = 0;
  } purse;
  subtract.Listen(&purse, &Purse::Pay);
  const auto films = scene.New<game::store::AdvertiseShow>();
  const auto transitions = scene.New<EventPanelManager::Transitions>();
  MapSignals::Misclick misclick;
  const auto panel =
      MadeIn<EventPanelManager>(scene, *view.Find<EventPanel>(), *transitions, misclick, *films, *dublons);
  panel->Listen();
  panel->Open("WhaleRoad");
  panel->Step();
  const EventData& event = *Events().GetEvent("WhaleRoad");
  const std::string price = std::to_string(event.DublonPrice);
  // The price is shown in red, yet the click below still starts the expedition: the answer of the
  // purse decides, not the colour.
  EXPECT_EQ(view.At("Start/Price")->Find<engine::Label>()->GetText(), "<color=red>" + price + "</color>");
  EXPECT_TRUE(isShown("Start"));
  press("Start");
  EXPECT_EQ(purse.paid, event.DublonPrice);
  EXPECT_TRUE(event.IsStart);
  EXPECT_TRUE(isShown("Timer") && isShown("Hurry"));
  EXPECT_FALSE(isShown("Start") || isShown("Get") || isShown("Closed"));
  // An expedition lasts less than 30 minutes, so this is past its end whatever length was drawn.
  // The 1.1 seconds of play then let the panel notice it.
  engine::clock::Advance(30 * 60);
  Play(1.1);
  EXPECT_TRUE(isShown("Get"));
  EXPECT_FALSE(isShown("Timer") || isShown("Hurry"));
}

TEST_F(MapWindows, AnExpeditionEndsWithItsReward) {
  Enter("Map");
  // The pieces end with a comma, since more children follow them in the text below.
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
  engine::Container& scene = engine::Scenes::Services();
  const auto films = scene.New<game::store::AdvertiseShow>();
  game::core::OnBack onBack;
  game::core::AddItemGroup addItem;
  struct Bag {
    // Saves in the middle of the giving, when some rewards are handed out and others are not. The
    // window has to hold such a save back, or the store would be committed half done.
    void Take(game::items::AddItemData data) {
      items.push_back(data.Items.Items.at(0));
      Get<game::core::IDataService>().Save(false);  // as a quest does that counts the item
    }
    void OnCommitted() { ++commits; }
    std::vector<game::items::ItemForAdd> items;
    int commits = 0;
  } bag;
  addItem.Listen(&bag, &Bag::Take);
  auto& committed = Get<engine::SettingsStore>().Committed;
  committed.Listen(&bag, &Bag::OnCommitted);
  const auto window = MadeIn<EventRewardManager>(scene, *view.Find<UIRewardView>(), *films, onBack, addItem);
  window->Open("WhaleRoad");
  window->Listen();
  view.Child("Take")->Find<game::ui::UISimpleButton>()->Click();
  // The second click must give nothing: three items in all, not six.
  view.Child("Take")->Find<game::ui::UISimpleButton>()->Click();
  // The store belongs to the game and outlives bag, so the listener has to leave before the test
  // ends.
  committed.Leave(&bag, &Bag::OnCommitted);
  EXPECT_EQ(bag.items.size(), 3u);
  EXPECT_GT(bag.items.at(0).Quantity, 0);
  EXPECT_EQ(bag.commits, 0) << "a power cut after the first reward would let the player take it again";
  // A new manager goes by the store, where the expedition must have ended along with the giving.
  EXPECT_FALSE(engine::Scenes::Services().New<MapEventsManager>()->IsEventStarted());
}

struct Ear {
  // A signal without a location is heard as "none", which can be told from the empty text that
  // means no signal at all.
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
  // The marker stands ten units above the model, which is at (1, 2, 3).
  EXPECT_EQ(marker.Position(), glm::vec3(1, 12, 3));
  engine::Pointer::Press(marker);
  EXPECT_EQ(ear.heard, "House");
  markers.ShowMarkers(false);
  // Emptied first, so that the answer from the press can't be taken for a new one. With the
  // markers hidden, LookAt must not lead to a zoom.
  ear.heard.clear();
  scene.Get<MapSignals::LookAt>().Fire("House");
  EXPECT_EQ(ear.heard, "");
  // There is no such place, and the zoom is still sent, with a null location.
  markers.Focus("Elsewhere");
  EXPECT_EQ(ear.heard, "none");
  // ear was made after scene and is destroyed before it, so the signals have to drop whatever
  // listens within its memory.
  engine::AnySignal::Forget(&ear, sizeof ear);
}

}  // namespace
