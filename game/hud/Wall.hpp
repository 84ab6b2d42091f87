// Whether a wall hides a sign. There may be hundreds of them, so each looks only a few times a second.
#pragma once

namespace game::hud {

class Wall {
 public:
  /// `isThere` looks.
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
