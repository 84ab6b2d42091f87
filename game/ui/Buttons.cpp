#include "game/ui/Buttons.hpp"

#include "engine/app/Window.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {
namespace {

/// Plays the sound of a tap on a button. A key that presses a button makes no such sound.
void Tap(bool isBlocked) {
  core::AudioPlayer::PlayInScene(isBlocked ? core::SoundType::Refusal : core::SoundType::Click);
}

}  // namespace

COMPONENT(UISimpleButton)
COMPONENT(UIButton)
COMPONENT(UIButtonForMainScreenPanel)
COMPONENT(UICheckButton)
COMPONENT(UIButtonTextIconCount)
COMPONENT(UISwitchButton)
COMPONENT(UISwitchButton2)
COMPONENT(UISwitchButton3)
COMPONENT(UIBlinkButton)
COMPONENT(UIAudioButton)
COMPONENT(UIWorldButton)

void UISimpleButton::Listen(Action click) { _callback = std::move(click); }
void UISimpleButton::Listen(std::function<void(std::string)> click, std::string uid) {
  _uid = std::move(uid);
  _callbackWithUid = std::move(click);
}
void UISimpleButton::Listen(std::function<void(int)> click, int id) {
  _id = id;
  _callbackWithId = std::move(click);
}
void UISimpleButton::Listen(Action click, Press press) {
  _press = std::move(press);
  _callback = std::move(click);
}
void UISimpleButton::Listen(int index, PressExtended pressExtended) {
  _callback = nullptr;
  _index = index;
  _pressExtended = std::move(pressExtended);
}

void UISimpleButton::Unlisten() {
  _callback = nullptr;
  _callbackWithUid = nullptr;
  _callbackWithId = nullptr;
  _press = nullptr;
  _pressExtended = nullptr;
}

void UISimpleButton::Click() {
  if (IsBlocked()) return Do(_onBlocked);
  Do(_callback);
  Do(_callbackWithUid, _uid);
  Do(_callbackWithId, _id);
}

void UISimpleButton::SetBlockedWithChangeTransparency(bool state) {
  _isBlocked = state;
  if (_images.empty())
    for (engine::Image* image : Owner().FindAllBelow<engine::Image>(engine::Search::InactiveToo))
      _images.emplace_back(image);
  for (const auto& image : _images)
    if (image && image->Sprite) image->Color.a = IsBlocked() ? 0.4f : 1;
  for (engine::Label* const label : Owner().FindAllBelow<engine::Label>(engine::Search::InactiveToo))
    label->Color.a = IsBlocked() ? 0.5f : 1;
}

void UISimpleButton::OnStarted() {
  _isMarker = Owner().Find<IMarkerPanel>();
  // An `engine::Button` on the same object would shrink it a second time.
  if (auto* plain = Owner().Find<engine::Button>()) plain->SetEnabled(false);
}

void UISimpleButton::OnPointerDown(engine::PointerEvent& event) {
  _mousePosition = event.position;
  if (IsBlocked()) return;
  Report(true, &event);
  if (_isMarker) return;
  ScaleTo(PRESS_SCALE);
  _isHeld = true;
  IsPressed = true;
}

void UISimpleButton::OnPointerUp(engine::PointerEvent& event) {
  Report(false, nullptr);
  if (_isMarker) return;
  ScaleTo(1);
  _isHeld = false;
  IsPressed = false;
  if (_isNotUpClick || event.dragging || !ItsOk(event)) return;
  Tap(IsBlocked());
  Click();
}

void UISimpleButton::OnClick(engine::PointerEvent&) {
  if (!_isMarker && !_isNotUpClick) return;
  if (!_isMarker) Tap(IsBlocked());
  Click();
}

void UISimpleButton::OnDisabled() {
  if (!std::exchange(_isHeld, false)) return;
  // A disabled button doesn't hear when the finger lets go.
  IsPressed = false;
  ScaleTo(1);
}

bool UISimpleButton::ItsOk(const engine::PointerEvent& event) const {
  const glm::ivec2 half = engine::Window::Size() / 2;
  return glm::all(glm::lessThan(glm::abs(event.position - _mousePosition), glm::vec2(half)));
}

void UISimpleButton::Report(bool pressed, engine::PointerEvent* finger) {
  Do(_press, pressed, finger);
  Do(_pressExtended, _index, pressed, finger);
}

void UISimpleButton::ScaleTo(float scale) {
  _scaling.Stop();
  _scaling = engine::Tween(Owner()).Scale(glm::vec3(scale), PRESS_TIME).RealTime();
}

void UIButtonForMainScreenPanel::OnCreated() {
  PRESS_SCALE = _scale;
  PRESS_TIME = _time;
}

void UICheckButton::SetCheckImage(bool isShow) { SceneObjectHelpers::SetActive(_checkImage, isShow); }

void UIButtonTextIconCount::SetData(const std::string& text, engine::SpriteRef icon, int count) {
  _text->SetText(text);
  SetData(std::move(icon), count);
}
void UIButtonTextIconCount::SetData(engine::SpriteRef icon, int count) {
  _icon->SetSprite(std::move(icon));
  _count->SetText(std::to_string(count));
}

void UISwitchButton::Set(bool enable) {
  SetBlockedWithChangeTransparency(!enable);
  if (_enabled && _disabled) SceneObjectHelpers::ShowEither(_enabled, _disabled, enable);
}

void UISwitchButton2::Set(bool enable) {
  if (_enabled && _disabled) SceneObjectHelpers::ShowEither(_enabled, _disabled, enable);
}

void UISwitchButton3::Set(bool enable) {
  UISwitchButton2::Set(enable);
  for (const auto& graphic : _graphicsForDisable)
    if (graphic) graphic->Color.a = enable ? 1 : 0.5f;
}

void UIBlinkButton::Blink() { Owner().Find<engine::Animator>()->SetTrigger("Blink"); }
void UIBlinkButton::Off() { Owner().Find<engine::Animator>()->SetTrigger("Off"); }

void UIAudioButton::Listen(Action click, UISimpleButton::Press press) {
  _press = std::move(press);
  _callback = std::move(click);
}

void UIAudioButton::Unlisten() {
  _callback = nullptr;
  _press = nullptr;
}

void UIAudioButton::OnPointerUp(engine::PointerEvent& event) {
  if (!event.dragging) {
    if (_onClickSound && _audioPlayer) _audioPlayer->Play(_onClickSound);
    Do(_callback);
  }
  Do(_press, false, nullptr);
}

}  // namespace game::ui
