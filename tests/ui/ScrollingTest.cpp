#include <gmock/gmock.h>

#include "game/ui/ScrollToObject2.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace scrolling_test {

using namespace game::ui;
using testing::ElementsAre;

using Scrolling = TouchedScreen;

TEST_F(Scrolling, AListTellsOfQuickSwipes) {
  auto& list = Show<MyScrollRect>(
      R"({"Rect": {"Size": [400, 300]}, "Image": {}, "MyScrollRect": {"Content": "Content"},
    "children": [{"name": "Content", "Rect": {"Size": [400, 900]}}]})");
  std::vector<std::string> heard;
  list.ListenEndDrag([&] { heard.push_back("end"); });
  list.ListenDragUp([&] { heard.push_back("up"); });
  list.ListenDragDown([&] { heard.push_back("down"); });
  const auto swipe = [&](const glm::vec2& last) {
    Press({540, 360});
    Move({540, 400});
    Release(glm::vec2(540, 400) + last);
  };
  swipe({3, 10});
  swipe({0, 4});
  swipe({0, -10});
  swipe({20, 10});
  EXPECT_THAT(heard, ElementsAre("end", "up", "end", "end", "down", "end"));
}

TEST_F(Scrolling, AListLeavesRoomForItsBarWhileThereIsSomethingToScroll) {
  for (const auto& [height, width] : {std::pair(200, 400.f), std::pair(900, 380.f)}) {
    auto& area = Show<engine::ScrollArea>(
        R"({"use": "Controls/ScrollColumn", "Rect": {"Size": [400, 400]}, "children": [
      {"name": "Content", "children": [{"name": "Row", "Rect": {"Size": [50, )" +
        std::to_string(height) + "]}}]}]}");
    Play(0.1);
    EXPECT_EQ(area.GetContent().Width(), width) << height;
    EXPECT_EQ(area.GetContent().Owner().Child("Row")->Find<engine::Rect>()->Width(), width);
  }
}

/// A grid of so many cells of 100 x 100, four in each row. Its view of 400 x 400 shows four rows.
std::string Grid(int cells) {
  std::string children;
  for (int cell = 0; cell < cells; ++cell) children += R"({"name": "Cell", "Image": {}},)";
  if (!children.empty()) children.pop_back();
  return R"({"use": "Widgets/ScrollGrid", "Rect": {"Size": [400, 400]}, "ScrollToObject": {"_speed": 4}, "children": [
    {"name": "Content", "Layout": {"Cell": [100, 100], "Spacing": [0, 0], "Padding": [0, 0, 0, 0], "Columns": 4},
     "children": [)" +
         children + "]}]}";
}

TEST_F(Scrolling, AListScrollsToAnElement) {
  auto& list = Show<ScrollToObject>(Grid(40));
  const engine::ScrollArea& area = *list.Owner().Find<engine::ScrollArea>();
  for (const auto& [element, position] :
       {std::pair(1, 1.f), std::pair(20, 0.5f), std::pair(32, 0.08f), std::pair(40, 0.f)}) {
    list.MoveToObject(element);
    Play(0.5);
    EXPECT_NEAR(area.GetPosition().y, position, 0.001f) << element;
  }
  list.Lock(true);
  Frame();
  EXPECT_EQ(area.GetPosition().y, 1);

  auto& empty = Show<ScrollToObject>(Grid(0));
  empty.MoveToObject(1);
  Play(0.1);
  EXPECT_FALSE(std::isnan(empty.Owner().Find<engine::ScrollArea>()->GetPosition().y));
}

TEST_F(Scrolling, AListComesToRestWithAnEntryInItsMiddle) {
  for (const bool upright : {false, true}) {
    SCOPED_TRACE(upright);
    std::string entries;
    for (int entry = 0; entry < 7; ++entry)
      entries += std::string(entry ? "," : "") + R"({"name": "Entry", "Rect": {"Size": [100, 100]}})";
    auto& list = Show<ScrollToObject2>(
        R"({"Rect": {"Size": [300, 300]}, "Image": {}, "ScrollToObject2": {}, "MyScrollRect": {"Content": "Content",)" +
        std::string(upright ? R"("Upright": true, "Sideways": false},)"
                            : R"("Upright": false, "Sideways": true},)") +
        R"("children": [{"name": "Content", "Rect": {"Size": [)" + (upright ? "300, 700" : "700, 300") +
        R"(]}, "Layout": {"Kind": ")" + (upright ? "Column" : "Row") + R"("}, "children": [)" + entries +
        "]}]}");
    std::vector<int> selected;
    list.Listen([&](int entry) { selected.push_back(entry); });
    list.ScrollTo(4);
    Play(0.5);
    Press({540, 360});
    Move(upright ? glm::vec2(540, 290) : glm::vec2(610, 360));  // towards the entry before
    Release(upright ? glm::vec2(540, 290) : glm::vec2(610, 360));
    Play(0.5);
    EXPECT_THAT(selected, ElementsAre(4, 3));
    list.Owner().Destroy();
    Frame();
  }
}

}  // namespace scrolling_test
