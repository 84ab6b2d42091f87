#include "engine/base/Clock.hpp"
#include "engine/scene/Tween.hpp"
#include "game/construction/NewBuildReplacer.hpp"
#include "tests/construction/DoveFixture.hpp"

namespace {

using namespace game::construction;

struct MoveTest : DoveFixture {
  MoveTest() {
    camera.SetTag("MainCamera");
    camera.Add<engine::Camera>();
    Builder().Load(true);
  }
  void Aim(const glm::vec3& point) {
    camera.SetPosition(point + glm::vec3(0, 1.7f, -2));
    camera.LookAt(point);
    Tick();
    engine::World::EndFrame();
  }
  void Tick() {
    Get<INewBuildPreview>().Tick();
    Get<INewBuildReplacer>().Tick();
  }
  std::string Stored() { return data->GetString("save.data.list.new.build.ordinary_build"); }

  engine::Object& camera = engine::Object::Make("Camera");
  ReplaceSignals& signals = Get<ReplaceSignals>();
  INewBuildReplacer& replacer = Get<INewBuildReplacer>();
};

TEST_F(MoveTest, CarriesAConstruction) {
  signals.Init.Fire();
  Aim({1.5f, 0, 0});
  ASSERT_TRUE(replacer.IsSelected());
  const int floor = replacer.Selected()->Id();
  const std::string unique = Dove().Get(floor)->Value->Unique;
  signals.Choose.Fire();
  EXPECT_EQ(Dove().GetAll().size(), 10u);
  EXPECT_NE(Stored().find(unique), std::string::npos);  // the game may end now

  Aim({-1.5f, 0, 0});
  signals.Replace.Fire();
  EXPECT_EQ(Dove().GetAll().size(), 11u);
  EXPECT_EQ(Dove().Get(floor)->Value->Position, glm::vec3(-1.5f, 0, 0));
  engine::clock::Advance(0.2);
  engine::AdvanceTweens();  // it comes down
  EXPECT_EQ(Dove().Get(floor)->Object->Position(), glm::vec3(-1.5f, 0, 0));
  EXPECT_EQ(Dove().Get(floor)->Value->Unique, unique);
  signals.Reset.Fire();
}

TEST_F(MoveTest, GivesBackWhatDoesNotFit) {
  signals.Init.Fire();
  Aim({1.5f, 0, 0});
  const int floor = replacer.Selected()->Id();
  for (const bool isCancelled : {true, false}) {
    signals.Choose.Fire();
    EXPECT_FALSE(replacer.Selected()->IsActive());
    Aim({6, 0, 6});  // far from the dove
    isCancelled ? signals.Reset.Fire() : signals.Replace.Fire();
    ASSERT_TRUE(Dove().Get(floor));
    EXPECT_TRUE(Dove().Get(floor)->Object->IsActive());
    EXPECT_EQ(Dove().Get(floor)->Value->Position, glm::vec3(1.5f, 0, 0));
    signals.Init.Fire();
    Aim({1.5f, 0, 0});
  }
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
  signals.Init.Fire();
  Tick();
  EXPECT_EQ(Dove().GetAll().size(), 10u);
}

}  // namespace
