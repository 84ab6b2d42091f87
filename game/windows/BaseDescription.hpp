// A bubble that tells about a part of the interface, and points at it.
#pragma once

#include "game/ui/Window.hpp"

namespace game::windows {

class BaseDescription : public ui::AbstractView, public ui::IBubble {
 public:
  static constexpr double LIFE_TIME = 5;  // seconds

  virtual void Hide();
  /// It stays as long again.
  void AddLifeTime();

 protected:
  /// Beside this part of the interface, towards the middle of the screen. It is filled by then. `onHide` runs
  /// when it goes, or when something else is shown in it.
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
