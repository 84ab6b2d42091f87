// Ways over the cells on which sharks look for something to bite.
#include <gmock/gmock.h>

#include "game/enemies/GridSearch.hpp"

namespace grid_search_test {

using namespace game::enemies;
using testing::ElementsAre;
using testing::IsEmpty;
using Cell = glm::ivec2;

/// Rows of cells, each a number; x is in the way, and the search begins at s.
struct Sea : Cells {
  explicit Sea(const std::string& rows) {
    Cell at(0);
    for (const char letter : rows) {
      if (letter == ' ') {
        at = {0, at.y + 1};
        continue;
      }
      if (letter == 's') start = at;
      Values.push_back(letter == 'x' ? kBlocked : letter == 's' ? 0 : letter - '0');
      ++at.x;
    }
    Size = {at.x, at.y + 1};
  }

  Cell start{0};
};

TEST(GridSearch, LeadsToTheNearestOfItsKind) {
  const auto find = [](const Sea& sea, int goal) { return Deikstra::FindClosest(sea, sea.start, goal); };
  EXPECT_THAT(find(Sea("s021"), 2), ElementsAre(Cell(0, 0), Cell(1, 0), Cell(2, 0)));
  EXPECT_THAT(find(Sea("s021"), 1), IsEmpty()) << "nobody swims through another goal";
  EXPECT_THAT(find(Sea("000 0s5 050"), 5), ElementsAre(Cell(1, 1), Cell(2, 1))) << "to the right first";
  EXPECT_EQ(find(Sea("s0x1 00x0 0000"), 1).size(), 8);
  EXPECT_THAT(find(Sea("s0x1 00x0 00x0"), 1), IsEmpty());
  EXPECT_THAT(Deikstra::FindClosest(Sea("30"), Cell(0, 0), 3), ElementsAre(Cell(0, 0)));
  EXPECT_THAT(Deikstra::FindClosest(Sea("30"), Cell(9, 0), 3), IsEmpty());
}

TEST(GridSearch, LeadsFromPointToPoint) {
  const Sea sea("s0x0 20x0 0000");
  EXPECT_THAT(AStar::FindPath(sea, sea.start, {3, 0}),
              ElementsAre(Cell(0, 0), Cell(1, 0), Cell(1, 1), Cell(1, 2), Cell(2, 2), Cell(3, 2), Cell(3, 1),
                          Cell(3, 0)));
  EXPECT_THAT(AStar::FindPath(sea, sea.start, {2, 0}), IsEmpty()) << "it is in the way";
  EXPECT_THAT(AStar::FindPath(sea, {2, 0}, {2, 0}), ElementsAre(Cell(2, 0)));
  EXPECT_THAT(AStar::FindPath(sea, {2, 0}, {1, 0}), ElementsAre(Cell(2, 0), Cell(1, 0)));
}

}  // namespace grid_search_test
