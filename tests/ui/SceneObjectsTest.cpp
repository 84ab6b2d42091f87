#include <gmock/gmock.h>

#include "engine/base/Log.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Line.hpp"
#include "game/ui/SceneObjects.hpp"
#include "game/ui/Screen.hpp"
#include "game/ui/Sprites.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace scene_objects_test {

using namespace game::ui;
using engine::World;

using SceneObjects = TouchedScreen;

TEST(Screen, IsKnownByItsShape) {
  const std::pair<glm::ivec2, AspectRatio> cases[] = {
      {{1000, 1000}, AspectRatio::R5x4},   {{1024, 768}, AspectRatio::R4x3},
      {{768, 1024}, AspectRatio::R4x3},    {{1280, 800}, AspectRatio::R16x10},
      {{1600, 1000}, AspectRatio::R16x10}, {{1920, 1080}, AspectRatio::R18x9},
      {{2960, 1440}, AspectRatio::R18x9},  {{2600, 1000}, AspectRatio::R16x9}};
  for (const auto& [size, aspect] : cases)
    EXPECT_EQ(AspectRatioUtils::Aspect(size), aspect) << size.x << " x " << size.y;
}

TEST_F(SceneObjects, AreSeenInARectangleOfTheWorld) {
  auto& camera = engine::Object::Make("Camera").Add<engine::Camera>();
  camera.Height = 2;
  camera.Owner().SetPosition({5, 4, 0});
  const game::core::Area screen = ScreenUtils::Screen(camera);
  EXPECT_EQ(glm::vec4(screen.x, screen.y, screen.width, screen.height), glm::vec4(3.5f, 3, 3, 2));
}

class Counter : public engine::Component {
 public:
  int restarts = 0;

 private:
  void Restart() { ++restarts; }
  OPERATIONS(Counter, Restart)
};
COMPONENT(Counter)

TEST_F(SceneObjects, RestartTogetherOnceNobodyBlocksIt) {
  const auto& one = Show<Counter>(R"({"Restartable": {}, "Counter": {}})");
  const auto& other = Show<Counter>(R"({"Restartable": {}, "Counter": {}})");
  Restartable::Block();
  Restartable::Invoke();
  Frame();
  EXPECT_EQ(one.restarts, 0);
  Restartable::Unblock();
  Frame();
  Frame();
  EXPECT_EQ(one.restarts + other.restarts, 2);
}

TEST_F(SceneObjects, ALineJoinsTwoPoints) {
  auto& line = Show<Line>(R"({"Image": {}, "Rect": {"Size": [5, 4]}, "ui::Line": {"_line": "."}})");
  line.Draw(100, 100, 130, 140);
  const engine::Rect& rect = *line.Owner().Find<engine::Rect>();
  EXPECT_NEAR(rect.Width(), 50, 0.01);
  EXPECT_NEAR(rect.ToLocal({130, 140}).x, -25, 0.01);
  EXPECT_NEAR(rect.ToLocal({100, 100}).x, 25, 0.01);
}

TEST_F(SceneObjects, OneOfThemOutlivesItsScene) {
  for (const char* name : {"First", "Second"}) {
    engine::Copy(engine::TemplateFromText(R"({"name": ")" + std::string(name) + R"(", "Persistent": {}})"));
    World::Clear();
  }
  EXPECT_EQ(World::FindAll<Persistent>().size(), 1u);
  EXPECT_TRUE(World::FindByName("First(Clone)"));
}

TEST_F(SceneObjects, SpritesThatAreMissingShowAMark) {
  std::vector<std::string> log;
  const int listening = engine::ListenToLog([&](const auto& message, auto&&...) { log.push_back(message); });
  auto& image = Show<engine::Image>(R"({"Image": {}})");
  UISupport::SetSprite(&image, "");
  EXPECT_FALSE(image.IsEnabled());
  UISupport::SetSprite(&image, "no such fish");
  UISupport::SetSprite(&image, "no such fish");
  engine::StopListeningToLog(listening);
  EXPECT_TRUE(image.IsEnabled());
  EXPECT_EQ(image.Sprite, engine::MissingSprite());
  EXPECT_THAT(log, testing::ElementsAre("[UIAtlases] Can't find sprite: no such fish"));
}

}  // namespace scene_objects_test
