// Pins that stand on the screen over places of the map: an icon for each place, the ways back to dove and
// boat, and the buttons of the place where the player is or wants to go.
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

/// A pin follows a place. A pin with an arrow stays on the screen when its place doesn't, and points there.
class UIPin : public engine::Component {
 public:
  void Show(const glm::vec3& place);
  void Show(engine::Object& on);  // follows the object, a little above it
  /// Shows the pin at an island. `below` is a point below the island. `FindRoom` chooses the side.
  void ShowAt(const glm::vec3& middle, const glm::vec3& below);
  void Hide() { Owner().SetActive(false); }

  void SetIcon(const std::string& icon) const;
  /// `RefreshText` calls this function for the present text.
  void SetText(std::function<std::string()> text) { _live = std::move(text); }
  void RefreshText() const {
    if (_live) SetText(_live());
  }
  void SetText(const std::string& text) const { _text->SetText(text); }
  ui::UISimpleButton& Button() const { return *_uiSimpleButton; }
  bool IsInSight() const { return !_arrow || !_arrow->IsActiveItself(); }
  glm::vec3 Place() const { return _on ? _on->Position() + kAbove : _place; }
  /// Moves the pin on the screen to where its place is seen in this frame.
  void Move(const engine::Camera& camera);
  /// Fades out near the bar at the top of the screen.
  void MakeWayForBar(const engine::Camera& camera) const;
  /// Moves this pin aside if it would cover the other pin.
  void MakeRoomFor(const UIPin& other) const;
  /// Moves the pin to the side of its island where it hides least of `taken`. It touches the shore, or the
  /// sign above the island. Without room for that, a line leads from the pin to the island. The pin leaves
  /// the screen while the island's middle lies outside of (0, 0) to `end`.
  void FindRoom(const engine::Camera& camera, std::vector<Area> taken, const glm::vec2& end) const;
  Area Shown() const;
  Area Covered() const;  // the pin, and as much room below for its place
  Area Written() const;  // the room of the text, also while it is hidden
  void PutTextBack() const;
  /// Shows the text only where there is room for it: not at the edge, nor near the bar, nor over `taken`.
  void ShowText(const engine::Camera& camera, std::vector<Area>& taken) const;

 private:
  static constexpr glm::vec3 kAbove{0, 0, 6.5f};

  void Rotate(const glm::vec2& direction) const;
  void LeadTo(const glm::vec2& place) const;

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::Object> _arrow;
  engine::Ref<engine::Rect> _lead;  // line to the island, for pins that use `FindRoom`
  engine::Ref<ui::UISimpleButton> _uiSimpleButton;
  FIELDS(UIPin, _icon, _text, _arrow, _lead, _uiSimpleButton)

  std::function<std::string()> _live;
  engine::Ref<engine::Object> _on;
  glm::vec3 _place{0}, _middle{0};
};

class PinPanel : public ui::AbstractView {
 public:
  void Initial(engine::Camera* camera) { _camera = camera; }
  /// Keeps pins clear of an object over the map, such as a button, while the object is active.
  void KeepClearOf(engine::Object& object) { _inFront = object; }
  /// Adds an icon over a place of the map. Call it once for each place.
  UIPin& AddMarker(const core::MapPoint& point, const glm::vec3& place, const std::string& icon);
  UIPin* Marker(const core::MapPoint& point) const;  // null without an icon
  /// Adds an icon over a strangers' dove.
  void AddStranger(const glm::vec3& place, const std::string& icon, const std::string& name);
  void RemoveStrangers();

  UIPin& Home() const { return *_home; }
  UIPin& Player() const { return *_player; }
  UIPin& Enter() const { return *_enter; }
  UIPin& SelectedIsland() const { return *_selectedIsland; }
  UIPin& StoryIsland() const { return *_storyIsland; }
  UIPin& SpeedUp() const { return *_speedUp; }

  void Listen(UIPin& pin, const ui::Action& onClick) { ListenTo(engine::Ref(pin.Button()), onClick); }

 private:
  void OnLateFrame() override;
  std::vector<UIPin*> Signs() const;
  UIPin& Add(const UIPin& kind, const glm::vec3& place, const std::string& icon);

  engine::Ref<UIPin> _marker, _stranger;  // originals, which are copied for each icon
  engine::Ref<UIPin> _home, _player, _enter, _selectedIsland, _storyIsland, _speedUp;
  FIELDS(PinPanel, _marker, _stranger, _home, _player, _enter, _selectedIsland, _storyIsland, _speedUp)

  engine::Ref<engine::Camera> _camera;
  engine::Ref<engine::Object> _inFront;
  std::vector<std::pair<core::MapPoint, engine::Ref<UIPin>>> _markers;
  std::vector<engine::Ref<UIPin>> _strangers;
  int _frame = 0;
};

}  // namespace game::map
