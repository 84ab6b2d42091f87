#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/World.hpp"

namespace scene_test {

using namespace engine;
using testing::ElementsAre;

std::vector<std::string> story;

struct Bell : Signal<> {};
struct IRings {
  virtual ~IRings() = default;
  virtual int Rings() const = 0;
};

class Lamp : public Component, public IRings {
 public:
  void Inject(Bell& bell) {
    bell.Leave(this, &Lamp::OnBell);
    bell.Listen(this, &Lamp::OnBell);
    injected = true;
  }
  int Rings() const override { return rings; }
  Routine Blink() {
    while (true) {
      ++blinks;
      co_await NextFrame{};
    }
  }
  void SetBrightness(float brightness) { Brightness = brightness; }

  float Brightness = 1;
  Ref<Lamp> Next;
  std::vector<Ref<Object>> Wires;
  bool injected = false;
  int rings = 0, blinks = 0;

 private:
  void OnBell() { ++rings; }
  void OnCreated() override { Say(injected ? "created with services" : "created"); }
  void OnEnabled() override { Say("enabled"); }
  void OnStarted() override { Say("started"); }
  void OnFrame() override { Say("frame"); }
  void OnDisabled() override { Say("disabled"); }
  void OnDestroyed() override {
    Say("destroyed under " + (Owner().Parent() ? Owner().Parent()->Name() : ""));
  }
  void Say(const std::string& what) { story.push_back(Owner().Name() + " " + what); }

  FIELDS(Lamp, Brightness, Next, Wires)
  OPERATIONS(Lamp, SetBrightness)
};
COMPONENT(Lamp)

struct Scene : testing::Test {
  Scene() { story.clear(); }
  ~Scene() override { World::Clear(true); }
  static void Frame() {
    clock::Advance(0.02);
    World::FrameCallbacks();
    World::Routines().ResumeAfterTicks();
    World::LateFrameCallbacks();
    World::EndFrame();
  }
};

TEST_F(Scene, CallsComponentsInTheOrderOfTheirLife) {
  Object& room = Object::Make("Room");
  room.SetActive(false);
  Object& lamp = Object::Make("Lamp", &room);
  lamp.Add<Lamp>();
  Frame();
  room.SetActive(true);
  Frame();
  lamp.Destroy();
  EXPECT_TRUE(room.Child("Lamp"));
  Frame();
  EXPECT_THAT(story, ElementsAre("Lamp created", "Lamp enabled", "Lamp started", "Lamp frame", "Lamp frame",
                                 "Lamp disabled", "Lamp destroyed under Room"));
  EXPECT_FALSE(room.Child("Lamp"));
}

/// Switches itself off and on again at its start, as a window does that fills itself anew.
struct Restless : Component {
  void OnStarted() override {
    SetEnabled(false);
    SetEnabled(true);
  }
  void OnFrame() override { story.push_back(Owner().Name()); }
  FIELDS(Restless)
};
COMPONENT(Restless)

TEST_F(Scene, WhoeverIsSwitchedOnAgainAtItsStartIsCalledOnceAndNotAfterItsEnd) {
  Object& one = Object::Make("One");
  one.Add<Restless>();
  Frame();
  one.Destroy();
  Frame();
  Frame();
  EXPECT_THAT(story, ElementsAre("One", "One"));
}

TEST_F(Scene, CopiesPointIntoThemselvesAndLeaveServicesBehind) {
  Container container;
  container.Bind<Bell>();
  Object& street = Object::Make("Street");
  Object& first = Object::Make("First", &street);
  Object& second = Object::Make("Second", &street);
  Lamp& lamp = first.Add<Lamp>();
  lamp.Next = second.Add<Lamp>();
  lamp.Wires = {&second, &street};
  lamp.Brightness = 3;
  Inject(container, street);

  Object& copy = Copy(street);
  const Lamp& twin = *copy.At("First")->Find<Lamp>();
  EXPECT_EQ(copy.Name(), "Street(Clone)");
  EXPECT_EQ(&twin.Next->Owner(), copy.At("Second"));
  EXPECT_EQ(twin.Wires[0].Get(), copy.At("Second"));
  EXPECT_EQ(twin.Wires[1].Get(), &copy);
  EXPECT_EQ(twin.Brightness, 3);
  container.Get<Bell>().Fire();
  EXPECT_EQ(twin.rings, 0);

  story.clear();
  Object& made = Instantiate(container, second);
  EXPECT_THAT(story, ElementsAre("Second(Clone) created with services", "Second(Clone) enabled"));
  made.DestroyNow();
  second.Destroy();
  EXPECT_TRUE(lamp.Next);
  Frame();
  EXPECT_FALSE(lamp.Next);
  EXPECT_THAT([&] { lamp.Next->Rings(); }, testing::ThrowsMessage<AbsentError>(testing::HasSubstr("Lamp")));
  container.Get<Bell>().Fire();
  EXPECT_EQ(street.FindBelow<IRings>()->Rings(), 2);
}

TEST_F(Scene, RoutinesEndWithTheirObjectsActivity) {
  Object& object = Object::Make("Lamp");
  Lamp& lamp = object.Add<Lamp>();
  lamp.Run(lamp.Blink());
  EXPECT_EQ(lamp.blinks, 1);
  Frame();
  lamp.SetEnabled(false);
  Frame();
  EXPECT_EQ(lamp.blinks, 3);
  object.SetActive(false);
  object.SetActive(true);
  Frame();
  EXPECT_EQ(lamp.blinks, 3);
  EXPECT_TRUE(object.Call("SetBrightness", 0.5));
  EXPECT_EQ(lamp.Brightness, 0.5f);
  EXPECT_FALSE(object.Call("Explode"));
}

TEST_F(Scene, RoutinesOfAServiceEndWithItWhereverTheyRun) {
  struct Clockwork {
    Routine Tick(int& ticks) {
      while (ticks >= 0) {
        ++ticks;
        co_await NextFrame{};
      }
    }
    Routine TickAnother(Clockwork& other, int& ticks) { co_await other.Tick(ticks); }
  };
  int ticks = 0, others = 0;
  auto* const one = new Clockwork;
  auto* const other = new Clockwork;
  World::Routines().Start(nullptr, one->Tick(ticks));
  World::Routines().Start(nullptr, one->TickAnother(*other, others));
  Frame();
  Discard()(other);
  Frame();
  Discard()(one);
  Frame();
  EXPECT_EQ(ticks, 3);
  EXPECT_EQ(others, 2);
}

class Phoenix : public Component {
 public:
  bool again = false;

 private:
  void OnCreated() override {
    if (again) Owner().DestroyNow();
  }
  void OnDisabled() override { Say("disabled"); }
  void OnDestroyed() override {
    Say("destroyed");
    Owner().DestroyNow();
    Object::Make("Ash", &Owner()).Add<Lamp>();
    Object::Make("Egg");
  }
  void Say(const std::string& what) {
    story.push_back(Owner().Name() + " " + what + (Owner().IsEnding() ? " for good" : ""));
  }
  FIELDS(Phoenix, again)
};
COMPONENT(Phoenix)

TEST_F(Scene, WhatDestroysItselfOrMakesOthersInTheEndLeavesNothing) {
  Object& nest = Object::Make("Nest");
  Object& bird = Object::Make("Bird", &nest);
  Phoenix& phoenix = bird.Add<Phoenix>();
  phoenix.SetEnabled(false);
  phoenix.SetEnabled(true);
  phoenix.again = true;
  Object& copy = Copy(bird);
  EXPECT_FALSE(copy.Find<Phoenix>());
  nest.Destroy();
  Frame();
  EXPECT_THAT(story, ElementsAre("Bird disabled", "Bird(Clone) destroyed for good", "Ash created",
                                 "Ash destroyed under Bird(Clone)", "Bird disabled for good",
                                 "Bird destroyed for good", "Ash created", "Ash destroyed under Bird"));
  World::Clear();
  EXPECT_TRUE(World::Roots().empty());
}

TEST_F(Scene, PlacesReadBackAsTheyWereSet) {
  Object& dove = Object::Make("Dove");
  dove.SetPosition({100, 0, 7});
  dove.SetAngles({0, 90, 0});
  Object& tile = Object::Make("Tile", &dove);
  tile.SetLocalPosition({0, 0, 2});
  EXPECT_FLOAT_EQ(tile.Position().x, 102);
  EXPECT_EQ(tile.Position().y, 0);
  tile.SetLocalAngles({10, -90, 0});
  EXPECT_EQ(tile.LocalAngles(), glm::vec3(10, 270, 0));
  tile.SetRotation(tile.Rotation());
  EXPECT_NEAR(tile.LocalAngles().x, 10, 1e-3);
  EXPECT_NEAR(tile.LocalAngles().y, 270, 1e-3);
  tile.SetParent(nullptr, Object::Keep::World);
  EXPECT_FLOAT_EQ(tile.Position().x, 102);
  tile.LookAt(tile.Position() + glm::vec3(1, 0, 1));
  EXPECT_NEAR(tile.Angles().y, 45, 1e-3);
}

}  // namespace scene_test
