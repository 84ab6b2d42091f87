// Whether a wall hides a sign. There may be hundreds of signs, so each checks only a few times a second.
#pragma once

namespace game::hud {

class Wall {
 public:
  /// `isThere` checks whether there is a wall. It is called only in every tenth frame.
  template <class Look>
  bool Hides(const Look& isThere) {
    constexpr int kFrames = 10;
    if (_frame++ % kFrames == 0) _hides = isThere();
    return _hides;
  }

 private:
  int _frame = 0;
  bool _hides = false;
};

}  // namespace game::hud
