// Whether a wall hides a mark. There may be hundreds of marks, so each checks only a few times a second.
#pragma once

namespace game::hud {

class WallCheck {
 public:
  /// `isThere` checks whether there is a wall. Only every tenth call of `Hides` calls it.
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
