// What stands on the screen over places of the map: a picture for each island, the way back to dove and boat,
// and the buttons of the place where the player is or wants to go.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Window.hpp"

namespace game::map {

/// A part of the screen, in pixels.
struct Area {
  glm::vec2 from, to;
};
Area AreaOf(const engine::Object& object);  // on the screen

/// Follows a place. One with an arrow stays at the edge of the screen when its place is out of sight, and
/// points there.
class UIPin : public engine::Component {
 public:
  void Show(const glm::vec3& place);
  void Show(engine::Object& on);  // goes where this goes, a little above it
  /// At an island, on any side of it.
  void ShowAt(const glm::vec3& middle, const glm::vec3& below);
  void Hide() { Owner().SetActive(false); }

  void SetIcon(const std::string& icon) const;
  /// Asked for it again and again.
  void SetText(std::function<std::string()> text) { _live = std::move(text); }
  void RefreshText() const {
    if (_live) SetText(_live());
  }
  void SetText(const std::string& text) const { _text->SetText(text); }
  ui::UISimpleButton& Button() const { return *_uiSimpleButton; }
  bool IsInSight() const { return !_arrow || !_arrow->IsActiveItself(); }
  glm::vec3 Place() const { return _on ? _on->Position() + kAbove : _place; }
  /// In pixels, for this frame.
  void Move(const engine::Camera& camera);
  /// Fades where the bar at the top would lie on it.
  void MakeWayForBar(const engine::Camera& camera) const;
  /// Stays beside a pin that it would hide.
  void MakeRoomFor(const UIPin& other) const;
  /// To the side of its island where it hides least of what is taken. It touches the shore, or the sign above;
  /// where there is no room for that, a line leads there. It is gone while the island lies beyond `end`.
  void FindRoom(const engine::Camera& camera, std::vector<Area> taken, const glm::vec2& end) const;
  Area Shown() const;
  Area Covered() const;  // with the place below it
  Area Written() const;
  void PutTextBack() const;
  /// Says something only where there is room for it: not at the edge, nor below the bar, nor over others.
  void ShowText(const engine::Camera& camera, std::vector<Area>& taken) const;

 private:
  static constexpr glm::vec3 kAbove{0, 0, 6.5f};

  void Rotate(const glm::vec2& direction) const;
  void LeadTo(const glm::vec2& place) const;

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::Object> _arrow;
  engine::Ref<engine::Rect> _lead;  // of those that look for room
  engine::Ref<ui::UISimpleButton> _uiSimpleButton;
  FIELDS(UIPin, _icon, _text, _arrow, _lead, _uiSimpleButton)

  std::function<std::string()> _live;
  engine::Ref<engine::Object> _on;
  glm::vec3 _place{0}, _middle{0};
};

class PinPanel : public ui::AbstractView {
 public:
  void Initial(engine::Camera* camera) { _camera = camera; }
  /// Of something that lies over the map below the bar, while it is there.
  void KeepClearOf(engine::Object& object) { _inFront = object; }
  /// A picture over a place; once.
  UIPin& AddMarker(const core::MapPoint& point, const glm::vec3& place, const std::string& icon);
  UIPin* Marker(const core::MapPoint& point) const;  // or none
  /// Those who lie there now; each time anew.
  void AddStranger(const glm::vec3& place, const std::string& icon, const std::string& name);
  void RemoveStrangers();

  UIPin& Home() const { return *_home; }
  UIPin& Player() const { return *_player; }
  UIPin& Enter() const { return *_enter; }
  UIPin& SelectedIsland() const { return *_selectedIsland; }
  UIPin& StoryIsland() const { return *_storyIsland; }
  UIPin& SpeedUp() const { return *_speedUp; }

  void Listen(UIPin& pin, const ui::Action& onClick) { Hear(engine::Ref(pin.Button()), onClick); }

 private:
  void OnLateFrame() override;
  std::vector<UIPin*> Signs() const;
  UIPin& Add(const UIPin& kind, const glm::vec3& place, const std::string& icon);

  engine::Ref<UIPin> _marker, _stranger;  // one of its kind
  engine::Ref<UIPin> _home, _player, _enter, _selectedIsland, _storyIsland, _speedUp;
  FIELDS(PinPanel, _marker, _stranger, _home, _player, _enter, _selectedIsland, _storyIsland, _speedUp)

  engine::Ref<engine::Camera> _camera;
  engine::Ref<engine::Object> _inFront;
  std::vector<std::pair<core::MapPoint, engine::Ref<UIPin>>> _markers;
  std::vector<engine::Ref<UIPin>> _strangers;
  int _frame = 0;
};

}  // namespace game::map
