/*
 * Drives the moving, replacing and removing of built pieces through signals and checks what the
 * dove's records and objects show afterwards. The camera is aimed first, and a tick then lets the
 * replacer pick the piece that is looked at. Init has to fire before Choose takes that piece up,
 * and Replace, Reset, Craft or Remove ends the matter. Replacement by a newer kind goes another
 * way: Craft opens it, the shown preview names the newer piece, and Renewal answers with the older
 * one.
 */
#include "engine/base/Clock.hpp"
#include "engine/scene/Tween.hpp"
#include "game/construction/NewBuildReplacer.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "tests/construction/DoveFixture.hpp"

namespace {

using namespace game::construction;

struct MoveTest : DoveFixture {
  MoveTest() {
    camera.SetTag("MainCamera");
    camera.Add<engine::Camera>();
    Builder().Load(true);
  }
  // The eye goes 1.7 above and 2 behind the point, so a look at (1.5, 0, 0) starts from (1.5, 1.7,
  // -2). The tick follows the move, because it picks the target from the new look.
  void Aim(const glm::vec3& point) {
    camera.SetPosition(point + glm::vec3(0, 1.7f, -2));
    camera.LookAt(point);
    Tick();
    engine::World::EndFrame();
  }
  void Tick() { Get<PreviewTicks>().Tick(); }
  /// The piece at this point that a `newer` one could replace, or "".
  std::string Older(const std::string& newer, const glm::vec3& point) {
    // The newer piece is shown before the tick in Aim, so that Older() answers for this piece at
    // this point.
    Builder().PreviewShow(newer, false);
    Aim(point);
    const NewBuildRecord older = Get<Renewal>().Older();
    return older ? older->Uid : "";
  }
  std::string Stored() { return data->GetString("save.data.list.new.build.ordinary_build"); }

  engine::Object& camera = engine::Object::Make("Camera");
  // The base fixture is complete before these members are set, so its services can already be
  // asked for here.
  ReplaceSignals& signals = Get<ReplaceSignals>();
  INewBuildReplacer& replacer = Get<INewBuildReplacer>();
};

TEST_F(MoveTest, CarriesAConstruction) {
  signals.Init.Fire();
  Aim({1.5f, 0, 0});
  ASSERT_TRUE(replacer.IsSelected());
  // The id is kept because the selection changes with each later aim.
  const int floor = replacer.Selected()->Id();
  const std::string unique = Dove().Get(floor)->Value->Unique;
  signals.Choose.Fire();
  // A carried piece leaves the list, 11 to 10, and Replace brings it back to 11.
  EXPECT_EQ(Dove().GetAll().size(), 10u);
  EXPECT_NE(Stored().find(unique), std::string::npos);  // still stored, in case the game ends now

  Aim({-1.5f, 0, 0});
  signals.Replace.Fire();
  EXPECT_EQ(Dove().GetAll().size(), 11u);
  EXPECT_EQ(Dove().Get(floor)->Value->Position, glm::vec3(-1.5f, 0, 0));
  // The record holds the new position at once, but the object gets there by a tween, so time has
  // to pass before it is compared.
  engine::clock::Advance(0.2);
  engine::AdvanceTweens();  // the floor comes down
  EXPECT_EQ(Dove().Get(floor)->Object->Position(), glm::vec3(-1.5f, 0, 0));
  EXPECT_EQ(Dove().Get(floor)->Value->Unique, unique);
  signals.Reset.Fire();
}

TEST_F(MoveTest, GivesBackWhatFindsNoOtherPlace) {
  signals.Init.Fire();
  Aim({1.5f, 0, 0});
  const int floor = replacer.Selected()->Id();
  const std::initializer_list<engine::Signal<>*> ends{&signals.Reset, &signals.Replace, &signals.Craft};
  // Each round ends with a new Init and the first aim, so that the next signal meets the same
  // floor in the same place.
  for (engine::Signal<>* const end : ends) {
    signals.Choose.Fire();
    EXPECT_FALSE(replacer.Selected()->IsActive());
    Aim({6, 0, 6});  // far from the dove
    end->Fire();
    ASSERT_TRUE(Dove().Get(floor));
    EXPECT_TRUE(Dove().Get(floor)->Object->IsActive());
    EXPECT_EQ(Dove().Get(floor)->Value->Position, glm::vec3(1.5f, 0, 0));
    signals.Init.Fire();
    Aim({1.5f, 0, 0});
  }
}

TEST_F(MoveTest, KeepsThePlaceOfWhatIsCarried) {
  const int jetty = Build("Jetty", {1.5f, 0, -1.5f}), chest = Build("SmallChest", {1.5f, 0, -1.5f});
  signals.Init.Fire();
  // The aim is raised to 0.4 so that the look meets the chest and not the jetty under it.
  Aim({1.5f, 0.4f, -1.8f});
  ASSERT_TRUE(replacer.IsSelected());
  ASSERT_EQ(replacer.Selected()->Id(), chest);
  signals.Choose.Fire();
  // If the jetty could go while its chest is carried, Reset would have nowhere to put the chest
  // back.
  EXPECT_FALSE(Dove().IsCanDestroy(jetty));
  EXPECT_EQ(Dove().Hit(chest), BuildingHitResult::Forbidden);
  signals.Reset.Fire();
  EXPECT_TRUE(Dove().Get(chest));
  EXPECT_FALSE(Dove().IsCanDestroy(jetty));
}

TEST_F(MoveTest, ReturnsWhatHasBecomeTheLastSupport) {
  const int carried = Build("Pillar", {-0.65f, 0, 3.65f}), other = Build("Pillar", {0.65f, 0, 3.65f});
  Build("WoodenFoundation", {0, 2, 3});
  signals.Init.Fire();
  Aim({-0.65f, 0.5f, 3.65f});
  ASSERT_TRUE(replacer.IsSelected());
  ASSERT_EQ(replacer.Selected()->Id(), carried);
  signals.Choose.Fire();
  // With both pillars standing, one could be taken up. Now the floor at height 2 has only the
  // carried one's old place to rest on.
  Get<INewBuild>().Destroy(other);
  Aim({2.5f, 0, 0.5f});
  // The new place itself is good, so the refusal comes from what the pillar carries, and Replace
  // puts it back.
  ASSERT_TRUE(Get<INewBuildPreview>().IsPreviewRight());
  EXPECT_EQ(replacer.WhyNot(), "Carries");
  signals.Replace.Fire();
  EXPECT_EQ(Dove().Get(carried)->Value->Position, glm::vec3(-0.65f, 0, 3.65f));
}

TEST_F(MoveTest, NobodyTakesTheFloorUnderTheirFeet) {
  signals.Init.Fire();
  camera.SetPosition({1.5f, 1.7f, 0.2f});
  camera.LookAt({1.5f, 0, 0.4f});
  Tick();
  // Selected() gives the piece in view even when it may not be taken, while IsSelected() tells
  // whether it may.
  ASSERT_TRUE(replacer.Selected());
  EXPECT_FALSE(replacer.IsSelected());
  EXPECT_EQ(replacer.WhyNot(), "CarriesYou");
  signals.Choose.Fire();
  EXPECT_TRUE(replacer.Selected()->IsActive());
}

TEST_F(MoveTest, BuildsInThePlaceOfOlderPieces) {
  game::core::Lessons::TutorialDone = true;
  ReplaceSignals::IsEnoughResForBuild = true;
  ReplaceSignals::IsConditionsMet = true;
  const glm::vec3 wall{1.5f, 0, 3.65f}, onWall{1.5f, 0.5f, 3.6f}, underBoard{0.2f, 0, -0.6f};
  Build("WoodenWall", wall, 90);
  EXPECT_EQ(Older("WoodenFoundation", {1.5f, 0, 1.5f}), "");  // building hasn't begun
  signals.Craft.Fire();
  EXPECT_EQ(Older("WoodenFoundation", {1.5f, 0, 1.5f}), "ThatchFoundation");
  EXPECT_EQ(Older("WoodenFoundation", underBoard), "ThatchFoundation");  // the board may stay on a new floor
  EXPECT_EQ(Older("ThatchFoundation", {1.5f, 0, 1.5f}), "");
  EXPECT_EQ(Older("WoodenWall", {1.5f, 0, 1.5f}), "");
  EXPECT_EQ(Older("WoodenFence", onWall), "WoodenWall");
  Build("WoodenFoundation", {1.5f, 2, 3});
  EXPECT_EQ(Older("WoodenFence", onWall), "");  // the floor above would fall
  // A doorway can hold up the floor above as the wall did, which the fence could not.
  ASSERT_EQ(Older("WoodenDoorway", onWall), "WoodenWall");

  const size_t pieces = Dove().GetAll().size();
  Get<Renewal>().Renew(*Get<Renewal>().Older());
  EXPECT_EQ(Dove().GetAll().size(), pieces);
  // The newest record is the last in the list. It takes over the wall's place and its turn of 90.
  const NewBuildValue& doorway = *Get<NewBuildData>().GetAll().back();
  EXPECT_EQ(doorway.Uid, "WoodenDoorway");
  EXPECT_EQ(doorway.Position, wall);
  EXPECT_EQ(doorway.Angle.y, 90);
  signals.Reset.Fire();
  EXPECT_EQ(Older("WoodenFoundation", {1.5f, 0, 1.5f}), "");
}

TEST_F(MoveTest, RemovesOnlyWhatCanGo) {
  signals.Init.Fire();
  Aim({-0.65f, 0, -0.65f});  // the board stands on this floor
  EXPECT_TRUE(replacer.Selected());
  signals.Choose.Fire();
  signals.Remove.Fire();
  EXPECT_EQ(Dove().GetAll().size(), 11u);
  Aim({1.5f, 0, 0});
  signals.Choose.Fire();
  signals.Remove.Fire();
  EXPECT_EQ(Dove().GetAll().size(), 10u);
  // Another Init gives back nothing that was removed, unlike a piece that was only carried.
  signals.Init.Fire();
  Tick();
  EXPECT_EQ(Dove().GetAll().size(), 10u);
}

}  // namespace
