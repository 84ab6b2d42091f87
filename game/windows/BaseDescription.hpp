// A tooltip that points at a part of the interface and explains it.
#pragma once

#include "game/ui/Window.hpp"

namespace game::windows {

class BaseDescription : public ui::AbstractView, public ui::ITooltip {
 public:
  static constexpr double LIFE_TIME = 5;  // seconds

  virtual void Hide();
  /// Lets the tooltip stay for `LIFE_TIME` from now on.
  void AddLifeTime();

 protected:
  /// Shows the tooltip beside `source`, towards the middle of the screen. Its texts have to be set before.
  /// `onHide` runs when the tooltip hides, or when it is shown again.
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
