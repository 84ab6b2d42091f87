// What stands on the screen over places of the map: a picture for each island, the way back to dove and boat,
// and the buttons of the place where the player is or wants to go.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Window.hpp"

namespace game::map {

/// Follows a place. One with an arrow stays at the edge of the screen when its place is out of sight, and
/// points there.
class UIPin : public engine::Component {
 public:
  void Show(const glm::vec3& place);
  void Show(engine::Object& on);  // goes where this goes
  void Hide() { Owner().SetActive(false); }

  void SetIcon(const std::string& icon) const;
  void SetText(const std::string& text) const { _text->SetText(text); }
  ui::UISimpleButton& Button() const { return *_uiSimpleButton; }
  bool IsInSight() const { return !_arrow || !_arrow->IsActiveItself(); }
  glm::vec3 Place() const { return _on ? _on->Position() : _place; }
  /// In pixels, for this frame.
  void Move(const engine::Camera& camera);

 private:
  void Rotate(const glm::vec2& direction) const;

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::Object> _arrow;
  engine::Ref<ui::UISimpleButton> _uiSimpleButton;
  FIELDS(UIPin, _icon, _text, _arrow, _uiSimpleButton)

  engine::Ref<engine::Object> _on;
  glm::vec3 _place{0};
};

class PinPanel : public ui::AbstractView {
 public:
  void Initial(engine::Camera* camera) { _camera = camera; }
  /// A picture over an island, once, and below it what there is to tell at the time.
  void AddMarker(const glm::vec3& place, const std::string& icon, const std::function<std::string()>& text);
  bool HasMarkers() const { return !_markers.empty(); }

  UIPin& Home() const { return *_home; }
  UIPin& Player() const { return *_player; }
  UIPin& Enter() const { return *_enter; }
  UIPin& SelectedIsland() const { return *_selectedIsland; }
  UIPin& SpeedUp() const { return *_speedUp; }

  void Listen(UIPin& pin, const ui::Action& onClick) { Hear(engine::Ref(pin.Button()), onClick); }

 private:
  void OnLateFrame() override;

  engine::Ref<UIPin> _marker;  // one of its kind
  engine::Ref<UIPin> _home, _player, _enter, _selectedIsland, _speedUp;
  FIELDS(PinPanel, _marker, _home, _player, _enter, _selectedIsland, _speedUp)

  engine::Ref<engine::Camera> _camera;
  std::vector<std::pair<engine::Ref<UIPin>, std::function<std::string()>>> _markers;
};

}  // namespace game::map
