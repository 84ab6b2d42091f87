#include <gmock/gmock.h>

#include <thread>

#include "game/store/CrashHandler.hpp"
#include "tests/startup/GameFixture.hpp"

namespace crash_handler_test {

using namespace game;

struct Crashes : GameFixture {};

TEST_F(Crashes, AreWrittenDownOnceEach) {
  Enter("Map");
  Play(0.1);
  const std::runtime_error error("no hook");
  engine::LogException("a throw", error);
  engine::LogException("a throw", error);
  engine::LogError("only wrong");
  std::thread([&] { engine::LogException("another thread", error); }).join();
  Play(0.1);
  const auto text = engine::files::Read(engine::files::Saved() / store::CrashHandler::kFile).value_or("");
  EXPECT_THAT(text, testing::ContainsRegex("Exception:a throw: no hook\na throw\n\n.*\nException:another"));
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("only wrong")));
  EXPECT_EQ(text.find("a throw: no hook"), text.rfind("a throw: no hook"));
}

}  // namespace crash_handler_test
