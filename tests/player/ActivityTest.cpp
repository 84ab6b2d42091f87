// What the action buttons do, with the belt and in the scene of the game.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/input/Input.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/Pickup.hpp"
#include "game/player/UIGameWorldRaycast.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using engine::Object;

struct ActionButtons : GameFixture {
  ActionButtons() {
    // Goes before Enter, so that the settings are there when the scene starts.
    Write("settings/PickableSpawner.json", R"({"Min": 1000, "Max": 1000})");
    Enter("Game");
    belt = Get<items::ContainersFactory>().Belt();
    belt->Clear(true);
    for (const char* const uid : {"Hook", "Axe"})
      belt->Cells()[uid == std::string("Axe")]->Put(Get<items::Items>().Get(uid), 1);
    Play(0.1);
    buttons = &Get<player::ActivityController>();
    buttons->Init(5, *belt);
    Play(1);
  }
  static player::ArmsDrawer& Arms() { return Get<player::ArmsDrawer>(); }
  static bool IsThrown() { return Get<player::HookDrawer>().IsFlying(); }
  Object& PutInView(const char* kind, float ahead) {
    const auto& generator = Get<items::ItemGenerator>();
    Object& thing = *Get<player::PickableSpawner>().InstantiateItem(*generator.Get(kind), true);
    const Object& eyes = engine::Camera::Main()->Owner();
    // Straight ahead of the camera, so that the thing is what the player looks at.
    thing.SetPosition(eyes.Position() + eyes.Forward() * ahead);
    thing.Find<player::FloatingItemComponent>()->SetEnabled(false);  // keeps the thing in its place
    return thing;
  }

  std::shared_ptr<items::IStorage> belt;
  player::ActivityController* buttons;
};

TEST_F(ActionButtons, TakeAnItemInHandThenUseIt) {
  EXPECT_EQ(Arms().CurrentUse(), "Hook");
  // The first press on a cell takes its item in hand; only a press on the item already held uses
  // it. That is why the hook isn't thrown before the second press on 0.
  EXPECT_TRUE(buttons->PressButton(1));
  Play(1);
  EXPECT_EQ(Arms().CurrentUse(), "Axe");
  EXPECT_TRUE(buttons->PressButton(0));
  Play(1);
  EXPECT_EQ(Arms().CurrentUse(), "Hook");
  EXPECT_FALSE(IsThrown());
  EXPECT_TRUE(buttons->PressButton(0));
  Play(0.8);
  EXPECT_TRUE(IsThrown());
  EXPECT_TRUE(buttons->GetUses()[0]);
  // While the hook is out, the other hand can't be chosen.
  EXPECT_FALSE(buttons->PressButton(1));
  // Long enough for the hook to come back, after which the axe can be taken again.
  Play(8);
  EXPECT_FALSE(IsThrown());
  EXPECT_FALSE(buttons->PressButton(2));  // this cell of the belt is empty
  EXPECT_TRUE(buttons->PressButton(1));
}

TEST_F(ActionButtons, TheFirstOneTakesWhatIsInView) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  // Emptied so that the logs counted below can only come from this pickup.
  backpack->Storage->Clear(true);
  Object& log = PutInView("Log", 1.5f);
  Play(0.5);
  EXPECT_EQ(buttons->GetActiveIcons()[0], "function_icon_06");
  EXPECT_TRUE(buttons->IsBlinkingIcon());
  // False although the log is taken: the press went to the thing in view and not to the item in
  // the cell.
  EXPECT_FALSE(buttons->PressButton(0));
  Play(0.5);
  EXPECT_FALSE(log.IsActive());
  EXPECT_FALSE(Arms().Current()) << "the hook jumps into the outstretched hand";
  Play(1);
  EXPECT_EQ(Arms().CurrentUse(), "Hook");
  const int logs = backpack->Count("Log");
  EXPECT_GT(logs, 0);
  Play(0.5);
  // With nothing in view any more the button shows the item of its cell again.
  EXPECT_EQ(buttons->GetActiveIcons()[0], belt->Cells()[0]->Thing()->Icon);

  // An axe in each cell leaves no room for a log, so the second one must stay where it is.
  for (const auto& cell : backpack->Storage->Cells()) cell->Set(&Get<items::Items>().Get("Axe"), 1);
  Object& second = PutInView("Log", 1.5f);
  Play(0.5);
  buttons->PressButton(0);
  Play(1.5);
  EXPECT_TRUE(second.IsActive());  // the backpack has no room
}

TEST_F(ActionButtons, TheFirstOneOpensStationsButNoLottery) {
  struct Ear {
    std::string opened;
    // Appends, so the text also shows the order and any opening too many.
    void OnOpen(stations::UIStationComponent& station) { opened += station.Station; }
  } ear;
  // The signal keeps the address of a local object, so the test must make it forget before the
  // end.
  Get<core::OpenStation>().Listen(&ear, &Ear::OnOpen);
  const Object& eyes = engine::Camera::Main()->Owner();
  Object& station = Object::Make("Station");
  station.SetLayer(engine::LayerNumber("Station"));
  station.SetPosition(eyes.Position() + eyes.Forward() * 1.5f);
  station.Add<engine::BoxCollider>();
  // A lottery first, which must not make the button blink; then the same object becomes a campfire
  // and must.
  station.Add<stations::UIStationComponent>().Station = "LotteryBox";
  Play(0.2);
  EXPECT_FALSE(buttons->IsBlinkingIcon());
  station.Find<stations::UIStationComponent>()->Station = "Campfire";
  Play(0.2);
  EXPECT_TRUE(buttons->IsBlinkingIcon());
  buttons->PressButton(0);
  Play(1.5);
  EXPECT_EQ(ear.opened, "Campfire");

  // The button's key uses the item in its cell, not the station in view.
  buttons->PressButton(1);
  Play(1);
  // The first press brings the hook back into the hand, the second one throws it.
  EXPECT_TRUE(buttons->PressButton(0, true));
  Play(1);
  EXPECT_EQ(Arms().CurrentUse(), "Hook");
  EXPECT_TRUE(buttons->PressButton(0, true));
  EXPECT_TRUE(core::kUseActivity.Read(Get<core::ObserverManager>())->Value()) << "it isn't thrown";
  Play(8);
  // Still one name only, so neither press with the key has opened the station.
  EXPECT_EQ(ear.opened, "Campfire");

  // A bed can be seen through an empty corner of the station's collider.
  Object& bed = engine::Copy(station, nullptr);
  bed.SetPosition(eyes.Position() + eyes.Forward() * 2.5f);
  bed.Find<stations::UIStationComponent>()->Station = "Bed";
  bed.Add<engine::Model>().SetMesh(engine::Mesh::Make(std::vector<engine::ModelPart>(1)));
  Play(0.2);
  buttons->PressButton(0);
  Play(1.5);
  // The bed stands a metre behind the campfire and is the one that opens, added to the name from
  // before.
  EXPECT_EQ(ear.opened, "CampfireBed");
  engine::AnySignal::Forget(&ear, sizeof ear);
}

TEST_F(ActionButtons, UseNothingBehindAFloor) {
  struct Legs {
    // Counts the walks that are asked for; nobody really walks, as this only listens.
    int walks = 0;
    void OnAutoMove(glm::vec3, float, float, std::function<void()>) { ++walks; }
  } legs;
  Get<core::AutoMove>().Listen(&legs, &Legs::OnAutoMove);
  const Object& eyes = engine::Camera::Main()->Owner();
  const auto put = [&](const char* layer, float ahead, const glm::vec3& size) -> Object& {
    Object& object = Object::Make(layer);
    object.SetLayer(engine::LayerNumber(layer));
    object.SetPosition(eyes.Position() + eyes.Forward() * ahead);
    object.Add<engine::BoxCollider>().SetSize(size);
    return object;
  };
  Object& station = put("Station", 2, {1, 1, 1});
  station.Add<stations::UIStationComponent>().Station = "Campfire";
  // A thin plate between the eyes and the station 2 metres ahead. It is switched on and off below,
  // so both cases differ in nothing else.
  Object& floor = put("Foundation", 0.8f, {3, 3, 0.1f});
  const auto useIt = [&](bool isBetween) {
    floor.SetActive(isBetween);
    Play(0.2);
    // The key is held for a tenth of a second, so that the game sees it down before it is
    // released.
    engine::Input::PressKey("E", true);
    Play(0.1);
    engine::Input::PressKey("E", false);
  };
  for (const bool isBetween : {true, false}) {
    useIt(isBetween);
    // The hand reaches out only without the floor between.
    EXPECT_EQ(*player::ArmsDrawer::IsPickUpAction, !isBetween);
    Play(2);
  }
  station.SetActive(false);
  put("DropContainer", 3, {1, 1, 1}).Add<world::DropContainerComponent>();
  for (const bool isBetween : {true, false}) {
    useIt(isBetween);
    // The count is compared with a truth value: 0 walks with the floor between, and 1 in all after
    // the second round.
    EXPECT_EQ(legs.walks, !isBetween);
    Play(2);
  }
  engine::AnySignal::Forget(&legs, sizeof legs);
}

TEST_F(ActionButtons, ATapOnSomethingFarWalksThereFirst) {
  struct Legs {
    std::function<void()> arrive;
    // Keeps the callback instead of calling it, so the test decides when the player arrives.
    void OnAutoMove(glm::vec3, float, float, std::function<void()> finish) { arrive = finish; }
  } legs;
  Get<core::AutoMove>().Listen(&legs, &Legs::OnAutoMove);
  Object& log = PutInView("Log", 6);
  Get<core::DoPickup>().Fire(*log.Find<player::PickableComponent>());
  Play(1.5);
  // The tap alone must not take the log; it goes only after the arrival is reported.
  EXPECT_TRUE(log.IsActive());
  ASSERT_TRUE(legs.arrive);
  legs.arrive();
  Play(1.5);
  EXPECT_FALSE(log.IsActive());
  engine::AnySignal::Forget(&legs, sizeof legs);
}

TEST_F(ActionButtons, ATapOnSomethingAfloatHooksIt) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  Object& touchpad = engine::World::Find<player::UIGameWorldRaycast>()->Owner();
  Object& eyes = engine::Camera::Main()->Owner();
  Object& log = PutInView("Log", 12);
  // Only the height changes, so it is still in the same direction, and the eyes are then turned
  // down to it.
  log.SetPosition({log.Position().x, -0.42f, log.Position().z});
  eyes.LookAt(log.Position());
  engine::Pointer::Press(touchpad);
  Play(7);
  EXPECT_FALSE(log.IsActive());
  EXPECT_GT(backpack->Count("Log"), 0);

  // At 12 metres the hook brought the log in; at 25 the same tap must leave it there.
  Object& far = PutInView("Log", 25);
  engine::Pointer::Press(touchpad);
  Play(7);
  EXPECT_TRUE(far.IsActive());
}

TEST_F(ActionButtons, AClickThrowsTheHookAlsoWhileWalking) {
  // W stays down through the tap and the throw, and is released only before the check.
  engine::Input::PressKey("W", true);
  Play(0.1);
  engine::Pointer::Press(engine::World::Find<player::UIGameWorldRaycast>()->Owner());
  Play(0.8);
  engine::Input::PressKey("W", false);
  EXPECT_TRUE(IsThrown());
}

}  // namespace
