// Orders in which the cells of a square can be looked through. The cells are numbered row by row. Nothing in
// the game uses this class at present.
#pragma once

#include <map>
#include <vector>

namespace game::construction {

class CreateSnakeSquare {
 public:
  /// The cells from the middle outwards, in a spiral.
  const std::vector<int>& FromCenter(int squareSize);
  /// For each cell, how many steps it lies along a spiral that begins in the upper left and ends in the
  /// middle.
  static std::vector<int> FromLeftUpAngle(int squareSize);

 private:
  std::map<int, std::vector<int>> _cacheFromCentre;
};

}  // namespace game::construction
