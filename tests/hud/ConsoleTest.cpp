// The lines that tell what the player has got, on the play screen.
#include <gmock/gmock.h>

#include "game/hud/ConsoleManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

struct Gains : GameFixture {
  Gains() {
    Enter("Game");
    Play(0.5);
  }

  static void Got(const std::string& item, int count) {
    Get<core::AddItemMessage>().Fire(core::ThingType{item}, count);
  }
  /// The lines that can be read, from the top.
  static std::vector<std::string> Lines() {
    std::vector<std::pair<float, std::string>> lines;
    for (auto* const line : View().FindAllBelow<hud::UIConsoleElementComponent>())
      lines.emplace_back(-line->Owner().LocalPosition().y,
                         line->Owner().FindBelow<engine::Label>()->GetText());
    std::sort(lines.begin(), lines.end());
    std::vector<std::string> texts;
    for (const auto& line : lines) texts.push_back(line.second);
    return texts;
  }
  static engine::Object& View() { return Get<hud::UIConsoleView>().Owner(); }
};

TEST_F(Gains, StandBelowEachOtherAndLeaveInTurn) {
  Got("Log", 2);
  Got("Plank", 1);
  Got("Log", 3);
  Got("NoSuchThing", 1);
  Got("Trash", -1);
  Play(0.1);
  EXPECT_THAT(Lines(), IsEmpty());
  Play(1.4);
  const std::string log = "<color=white>5 x Log</color>", plank = "<color=white>1 x Plank</color>";
  EXPECT_THAT(Lines(), ElementsAre(log, plank, testing::StartsWith("<color=red>-1 x ")));
  Play(0.45);
  ASSERT_EQ(Lines().size(), 2);
  EXPECT_EQ(Lines()[0], plank);
  Play(1);
  EXPECT_THAT(Lines(), IsEmpty());
}

TEST_F(Gains, WaitForRoomAndForThePlayScreen) {
  const std::vector<std::string> items{"Log", "Plank", "Hook", "Rope", "Trash", "Axe"};
  View().SetActive(false);
  for (const std::string& item : items) Got(item, 1);
  Play(1);
  View().SetActive(true);
  Play(1.2);
  EXPECT_EQ(Lines().size(), 4);
  std::set<std::string> seen;
  for (int moment = 0; moment < 30; ++moment) {
    for (const std::string& line : Lines()) seen.insert(line);
    Play(0.1);
  }
  EXPECT_EQ(seen.size(), items.size());
  EXPECT_THAT(Lines(), IsEmpty());
}

}  // namespace
