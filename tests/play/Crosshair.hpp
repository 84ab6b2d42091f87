// What the player looks at, and who has the mouse: the view, or the pointer while a window is open.
#pragma once

#include "engine/interface/Controls.hpp"
#include "tests/play/Popup.hpp"

namespace first_scene {

/// Something in the world that a press does something with.
struct IUsable {
  virtual ~IUsable() = default;
  virtual std::string Caption() const = 0;
};
inline constexpr float kReach = 3.2f;  // metres from the eyes

class Crosshair : public engine::Component {
 public:
  void Inject(PopupOpen& popup);

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnPopup(bool open);
  void Show(const IUsable* usable);

  engine::Ref<engine::Image> Dot, Ring;
  engine::Ref<engine::Label> Caption, Help;
  bool _popup = false;
  float _chosen = 0;  // 0 to 1, how much the ring shows

  FIELDS(Crosshair, Dot, Ring, Caption, Help)
};

}  // namespace first_scene
