/*
 * Checks two spiral walks over a square of cells numbered row by row, including the empty square.
 */
#include <gmock/gmock.h>

#include "game/construction/CreateSnakeSquare.hpp"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(SnakeSquare, PassesEachCellOnce) {
  game::construction::CreateSnakeSquare square;
  EXPECT_THAT(square.FromCenter(0), IsEmpty());
  EXPECT_THAT(square.FromCenter(1), ElementsAre(0));
  EXPECT_THAT(square.FromCenter(2), ElementsAre(3, 2, 0, 1));
  EXPECT_THAT(square.FromCenter(3), ElementsAre(4, 3, 0, 1, 2, 5, 8, 7, 6));
  EXPECT_THAT(square.FromCenter(4), ElementsAre(10, 9, 5, 6, 7, 11, 15, 14, 13, 12, 8, 4, 0, 1, 2, 3));
  // The same size gives the same list object again, not a new copy.
  EXPECT_EQ(&square.FromCenter(3), &square.FromCenter(3));

  EXPECT_THAT(square.FromLeftUpAngle(0), IsEmpty());
  // This list is read by cell and holds step numbers: in rows it is 0 1 2, 7 8 3, 6 5 4, a spiral
  // inwards from the corner. FromCenter lists the cells themselves in the order of the walk.
  EXPECT_THAT(square.FromLeftUpAngle(3), ElementsAre(0, 1, 2, 7, 8, 3, 6, 5, 4));
  EXPECT_THAT(square.FromLeftUpAngle(4), ElementsAre(0, 1, 2, 3, 11, 12, 13, 4, 10, 15, 14, 5, 9, 8, 7, 6));
}
