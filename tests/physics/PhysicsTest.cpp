#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace physics_test {

using namespace engine;
using physics::Ray;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> story;

/// Writes down what it hears; may do something at its first contact.
class Listener : public Component {
 public:
  std::function<void()> then;

 private:
  void OnTriggerEnter(Collider& other) override { Say("enter", other); }
  void OnTriggerStay(Collider& other) override { Say("stay", other); }
  void OnTriggerLeave(Collider& other) override { Say("leave", other); }
  void OnContactBegin(const Contact& contact) override { Say("begin", *contact.other); }
  void OnContactEnd(const Contact& contact) override { Say("end", *contact.other); }
  void Say(const std::string& what, Collider& other) {
    story.push_back(Owner().Name() + " " + what + " " + other.Owner().Name());
    if (then) std::exchange(then, nullptr)();
  }
};
COMPONENT(Listener)

struct Physics : testing::Test {
  Physics() { story.clear(); }
  ~Physics() override { World::Clear(true); }

  static void Frame(int frames = 1) {
    for (; frames > 0; --frames) {
      clock::Advance(physics::kStep);
      physics::Advance(nullptr, nullptr);
      World::EndFrame();
    }
  }
  static BoxCollider& MakeBox(const char* name, const glm::vec3& at, const glm::vec3& size = glm::vec3(1),
                              Object* parent = nullptr) {
    Object& object = Object::Make(name, parent);
    object.SetLocalPosition(at);
    auto& box = object.Add<BoxCollider>();
    box.SetSize(size);
    return box;
  }
  static std::vector<std::string> Names(const std::vector<physics::Hit>& hits) {
    std::vector<std::string> names;
    for (const physics::Hit& hit : hits) names.push_back(hit.HitObject().Name());
    return names;
  }
  static std::vector<std::string> Take() { return std::exchange(story, {}); }
};

TEST_F(Physics, RaysFindWhatIsThereNow) {
  BoxCollider& far = MakeBox("Far", {0, 0, 6});
  BoxCollider& near = MakeBox("Near", {0, 0, 3});
  const Ray ahead{{0, 0, 0}, {0, 0, 2}};
  auto hit = physics::Raycast(ahead);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider, &near);
  EXPECT_FLOAT_EQ(hit->distance, 2.5);
  EXPECT_EQ(hit->point, glm::vec3(0, 0, 2.5));
  EXPECT_EQ(hit->normal, glm::vec3(0, 0, -1));
  EXPECT_THAT(Names(physics::RaycastAll(ahead)), ElementsAre("Near", "Far"));
  EXPECT_FALSE(physics::Raycast(ahead, 2.4f));

  near.Owner().SetPosition({0, 0, 9});  // moves, hiding and new layers count at once
  EXPECT_THAT(Names(physics::RaycastAll(ahead)), ElementsAre("Far", "Near"));
  far.Owner().SetActive(false);
  EXPECT_THAT(Names(physics::RaycastAll(ahead)), ElementsAre("Near"));
  near.Owner().SetLayer(2);
  EXPECT_FALSE(physics::Raycast(ahead));
  EXPECT_TRUE(physics::Raycast(ahead, physics::kEndless, LayerMask(1 << 2)));
  near.SetTrigger(true);
  EXPECT_FALSE(physics::Raycast(ahead, physics::kEndless, LayerMask::All(), physics::Triggers::Ignore));
}

TEST_F(Physics, SweepsReportWhatTheyTouchAtTheStart) {
  MakeBox("Floor", {0, -0.5, 0}, {10, 1, 10});
  MakeBox("First", {0, 3, 0});
  MakeBox("Second", {1, 3, 0});
  const Ray up{{0.5, 0, 0}, {0, 1, 0}};
  const auto hits = physics::SweepSphereAll(0.25f, up, 10);
  EXPECT_THAT(Names(hits), ElementsAre("Floor", "First", "Second"));
  EXPECT_EQ(hits[0].distance, 0);
  EXPECT_NEAR(hits[1].distance, 2.25, 1e-3);
  EXPECT_FLOAT_EQ(hits[1].distance, hits[2].distance);
  EXPECT_THAT(Names(physics::SweepBoxAll({{0, 0.4, 0}, {0.2, 0.5, 0.2}}, {0, 1, 0}, 3)),
              ElementsAre("Floor", "First"));
  EXPECT_EQ(physics::OverlapSphere({0.5, 3, 0}, 0.1f).size(), 2u);
  EXPECT_THAT(physics::OverlapBox({{0, 1, 0}, {0.4, 0.4, 0.4}}), IsEmpty());
}

TEST_F(Physics, CollidersFollowTheScaleAndTurnOfTheirObjects) {
  Object& parent = Object::Make("Parent");
  BoxCollider& flat = MakeBox("Flat", {1, 0, 0}, {2, 0, 1}, &parent);
  flat.SetCenter({0.5, 0, 0});
  parent.SetLocalScale({2, 5, 2});
  parent.SetAngles({0, 90, 0});
  Box bounds = flat.Bounds();
  EXPECT_EQ(bounds.center.y, 0);
  EXPECT_EQ(bounds.half.y, 0);
  EXPECT_NEAR(bounds.center.z, -3, 1e-5);
  EXPECT_NEAR(bounds.half.x, 1, 1e-5);
  EXPECT_NEAR(bounds.half.z, 2, 1e-5);
  EXPECT_EQ(physics::Raycast({{0, 5, -4.9}, {0, -1, 0}})->point.y, 0);
  EXPECT_FALSE(physics::Raycast({{0, 5, -5.1}, {0, -1, 0}}));
  EXPECT_NEAR(glm::distance(flat.ClosestPoint({3, 2, -3}), {1, 0, -3}), 0, 1e-5);

  flat.SetEnabled(false);  // a disabled collider still knows its bounds
  flat.SetSize({1, 1, 1});
  EXPECT_FLOAT_EQ(flat.Bounds().half.y, 2.5);

  Object& ball = Object::Make("Ball");
  ball.SetLocalScale(glm::vec3(4));
  auto& sphere = ball.Add<SphereCollider>();
  EXPECT_NEAR(glm::distance(sphere.ClosestPoint({3, 4, 0}), {1.2, 1.6, 0}), 0, 1e-3);
  EXPECT_EQ(sphere.ClosestPoint({1, 1, 0}), glm::vec3(1, 1, 0));
  sphere.Set({0, 1, 0}, 0.25f);
  EXPECT_NEAR(physics::Raycast({{0, 9, 0}, {0, -1, 0}})->point.y, 5, 1e-3);
  auto& capsule = Object::Make("Reach").Add<CapsuleCollider>();
  capsule.Set({0, 1, 0}, 3, 8);
  EXPECT_NEAR(glm::distance(capsule.Bounds().half, {3, 4, 3}), 0, 1e-4);
}

TEST_F(Physics, ModelsAreMetAsTheyLook) {
  Object& arch = Object::Make("Arch");
  arch.SetLocalScale({1, 2, 1});
  arch.Add<Model>().SetMesh(Mesh::Make(std::vector<ModelPart>{{.Size = {1, 1, 1}, .At = {-2, 0.5, 0}},
                                                              {.Size = {1, 1, 1}, .At = {2, 0.5, 0}},
                                                              {.Size = {5, 0.5, 1}, .At = {0, 1.25, 0}}}));
  auto& collider = arch.Add<ModelCollider>();
  const Ray through{{0, 1, -5}, {0, 0, 1}};
  EXPECT_FALSE(physics::Raycast(through));
  EXPECT_NEAR(physics::Raycast({{0, 9, 0}, {0, -1, 0}})->point.y, 3, 1e-4);
  EXPECT_THAT(physics::OverlapSphere({0, 1, 0}, 0.5), IsEmpty());
  EXPECT_EQ(physics::OverlapSphere({0, 1, 0}, 1.2f).size(), 1u);
  EXPECT_NEAR(glm::distance(collider.ClosestPoint({0, 1.5, 0}), {0, 2, 0}), 0, 1e-3);
  EXPECT_NEAR(collider.Bounds().Max().y, 3, 1e-4);

  collider.SetEnabled(false);
  JsonReader(R"({"Convex": true})").Value(collider);
  collider.SetEnabled(true);
  EXPECT_NEAR(physics::Raycast(through)->distance, 4.5, 0.01);
  EXPECT_NEAR(collider.Bounds().Max().y, 3, 0.02);
}

TEST_F(Physics, TriggersTellOfThingsThatCodeMoves) {
  BoxCollider& net = MakeBox("Net", {0, 0, 0}, {2, 2, 2});
  net.SetTrigger(true);
  net.Owner().Add<Listener>().SetEnabled(false);  // a disabled component hears of contacts, too
  BoxCollider& barrel = MakeBox("Barrel", {5, 0, 0});
  Frame();
  EXPECT_THAT(Take(), IsEmpty());
  barrel.Owner().SetPosition({1, 0, 0});
  Frame();
  EXPECT_THAT(Take(), ElementsAre("Net enter Barrel"));
  Frame(2);
  EXPECT_THAT(Take(), ElementsAre("Net stay Barrel", "Net stay Barrel"));
  barrel.Owner().SetPosition({5, 0, 0});
  Frame();
  EXPECT_THAT(Take(), ElementsAre("Net leave Barrel"));

  barrel.Owner().SetPosition({1, 0, 0});
  Frame();
  barrel.SetEnabled(false);
  EXPECT_THAT(Take(), ElementsAre("Net enter Barrel", "Net leave Barrel"));
  Frame();
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(Physics, ContactsEndInsideTheirOwnCallbacks) {
  BoxCollider& ladder = MakeBox("Ladder", {0, 0, 0});
  ladder.SetTrigger(true);
  Object& player = Object::Make("Player");
  player.Add<CharacterController>();
  Object* const ladderObject = &ladder.Owner();
  ladderObject->Add<Listener>().then = [=] { ladderObject->DestroyNow(); };
  player.Add<Listener>();
  Frame(3);
  EXPECT_THAT(Take(), ElementsAre("Ladder enter Player", "Ladder leave Player"));  // the player heard neither
}

TEST_F(Physics, SolidContactsComeOnceAPairAndReachTheBody) {
  Object& dove = Object::Make("Dove");
  dove.Add<RigidBody>().SetKinematic(true);
  dove.Add<Listener>();
  MakeBox("Left", {0, 0, 0}, {1, 1, 1}, &dove);
  MakeBox("Right", {1, 0, 0}, {1, 1, 1}, &dove);
  BoxCollider& debris = MakeBox("Debris", {0.5, 0, 5});
  Frame();
  for (int frame = 0; frame < 3; ++frame) {
    debris.Owner().SetPosition({0.5, 0, 0.9f - frame * 0.1f});
    Frame();
  }
  EXPECT_THAT(Take(), ElementsAre("Dove begin Debris", "Dove begin Debris"));
  debris.Owner().Destroy();
  Frame();
  EXPECT_THAT(Take(), ElementsAre("Dove end Debris", "Dove end Debris"));
}

TEST_F(Physics, FreeBodiesFallAndComeToRest) {
  MakeBox("Floor", {0, -0.5, 0}, {10, 1, 10}).Owner().Add<Listener>();
  Object& crate = Object::Make("Crate");
  crate.SetPosition({0, 2, 0});
  crate.Add<RigidBody>();
  MakeBox("Case", {0, 0.5, 0}, {1, 1, 1}, &crate);  // the crate's position is the middle of its bottom
  Frame(20);
  EXPECT_NEAR(crate.Position().y, 2 - 0.5 * 9.81 * 0.4 * 0.4, 0.05);
  Frame(100);
  EXPECT_NEAR(crate.Position().y, 0, 0.01);
  EXPECT_NEAR(crate.Up().y, 1, 1e-3);
  EXPECT_THAT(Take(), ElementsAre("Floor begin Case"));
  EXPECT_NEAR(physics::Raycast({{0, 5, 0}, {0, -1, 0}})->point.y, 1, 0.01);

  crate.SetPosition({0, 3, 0});  // code may move the crate
  Frame();
  EXPECT_NEAR(crate.Position().y, 3, 0.1);
  crate.Find<RigidBody>()->SetKinematic(true);
  const float height = crate.Position().y;
  Frame(5);
  EXPECT_EQ(crate.Position().y, height);
}

TEST_F(Physics, CollidersStayWhenTheirBodyGoes) {
  BoxCollider& crate = MakeBox("Crate", {0, 5, 0});
  auto& body = crate.Owner().Add<RigidBody>();
  BoxCollider& lid = MakeBox("Lid", {0, 1, 0}, {1, 0.1, 1}, &crate.Owner());
  Frame();
  EXPECT_LT(crate.Owner().Position().y, 5);
  lid.SetEnabled(false);
  body.Destroy();
  Frame();
  const float height = crate.Owner().Position().y;
  lid.SetEnabled(true);
  Frame(5);
  EXPECT_EQ(crate.Owner().Position().y, height);
  EXPECT_THAT(Names(physics::RaycastAll({{0, 9, 0}, {0, -1, 0}})), ElementsAre("Lid", "Crate"));
}

TEST_F(Physics, ForcesLastOneStep) {
  Object& arrow = Object::Make("Arrow");
  auto& body = arrow.Add<RigidBody>();
  JsonReader(R"({"Gravity": false})").Value(body);
  arrow.Add<SphereCollider>();
  arrow.SetLocalScale(glm::vec3(0.1));
  body.AddForce({0, 0, 500});
  Frame();
  EXPECT_NEAR(body.Velocity().z, 500 * physics::kStep, 0.01);
  Frame(5);
  EXPECT_NEAR(body.Velocity().z, 500 * physics::kStep, 0.01);
}

}  // namespace physics_test
