// Chooses how large the world is drawn: smaller where the machine is too slow for the whole window.
#pragma once

#include <vector>

namespace engine {

class DynamicResolution {
 public:
  /// Tells that a frame took so many seconds, in a window that is `rows` pixels high.
  void Take(double seconds, int rows);
  float Part() const { return _part; }  // of the window's width and height
  /// Whether the size goes to and fro: multisampling by a slow card makes the world smaller. That ends the
  /// multisampling, so the world soon has its full size again, and is too slow again.
  bool Swings() const { return _swings > 1; }

 private:
  float _part = 1;
  std::vector<double> _times;
  double _watched = 0;  // seconds
  double _whole = 100;  // seconds at full size
  int _swings = 0;      // how often it shrank soon after growing to full size, in a row
};

}  // namespace engine
