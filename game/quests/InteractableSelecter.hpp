// Points at an element of the interface, for who has to be shown where to press: a frame of its shape around
// it, a finger, and a word that a line joins to it. Where a click of the mouse does it, a mouse clicks below
// the middle of the screen; a button that the mouse can't reach while it looks around has its key beside it.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Tween.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/KeyLabel.hpp"

namespace game::quests {

class InteractableSelecter : public engine::Component {
 public:
  void Select(IInteractableComponent& target, const std::string& text);
  /// So many seconds, also while the game's time stands still.
  void SelectForTime(IInteractableComponent& target, double seconds);
  void Deselect();
  const IInteractableComponent* Target() const { return _target; }
  void SetVisible(bool on) { _isVisible = on; }
  /// Lists don't scroll up and down while one is pointed at something in them.
  void SetScrollRectsStill(bool still);

 private:
  void OnLateFrame() override;
  void Settle();
  void ShowClick(bool isByMouse);
  void ShowKey(const std::string& key);
  void Surround(const engine::Rect& rect);
  void PlaceKey(const glm::vec2& size);
  void ChooseSide(const glm::vec2& size);
  void ShowFingerAt(const glm::vec2& size, const glm::vec2& side);
  void DrawLine(const glm::vec2& from, const glm::vec2& to);

  engine::Ref<engine::Rect> _frame, _finger;  // the finger points up
  engine::Ref<engine::Object> _circleObject, _squareObject, _roundSquareObject;  // in the frame
  engine::Ref<engine::Object> _shadow, _click, _caption;
  engine::Ref<engine::Rect> _line;
  engine::Ref<engine::Rect> _key;
  engine::Ref<ui::KeyLabel> _keyLabel;
  engine::Ref<engine::Label> _text;
  engine::Ref<IInteractableComponent> _target;
  bool _isVisible = true;
  glm::vec2 _side{0};
  double _start = 0;     // when it can be seen
  double _nextLook = 0;  // when others may have come beside the target
  engine::RunningTween _end;
  std::vector<engine::Ref<engine::ScrollArea>> _still;
  FIELDS(InteractableSelecter, _frame, _circleObject, _squareObject, _roundSquareObject, _shadow, _finger,
         _click, _caption, _line, _key, _keyLabel, _text)
};

}  // namespace game::quests
