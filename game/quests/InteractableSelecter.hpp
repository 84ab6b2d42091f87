// Shows which element of the interface to press: with a frame of its shape around it, a finger, and a text
// that a line joins to it. For a button that only touch needs, the picture of a clicking mouse shows below
// the middle of the screen instead. While the mouse is captured, a button has its key beside it in place of
// the finger.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Tween.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/KeyLabel.hpp"

namespace game::quests {

class InteractableSelecter : public engine::Component {
 public:
  void Select(IInteractableComponent& target, const std::string& text);
  /// Points at `target` for so many real seconds, also while the game's time stands still.
  void SelectForTime(IInteractableComponent& target, double seconds);
  void Deselect();
  const IInteractableComponent* Target() const { return _target; }
  void SetVisible(bool on) { _isVisible = on; }
  /// True keeps all lists from scrolling up and down, until this is called with false.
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

  engine::Ref<engine::Rect> _frame, _finger;                                     // the finger points up
  engine::Ref<engine::Object> _circleObject, _squareObject, _roundSquareObject;  // in the frame
  engine::Ref<engine::Object> _shadow, _click, _caption;
  engine::Ref<engine::Rect> _line;
  engine::Ref<engine::Rect> _key;
  engine::Ref<ui::KeyLabel> _keyLabel;
  engine::Ref<engine::Label> _text;
  engine::Ref<IInteractableComponent> _target;
  bool _isVisible = true;
  glm::vec2 _side{0};
  double _start = 0;     // when the pointer can be seen
  double _nextLook = 0;  // when to check again what lies beside the target
  engine::RunningTween _end;
  std::vector<engine::Ref<engine::ScrollArea>> _still;
  FIELDS(InteractableSelecter, _frame, _circleObject, _squareObject, _roundSquareObject, _shadow, _finger,
         _click, _caption, _line, _key, _keyLabel, _text)
};

}  // namespace game::quests
