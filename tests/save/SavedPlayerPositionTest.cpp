#include <gtest/gtest.h>

#include "engine/physics/Collider.hpp"
#include "engine/scene/Layers.hpp"
#include "tests/save/LifeFixture.hpp"

namespace saved_player_position_test {

using namespace game;

struct SavedPosition : LifeFixture {
  SavedPosition() {
    Start();
    Game().Load();
    const auto dove = Get<construction::NewBuildData>().GetAll();
    for (const auto& each : dove) Get<construction::INewBuild>().Destroy(each->InstanceId);
    engine::World::EndFrame();
  }
  void Build(const std::string& uid, const glm::vec3& position) {
    construction::NewBuildValue value;
    value.Uid = uid;
    value.Position = position;
    Get<construction::NewBuildProxyBuilder>().Build(value);
  }
  glm::vec3 After(const glm::vec3& saved) {
    Player().Position = saved;
    Game().SetPlayerOnFreePosition();
    EXPECT_EQ(body->Position(), Player().Position);
    return body->Position();
  }
};

TEST_F(SavedPosition, IsAFreeFloorOfTheDove) {
  for (const float x : {-1.5f, 0.f, 1.5f}) Build("ThatchFoundation", {x, 0, 3});
  Build("ThatchWall", {2.25f, 0.95f, 3});
  Build("Campfire", {-1.5f, 0.1f, 3});
  const struct {
    const char* name;
    glm::vec3 saved, after;
  } cases[] = {{"on a floor", {0.3f, 1, 3.2f}, {0.3f, 1, 3.2f}},
               {"fallen through", {0.3f, -2, 3}, {0.3f, 1, 3}},
               {"over water", {0, 1, 9}, {0, 1, 3}},
               {"in a campfire", {-1.6f, 1, 3}, {0, 1, 3}},
               {"in a wall at the dove's edge", {2.27f, 1, 3}, {0, 1, 3}},
               {"in a wall that can push the body out", {2.2f, 1, 3}, {2.2f, 1, 3}}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    EXPECT_EQ(After(each.saved), each.after);
  }
}

TEST_F(SavedPosition, IsLookedForAroundTheMiddleOfADoveWithoutFreeFloors) {
  EXPECT_EQ(After({5, 1, 5}), glm::vec3(1.5f, 1, 0));
  const auto stand = [](const char* layer, const glm::vec3& position, const glm::vec3& size) {
    engine::Object& object = engine::Object::Make(layer);
    object.SetLayer(engine::LayerNumber(layer));
    object.SetPosition(position);
    object.Add<engine::BoxCollider>().SetSize(size);
  };
  stand("Foundation", {3, 0, 0}, {2.5f, 0.2f, 1});
  stand("Station", {2, 0.5f, 0}, {1, 1, 1});
  EXPECT_EQ(After({5, 1, 5}), glm::vec3(3, 1.5f, 0));
}

TEST_F(SavedPosition, OfANewPlayerHasTheDeckAhead) {
  for (const float z : {0.f, 1.5f, 3.f}) Build("ThatchFoundation", {1.5f, 0, z});
  EXPECT_EQ(After({}), glm::vec3(1.5f, 1, -0.25f));
}

TEST_F(SavedPosition, IsSavedOnTheHomeDoveOnly) {
  using enum core::PositionType;
  auto where = std::make_shared<core::Observable<core::PositionType>>("PlayerPosition", true);
  Get<core::ObserverManager>().RegisterObservable(where);
  struct Case {
    const char* what;
    core::PositionType onMap;
    glm::vec3 body;
    bool isSaved;
  };
  for (const Case& each : {Case{"at home", Anchor, {3, 1, 4}, true},
                           {"ashore", Island, {200, 1, 4}, false},
                           {"home in the boat, with the body still ashore", Anchor, {200, 1, 4}, false},
                           {"in a bunker", Anchor, {0, 101, 0}, false},
                           {"beside the dove", Anchor, {9, -0.5f, 0}, false},
                           {"on the map, with the body still at home", InMove, {1, 1, 2}, true}}) {
    SCOPED_TRACE(each.what);
    const glm::vec3 before = Player().Position;
    where->SetValue(each.onMap);
    body->SetPosition(each.body);
    Game().Save(false, "test");
    EXPECT_EQ(Player().Position, each.isSaved ? each.body : before);
  }
}

}  // namespace saved_player_position_test
