// The button of a quest on the play screen, and an animation for the start of a quest.
#pragma once

#include "game/core/SharedValues.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {

/// Describes a thing when its button is pressed. `SetName` tells which thing.
struct INamedDescription {
  virtual ~INamedDescription() = default;
  virtual void SetName(const std::string& name) = 0;
};

/// The button of one quest. When it is shown again, its animation continues where it stopped.
class UIQuestButton : public UISimpleButton {
 public:
  std::string Uid;  // of the quest

  void Show(const std::string& uid, const std::string& icon);
  void Active();
  void Hide() { Deactivate(); }
  void Deactivate();
  void SetClosed(bool b);
  void Highlight();
  void Shade();
  void SetMarked(bool b);  // a press takes the mark away
  void SaveState();        // of the animation

  void OnPointerDown(engine::PointerEvent& event) override;

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;

  engine::Ref<INamedDescription> _description;
  engine::Ref<engine::Image> _iconSprite;
  engine::Ref<engine::Animator> _animator;  // by default this object's animator
  bool _highlight = false;
  std::string _state;  // of the animation in the last frame, and how far it was
  float _normTime = 0;
  bool _visible = false, _close = false, _marked = false;
  FIELDS(UIQuestButton, _description, _iconSprite, _animator)
};

/// Plays the animation "Show" when a quest of `Uids` starts, and until another quest starts also each time
/// that the object becomes visible. No template uses this at present.
class AnimatorShow : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager);

 private:
  void OnEnabled() override;
  void OnQuest(const std::string& uid);

  std::vector<std::string> Uids;
  std::shared_ptr<core::IObserverLite<std::string>> _state;
  bool _show = false;
  FIELDS(AnimatorShow, Uids)
};

}  // namespace game::ui
