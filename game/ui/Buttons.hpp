// The button of the whole game, and its kinds. `Listen` tells a button what a press does; the template
// `"use": "Controls/Button", "UISimpleButton": {}` gives it a look.
#pragma once

#include <string>
#include <vector>

#include "engine/audio/Audio.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Tween.hpp"
#include "game/ui/Action.hpp"

namespace engine {
class Animator;
}
namespace game::core {
class AudioPlayer;
}

namespace game::ui {

/// A marker that follows a thing of the world across the screen. A button on the same object keeps its size
/// when pressed, and clicks only when the finger is let go on the marker.
struct IMarkerPanel {
  virtual ~IMarkerPanel() = default;
};

class UISimpleButton : public engine::Component {
 public:
  /// Called when a finger presses the button, and with null when the finger lets go.
  using Press = std::function<void(bool pressed, engine::PointerEvent* finger)>;
  using PressExtended = std::function<void(int index, bool pressed, engine::PointerEvent* finger)>;

  /// True while a finger holds a button, but not for markers and blocked buttons. The map behind the
  /// interface takes no taps then.
  static inline engine::Lasting<bool> IsPressed{false};

  // A button keeps one callback of each kind.
  virtual void Listen(Action click);
  virtual void Listen(std::function<void(std::string)> click, std::string uid);
  virtual void Listen(std::function<void(int)> click, int id);
  virtual void Listen(Action click, Press press);
  virtual void Listen(int index, PressExtended pressExtended);  // replaces the plain click
  virtual void Unlisten();

  virtual void Click();  // a blocked button only calls the action of `ListenBlocked`
  /// True: clicks only when the finger lets go on the button, as is right in a list that scrolls.
  void SetUpClick(bool on) { _isNotUpClick = on; }

  /// `say` runs when a blocked button is clicked, to tell why it can't be used.
  void ListenBlocked(Action say) { _onBlocked = std::move(say); }
  bool IsBlocked() const { return _isBlocked; }
  void SetBlocked(bool state) { _isBlocked = state; }
  void SetBlockedWithChangeTransparency(bool state);
  void DisableScaleOnPress() { PRESS_SCALE = 1; }

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  /// Whether letting go counts as a click: only within half a screen of the press.
  virtual bool ItsOk(const engine::PointerEvent& event) const;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

  float PRESS_SCALE = 0.9f;
  float PRESS_TIME = 0.1f;  // seconds, each way

 private:
  void OnClick(engine::PointerEvent& event) override;
  void Report(bool pressed, engine::PointerEvent* finger);
  void ScaleTo(float scale);

  Action _callback, _onBlocked;
  std::function<void(std::string)> _callbackWithUid;
  std::function<void(int)> _callbackWithId;
  Press _press;
  PressExtended _pressExtended;
  std::string _uid;
  int _id = 0, _index = 0;
  bool _isBlocked = false, _isMarker = false, _isNotUpClick = false;
  bool _isHeld = false;
  std::vector<engine::Ref<engine::Image>> _images;  // gathered when first needed
  glm::vec2 _mousePosition{0};
  engine::RunningTween _scaling;
};

/// Clicks wherever the finger lets go, unless it was dragging.
class UIButton : public UISimpleButton {
 public:
  bool ItsOk(const engine::PointerEvent&) const override { return true; }
};

class UIButtonForMainScreenPanel : public UISimpleButton {
 private:
  void OnCreated() override;

  float _scale = 0.9f, _time = 0.1f;
  FIELDS(UIButtonForMainScreenPanel, _scale, _time)
};

class UICheckButton : public UISimpleButton {
 public:
  void SetCheckImage(bool isShow);

 private:
  void OnCreated() override { DisableScaleOnPress(); }

  engine::Ref<engine::Object> _checkImage;
  FIELDS(UICheckButton, _checkImage)
};

class UIButtonTextIconCount : public UISimpleButton {
 public:
  void SetData(const std::string& text, engine::SpriteRef icon, int count);
  void SetData(engine::SpriteRef icon, int count);

 private:
  engine::Ref<engine::Label> _text, _count;
  engine::Ref<engine::Image> _icon;
  FIELDS(UIButtonTextIconCount, _text, _icon, _count)
};

/// Has one look while it is enabled and another while it is disabled. It takes no presses while disabled.
class UISwitchButton : public UISimpleButton {
 public:
  void Set(bool enable);

 private:
  engine::Ref<engine::Object> _enabled, _disabled;
  FIELDS(UISwitchButton, _enabled, _disabled)
};

/// A switch button that can be pressed while disabled, too.
class UISwitchButton2 : public UISimpleButton {
 public:
  virtual void Set(bool enable);

 private:
  engine::Ref<engine::Object> _enabled, _disabled;
  FIELDS(UISwitchButton2, _enabled, _disabled)
};

/// A switch button that also fades some graphics. No template uses this at present.
class UISwitchButton3 : public UISwitchButton2 {
 public:
  void Set(bool enable) override;

 private:
  std::vector<engine::Ref<engine::Graphic>> _graphicsForDisable;  // half transparent while disabled
  FIELDS_AFTER(UISwitchButton2, UISwitchButton3, _graphicsForDisable)
};

class UIBlinkButton : public UISimpleButton {
 public:
  void Blink();
  void Off();

 private:
  OPERATIONS(UIBlinkButton, Blink, Off)
};

/// Clicks with a sound of its own, wherever the finger lets go, unless it was dragging. No template uses this
/// at present.
class UIAudioButton : public engine::Component {
 public:
  void Inject(core::AudioPlayer* audioPlayer) { _audioPlayer = audioPlayer; }

  virtual void Listen(Action click) { _callback = std::move(click); }
  virtual void Listen(Action click, UISimpleButton::Press press);
  template <class T>
  void Listen(std::function<void(T)> click, T arg) {
    Listen([=] { click(arg); });
  }
  virtual void Unlisten();

 private:
  void OnPointerDown(engine::PointerEvent& event) override { Do(_press, true, &event); }
  void OnPointerUp(engine::PointerEvent& event) override;

  core::AudioPlayer* _audioPlayer = nullptr;
  engine::ClipRef _onClickSound;
  Action _callback;
  UISimpleButton::Press _press;
  FIELDS(UIAudioButton, _onClickSound)
};

struct IWorldButton {
  virtual ~IWorldButton() = default;
  virtual void OnClick() = 0;
};

/// Lets a thing of the world be tapped.
class UIWorldButton : public engine::Component, public IWorldButton {
 public:
  void OnClick() override { Do(_onClick); }
  void Listen(Action onClick) { _onClick = std::move(onClick); }
  void Unlisten() { _onClick = nullptr; }

 private:
  void OnClick(engine::PointerEvent&) override { OnClick(); }

  Action _onClick;
};

}  // namespace game::ui
