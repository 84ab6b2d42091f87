#include <gtest/gtest.h>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptRunner.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "tests/TempFolder.hpp"

namespace engine::script {
namespace {

std::string story;
const Command kGive("give ITEM [NUMBER]", [](std::string item, std::optional<int> number) {
  story += item + " x " + std::to_string(number.value_or(1)) + "; ";
});
const Command kThrow("throw", [] { LogException("a callback", std::runtime_error("oops")); });
const Report kStory("story", [] { return story; });

/// Plays a script to its end and returns the error.
std::string Play(const std::string& text) {
  const TempFolder folder;
  const Path file = folder / "test.play";
  files::Write(file, text);
  story.clear();
  Runner runner(file);
  while (!runner.IsOver())
    runner.PlayFrame([] {
      clock::Advance(0.1);
      Input::BeginFrame();
      if (Input::WentDown("W")) story += "W; ";
      if (Input::WentUp("W")) story += "until " + std::to_string(int(clock::Real() * 10 + 0.5)) + "; ";
    });
  const std::string start = file.string() + ":";
  return runner.Error().starts_with(start) ? runner.Error().substr(start.size()) : runner.Error();
}

struct ScriptTest : testing::Test {
  ScriptTest() { clock::Reset(); }
  ~ScriptTest() override { World::Clear(true); }
};

TEST_F(ScriptTest, PlaysLineByLine) {
  EXPECT_EQ(Play("# a comment\n\n  give \"two words\" 3\t# another\r\nhold W+Space 1\ngive axe"), "");
  EXPECT_EQ(story, "two words x 3; W; until 13; axe x 1; ");
}

TEST_F(ScriptTest, LeavesTheGameInTheBackground) {
  struct Ear {
    void Hear(bool away) { story += away ? "away; " : "back at " + std::to_string(int(clock::Real() + 0.5)); }
  } ear;
  Scenes::RunServices().Bind<AppPaused>();
  Scenes::RunServices().Get<AppPaused>().Listen(&ear, &Ear::Hear);
  EXPECT_EQ(Play("away 60"), "");
  EXPECT_EQ(story, "away; back at 60");
  Scenes::Close();
}

TEST_F(ScriptTest, TellsWhatFailedWhere) {
  Object& hud = Object::Make("HUD(Clone)");
  Object::Make("Health", &hud);
  Object::Make("Belt", &hud).SetActive(false);
  const std::pair<const char*, const char*> cases[] = {
      {"expect HUD/Health\nexpect no 0\nexpect HUD/0\nexpect no Belt\nexpect no HUD/1\nexpect no story axe",
       ""},
      {"give axe\nexpect story axe\nexpect HUD/Belt",
       "3: expected \"HUD/Belt\", found HUD(Clone) with Health"},
      {"expect no HUD/0", "1: expected no \"HUD/0\", found it"},
      {"give axe\nexpect story \"axe x 2\"", "2: expected \"axe x 2\", found \"axe x 1; \""},
      {"give axe many", "1: expected a number, found \"many\""},
      {"hold Wood 1", "1: expected the name on a key, such as W, Space or Escape, found \"Wood\""},
      {"\nthrow", "2: expected no exception, found \"a callback: oops\""},
  };
  for (const auto& [text, error] : cases) EXPECT_EQ(Play(text), error) << text;
  EXPECT_THROW(Play("give"), std::runtime_error);
  EXPECT_THROW(Play("wait 1\nfly"), std::runtime_error);
}

}  // namespace
}  // namespace engine::script
