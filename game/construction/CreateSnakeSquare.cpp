#include "game/construction/CreateSnakeSquare.hpp"

namespace game::construction {

const std::vector<int>& CreateSnakeSquare::FromCenter(int squareSize) {
  const auto [known, isNew] = _cacheFromCentre.try_emplace(squareSize);
  std::vector<int>& cells = known->second;
  if (!isNew || squareSize < 1) return cells;
  int cell = squareSize / 2 * (squareSize + 1), way = 1;
  cells.push_back(cell);
  const auto go = [&](int steps, int step) {
    for (; steps > 0; --steps) cells.push_back(cell += step);
  };
  for (int leg = 0; leg < squareSize; ++leg, way = -way) {
    go(leg, way);
    go(leg, way * squareSize);
  }
  go(squareSize - 1, way);
  return cells;
}

std::vector<int> CreateSnakeSquare::FromLeftUpAngle(int squareSize) {
  if (squareSize < 1) return {};
  const int ways[] = {1, squareSize, -1, -squareSize};
  std::vector<int> steps(squareSize * squareSize);
  int cell = -1, step = 0;
  for (int turn = 0; turn < 2 * squareSize - 1; ++turn)
    for (int left = squareSize - (turn + 1) / 2; left > 0; --left) steps[cell += ways[turn % 4]] = step++;
  return steps;
}

}  // namespace game::construction
