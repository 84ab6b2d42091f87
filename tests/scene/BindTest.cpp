#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Bind.hpp"
#include "engine/scene/Describe.hpp"
#include "tests/scene/Authoring.hpp"

namespace bind_test {

using namespace engine;

struct Tide {};

class Buoy : public Component, public ITickable {
 public:
  void Inject(Tide& given) { tide = &given; }
  void Tick() override { ++ticks; }

  Tide* tide = nullptr;
  int ticks = 0;
  bool createdWithTide = false;

 private:
  void OnCreated() override { createdWithTide = tide; }
};
COMPONENT(Buoy)

class Chain : public Component {
 public:
  void Inject(Buoy& given) { buoy = &given; }
  Buoy* buoy = nullptr;
};
COMPONENT(Chain)

struct Bind : Authoring {
  Bind() { container.Bind<Tide>(); }
  Container container;
};

TEST_F(Bind, FindsComponentsOfTheSceneAlsoInactiveOnes) {
  Object& sea = Object::Make("Sea");
  sea.SetActive(false);
  Buoy& buoy = Object::Make("Buoy", &sea).Add<Buoy>();
  BindFound<Buoy>(container);
  container.Start();
  EXPECT_EQ(&container.Get<Buoy>(), &buoy);
  container.Tick();
  EXPECT_EQ(buoy.ticks, 1);
  sea.DestroyNow();
  container.Tick();
  EXPECT_FALSE(container.Try<Buoy>());
  EXPECT_THROW(container.Get<Buoy>(), BindingError);
}

TEST_F(Bind, MakesComponentsWithTheirServices) {
  Write("resources/Sea/Buoy.json",
        R"({"children": [{"name": "Float", "Buoy": {}}, {"name": "Chain", "Chain": {}}]})");
  Object& sea = Object::Make("Sea");
  BindCopy<Buoy>(container, {"Sea/Buoy"}, &sea).AtStart();
  container.Start();
  const Object& made = *sea.Child("Buoy(Clone)");
  const Buoy& buoy = *made.At("Float")->Find<Buoy>();
  EXPECT_TRUE(buoy.createdWithTide);
  EXPECT_TRUE(buoy.IsRunning());
  EXPECT_EQ(made.At("Chain")->Find<Chain>()->buoy, &buoy);
  EXPECT_EQ(&container.Get<Buoy>(), &buoy);

  Container scene(&container);
  BindNew<Chain>(scene, "Anchor", &sea);
  EXPECT_EQ(scene.Get<Chain>().buoy, &buoy);
  EXPECT_TRUE(sea.Child("Anchor"));

  BindCopy<Chain>(container, {"Sea/Bouy"});
  EXPECT_THROW(container.Get<Chain>(), BindingError);
}

}  // namespace bind_test
