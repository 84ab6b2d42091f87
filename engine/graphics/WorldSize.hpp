// How large the world is drawn, on a machine that may be too slow for all of it.
#pragma once

#include <vector>

namespace engine {

class WorldSize {
 public:
  /// A frame took so many seconds, on a window that is `rows` pixels high.
  void Take(double seconds, int rows);
  float Part() const { return _part; }  // of the window's width and height
  /// Whether the size goes to and fro: smoothing by a slow card makes the world smaller, which ends the
  /// smoothing, and soon it is whole again and too slow.
  bool Swings() const { return _swings > 1; }

 private:
  float _part = 1;
  std::vector<double> _times;
  double _watched = 0;  // seconds
  double _whole = 100;  // seconds since it was smaller
  int _swings = 0;      // in a row
};

}  // namespace engine
