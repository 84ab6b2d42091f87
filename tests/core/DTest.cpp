#include <gmock/gmock.h>

#include "game/core/D.hpp"

namespace d_test {

using game::core::D;
using testing::ElementsAre;

TEST(D, BuildsLinesOfAnything) {
  const std::optional<int> missing;
  EXPECT_EQ(D::Plain().ToString(), "");
  EXPECT_EQ(D::Plain("x", missing, 3, 2.5, true).ToString(), "x Null 3 2.5 True ");
  EXPECT_EQ(D::Format("{0} of {1}", "one", missing).ToString(), "one of Null");
  EXPECT_EQ(D::Format("{0}", "one", "two").ToString(), "{0} one two ");
  EXPECT_EQ(D::Plain("a").Size(14).Green().Bold().ToString(),
            "<b><color=green><size=14>a </size></color></b>");
  const auto first = D::Plain("first");
  D::Plain("second");
  EXPECT_EQ(first.ToString(), "second ");
}

TEST(D, IsSilentUntilItIsSwitchedOn) {
  std::vector<std::string> lines;
  const int listener = engine::ListenToLog(
      [&](const std::string& message, const std::string&, engine::LogLevel) { lines.push_back(message); });
  D::Log("unheard");
  D::IsOn = true;
  D::Log("uid =", 5);
  D::Format("{0}%", 50).Error();
  engine::LastingValue::ResetAll();
  engine::StopListeningToLog(listener);
  EXPECT_THAT(lines, ElementsAre("uid = 5 ", "50%"));
}

}  // namespace d_test
