// A bubble that tells about a part of the interface, and points at it.
#pragma once

#include "game/ui/Window.hpp"

namespace game::windows {

class BaseDescription : public ui::AbstractView, public ui::IBubble {
 public:
  static constexpr double LIFE_TIME = 5;  // seconds

  virtual void Hide();
  /// Lets the bubble stay for its whole time again.
  void AddLifeTime();

 protected:
  /// Shows the bubble, whose texts are set by then, beside this part of the interface, towards the middle of
  /// the screen. `onHide` runs when the bubble hides, or when something else is shown in it.
  void ShowAt(const engine::Rect& source, ui::Action onHide = nullptr);

 private:
  void OnFrame() override;
  void Place(const engine::Rect& source);

  engine::Ref<engine::Rect> _box, _arrow;  // the arrow points down when it isn't turned
  FIELDS(BaseDescription, _box, _arrow)

  ui::Action _onHide;
  double _activeTime = 0;
};

}  // namespace game::windows
