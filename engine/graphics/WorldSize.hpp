// How large the world is drawn, on a machine that may be too slow for all of it.
#pragma once

#include <vector>

namespace engine {

class WorldSize {
 public:
  /// A picture took so many seconds, on a window that is so many pixels high.
  void Take(double seconds, int rows);
  float Part() const { return _part; }  // of the window's width and height

 private:
  float _part = 1;
  std::vector<double> _times;
  double _watched = 0;  // seconds
};

}  // namespace engine
