// The marks over things of the scene.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using namespace game::hud;

// Enters the game for each test and then drives the marks by hand. Things stand on the camera's
// line of sight, so distance alone tells them apart until a test moves one. Marks made from At
// share one click counter, so it tells how many clicks were let through, not whose they were.
struct SceneMarks : GameFixture {
  SceneMarks() {
    Enter("Game");
    Play(0.2);
    eyes = &engine::Camera::Main()->Owner();
    // The observers' own values are held so that a test can write the player's speed and place
    // without moving the player.
    velocity = core::kPlayerVelosity.Own(Get<core::ObserverManager>());
    position = core::kPlayerPosition.Own(Get<core::ObserverManager>());
  }

  static SceneMarkerSystem& Marks() { return Get<SceneMarkerSystem>(); }
  /// Something so many metres before the player's eyes.
  engine::Object& Thing(float distance, const std::string& station = "") {
    engine::Object& thing = engine::Object::Make("Thing");
    thing.SetPosition(eyes->Position() + eyes->Forward() * distance);
    if (!station.empty()) thing.Add<stations::UIStationComponent>().Station = station;
    return thing;
  }
  MarkerSettings At(engine::Object& thing) {
    // LayerPoint is taken now and doesn't follow the thing, so a thing that belongs elsewhere is
    // moved before its settings are made.
    return {
        .Root = thing, .LayerPoint = thing.Position(), .OnClick = [this] { ++clicks; }, .Icon = "campfire"};
  }
  /// What a player sees of the thing's mark.
  static std::string Look(engine::Object& thing) {
    // The thing must have a mark, as the result of Get is followed unchecked. The icon is asked
    // first, so a mark showing both would read as an icon.
    const MarkData& mark = *Marks().Get(thing);
    return mark.Icon && mark.Icon->IsShown() ? "icon" : mark.Dot && mark.Dot->IsShown() ? "dot" : "nothing";
  }
  // The speed is written again in each frame, before the clock moves by 0.02 s and the marks tick,
  // so another writer can't change it for longer than a frame. 0.1 s makes 5 frames, and a speed
  // of {} is standing still.
  void Walk(const glm::vec3& speed, double seconds) {
    for (int frame = 0; frame < seconds * 50; ++frame) {
      velocity->SetValue(speed);
      engine::clock::Advance(0.02);
      Marks().LateTick();
    }
  }

  engine::Object* eyes;
  core::ObservableRef<glm::vec3> velocity;
  core::ObservableRef<core::PositionType> position;
  int clicks = 0;
};

TEST_F(SceneMarks, ShowLessFromFartherAway) {
  engine::Object &near = Thing(2), &middle = Thing(7), &far = Thing(12);
  for (engine::Object* const thing : {&near, &middle, &far}) Marks().Add(At(*thing), true, 0.3f);
  EXPECT_FALSE(Marks().Add(At(near), true, 0.3f));  // this thing has a mark already
  EXPECT_FALSE(Marks().Add({}, true, 0.3f));
  Walk({}, 0.1);
  // The same settings at 2, 7 and 12 m give the three looks in turn.
  EXPECT_EQ(Look(near), "icon");
  EXPECT_EQ(Look(middle), "dot");
  EXPECT_EQ(Look(far), "nothing");

  Marks().Get(near)->Icon->Click(false);
  Marks().Get(far)->Icon->Click(false);  // an icon that isn't shown can't be clicked
  EXPECT_EQ(clicks, 1);

  // The thing goes without a word to the marks, which drop it in a later tick. Delete, below,
  // takes effect at once.
  near.DestroyNow();
  Walk({}, 0.1);
  EXPECT_FALSE(Marks().Get(near));
  Marks().Delete(middle);
  EXPECT_FALSE(Marks().Get(middle));
}

TEST_F(SceneMarks, TheThingNearestToTheCrosshairIsUsed) {
  engine::Object &workshop = Thing(2, "FishNet"), &beside = Thing(3), &behind = Thing(3);
  beside.SetPosition(beside.Position() + eyes->Right() * 0.5f);
  behind.SetPosition(eyes->Position() - eyes->Forward() * 2.f);
  Marks().AddStation(At(workshop), true, 0);
  Marks().Add(At(behind), true, 0);
  Walk({}, 0.1);
  // Neither candidate counts: the workshop is straight ahead but was added as a station, and the
  // other thing is at the player's back.
  EXPECT_FALSE(Marks().UseNearestThing());
  Marks().Add(At(beside), true, 0);
  Walk({}, 0.1);
  // At 3 m ahead and 0.5 m to the right this thing is about 9 degrees off the crosshair, near
  // enough to be used.
  EXPECT_TRUE(Marks().UseNearestThing());
  EXPECT_EQ(clicks, 1);
}

TEST_F(SceneMarks, StepBackWhileThePlayerWalks) {
  engine::Object &fire = Thing(2), &net = Thing(2, "FishNet");
  Marks().AddStation(At(fire), true, 0.3f);
  Marks().AddStation(At(net), true, 0.3f);
  Walk({}, 0.1);
  EXPECT_EQ(Look(fire), "icon");
  Walk({0, 0, 3}, 0.3);
  EXPECT_EQ(Look(fire), "dot");
  EXPECT_EQ(Look(net), "icon");  // a net's catch shows at any time
  // Standing still has to last before the icon returns: 0.2 s isn't enough, 0.4 s in all is.
  Walk({}, 0.2);
  EXPECT_EQ(Look(fire), "dot");
  Walk({}, 0.2);
  EXPECT_EQ(Look(fire), "icon");
  // On the island the same speed leaves the icon alone, even for a whole second.
  position->SetValue(core::PositionType::Island);
  Walk({0, 0, 3}, 1);
  EXPECT_EQ(Look(fire), "icon");
  position->SetValue(core::PositionType::Anchor);
  Walk({}, 1);

  // Replacing hides even a near mark, and its end brings the mark back without adding it again.
  Get<construction::InitReplace>().Fire();
  Walk({}, 0.1);
  EXPECT_EQ(Look(fire), "nothing");
  Get<construction::ResetReplace>().Fire();
  Walk({}, 0.1);
  EXPECT_EQ(Look(fire), "icon");
}

TEST_F(SceneMarks, OfWorkshopsInARowDontCoverEachOther) {
  engine::Object &near = Thing(2), &behind = Thing(3), &beside = Thing(3);
  beside.SetPosition(beside.Position() + eyes->Right());
  // The farther of the two in line is added first, so the result can't come from the order of
  // adding. The third is 1 m aside, about 18 degrees off, and keeps its icon.
  for (engine::Object* const thing : {&behind, &near, &beside}) Marks().AddStation(At(*thing), true, 0);
  Walk({}, 0.1);
  EXPECT_EQ(Look(near), "icon");
  EXPECT_EQ(Look(behind), "dot");
  EXPECT_EQ(Look(beside), "icon");
  Marks().ChangeForDrop(beside);
  Walk({}, 0.1);
  EXPECT_EQ(Look(beside), "dot");
}

TEST_F(SceneMarks, OfWorkshopsAreHiddenByFloorsBetween) {
  engine::Object& workshop = Thing(2);
  workshop.SetPosition(workshop.Position() - glm::vec3(0, 1.5f, 0));
  Marks().AddStation(At(workshop), true, 2);  // the mark's head is above the floor
  engine::Object& floor = engine::Object::Make("Floor");
  floor.SetLayer(engine::LayerNumber("Foundation"));
  floor.Add<engine::BoxCollider>().SetSize({6, 0.2f, 6});
  // The slab is 0.2 thick. At 0.4 it lies wholly above the eyes; at -0.2 it fills 0.1 to 0.3 below
  // them, on the way down to the workshop, and the icon shrinks to a dot.
  for (const auto& [height, look] : {std::pair{0.4f, "icon"}, {-0.2f, "dot"}}) {
    floor.SetPosition(eyes->Position() + glm::vec3(0, height, 0));
    Walk({}, 0.5);
    EXPECT_EQ(Look(workshop), look) << height;
  }
}

TEST_F(SceneMarks, ShineThroughWallsOnlyToLeadSomewhere) {
  engine::Object& wall = engine::Object::Make("Wall");
  wall.SetLayer(engine::LayerNumber("Wall"));
  wall.Add<engine::BoxCollider>().SetSize({6, 6, 0.1f});
  wall.SetPosition(eyes->Position() + eyes->Forward());
  wall.SetRotation(eyes->Rotation());
  engine::Object &box = Thing(2), &farBox = Thing(7), &ofStory = Thing(2), &ofErrand = Thing(2, "Campfire");
  for (engine::Object* const thing : {&box, &farBox, &ofErrand}) Marks().Add(At(*thing), true, 0.3f);
  // Of the four marks only this one and the errand's get through the wall: this one as a story's
  // dot, the other because the selected hint names its station.
  Marks().AddDot(At(ofStory), false, 0, true);
  Get<SceneMarkerInteractionHint>().SetSelectedHit("Markers.Campfire");
  Walk({}, 0.5);
  EXPECT_EQ(Look(box), "nothing");
  EXPECT_EQ(Look(farBox), "nothing");
  EXPECT_EQ(Look(ofStory), "dot");
  EXPECT_EQ(Look(ofErrand), "icon");
  // The wall is 6 high, so its top is now 3 - 2.93 = 0.07 above the eyes, 1 m away. The line to a
  // mark raised by 0.3 passes there at about 0.15 for 2 m, over the edge, but at about 0.04 for 7
  // m, under it.
  wall.SetPosition(wall.Position() - 2.93f * wall.Up());  // now the near mark looks over the wall
  Play(0.1);
  Walk({}, 0.5);
  EXPECT_EQ(Look(box), "icon");
  EXPECT_EQ(Look(farBox), "nothing");
  wall.Destroy();
  Play(0.1);
  Walk({}, 0.5);
  EXPECT_EQ(Look(box), "icon");
  EXPECT_EQ(Look(farBox), "dot");
}

TEST_F(SceneMarks, AreSeenFromAnywhereWhenAQuestPointsAtThem) {
  auto& hints = Get<SceneMarkerInteractionHint>();
  std::string pressed;
  hints.SetPress([&](std::string head, std::string name) { pressed = head + " " + name; });
  hints.SetSelectedHit("Markers.Campfire");  // before there is a campfire
  engine::Object& fire = Thing(12, "Campfire");
  Marks().AddStation(At(fire), true, 0.3f);
  // Both the 12 m and the walking would take the icon away; the selected hint outweighs them.
  Walk({0, 0, 3}, 1);
  EXPECT_EQ(Look(fire), "icon");
  // One click reaches the hint's callback as well as the mark's own OnClick.
  Marks().Get(fire)->Icon->Click(false);
  EXPECT_EQ(pressed, "Markers Markers.Campfire");
  EXPECT_EQ(clicks, 1);
  hints.SetSelectedHit("");
  Walk({}, 1);
  EXPECT_EQ(Look(fire), "nothing");

  // Out of sight, an arrow leads to what a lesson wants opened.
  quests::QuestManager::TutorialStationNeedOpen = std::vector<std::string>{"Thing"};
  const engine::Object& arrow = Get<AdditionalMarkerForInvisible>().Owner();
  Walk({}, 0.1);
  EXPECT_FALSE(arrow.IsActiveItself());
  // While the thing was ahead no arrow was needed, though its mark was too far to show. Behind the
  // player it is, until the map covers the screen.
  fire.SetPosition(eyes->Position() - eyes->Forward() * 5.f);
  Walk({}, 0.1);
  EXPECT_TRUE(arrow.IsActiveItself());
  Get<core::ScreenStateChange>().Fire(core::ScreenState::Map);
  Walk({}, 0.1);
  EXPECT_FALSE(arrow.IsActiveItself());
}

TEST_F(SceneMarks, BecomeDotsAndStories) {
  engine::Object& radar = Thing(5);
  MarkerSettings settings = At(radar);
  settings.Distance = 10;
  Marks().Add(At(radar), true, 0.3f);
  // A thing that has a mark may still be given a dot. The mark then loses its icon, and the dot
  // takes over the click.
  MarkData* mark = Marks().AddDot(settings, false, 0, true);
  ASSERT_TRUE(mark);
  Walk({}, 0.1);
  EXPECT_FALSE(mark->Icon);
  mark->DotListen->Click(false);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(Marks().AddDot({}, false, 0, true));

  // A mark takes one story: the second is refused, and so is one for the eyes, which have no mark
  // at all.
  EXPECT_TRUE(Marks().AddStory(
      radar, [] {}, radar, "Radar"));
  EXPECT_FALSE(Marks().AddStory(
      radar, [] {}, radar, "Radar"));
  EXPECT_FALSE(Marks().AddStory(
      *eyes, [] {}, radar, "Radar"));
  // The reference empties when the card is destroyed, which shows at the end that deleting the
  // mark takes its card along.
  const engine::Ref<StoryMarkerView> card = mark->Story;
  Walk({}, 0.1);
  EXPECT_FALSE(card->Owner().IsActiveItself());
  radar.SetPosition(eyes->Position() + eyes->Forward() * 1.2f);
  Walk({}, 0.1);
  EXPECT_TRUE(card->Owner().IsActiveItself());
  EXPECT_EQ(card->Owner().At("Body")->Find<engine::Label>()->GetText(), "It shows where you can go.");
  Marks().Delete(radar);
  Play(0.1);
  EXPECT_FALSE(card);
}

}  // namespace
