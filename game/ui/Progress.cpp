#include "game/ui/Progress.hpp"

#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::ui {
namespace {

constexpr float kTiny = 0.001f;  // a difference that nobody sees

float FillOf(const engine::Image& image) {
  const auto* const bar = image.Owner().Find<engine::Slider>();
  return bar ? bar->GetValue() : image.Fill;
}

void SetFill(engine::Image* image, float value) {
  if (!image) return;
  if (auto* const bar = image->Owner().Find<engine::Slider>())
    bar->SetValue(value, false);
  else
    image->Fill = value;
}

}  // namespace

COMPONENT(UIProgressBarHideable)
COMPONENT(UIRoundProgressBar)
COMPONENT(ContinuousFillImage)

void UIProgressBarHideable::OnCreated() {
  if (!_container) _container = Owner().Find<engine::Group>();
}
void UIProgressBarHideable::OnStarted() { _container->Alpha = 0; }

void UIProgressBarHideable::Set(float value) {
  if (std::abs(value - _value) < kTiny) return;
  const bool wasEmpty = std::abs(_value) < kTiny, isEmpty = std::abs(value) < kTiny;
  if (wasEmpty || isEmpty) {
    engine::StopTweens(*_container);
    UISupport::DoAlpha(*_container, isEmpty ? 0 : 1, isEmpty ? 0.2 : 0.35);
  }
  _value = value;
  SetFill(_bar, value);
}

void UIRoundProgressBar::OnCreated() { SetFill(_image, 0); }

void UIRoundProgressBar::OnDisabled() {
  StopRoutines();
  SetFill(_image, 0);
}

void UIRoundProgressBar::StartProgress(float delay) {
  StopRoutines();
  SetFill(_image, 1);
  Run(DoProgress(delay));
}

engine::Routine UIRoundProgressBar::DoProgress(float delay) {
  while (FillOf(*_image) > 0 && delay > 0) {
    co_await engine::PhysicsStep();
    SetFill(_image, FillOf(*_image) - engine::clock::Delta() / delay);
  }
  SetFill(_image, 0);
}

void ContinuousFillImage::OnCreated() {
  if (_timeForFullFill == 0) _timeForFullFill = 1;
  _image = Owner().Find<engine::Image>();
  const bool fills =
      _image->Kind == engine::Image::Form::Filled || _image->Kind == engine::Image::Form::Round;
  if (!fills && !Owner().Find<engine::Slider>()) _image->Kind = engine::Image::Form::Filled;
}

void ContinuousFillImage::Set(float value) {
  _startValue = FillOf(*_image);
  _startTime = engine::clock::Real();
  _fillTime = std::abs(value - _startValue) * _timeForFullFill;
  _newValue = _fillTime > 0 ? value : -1;
}

void ContinuousFillImage::OnFrame() {
  if (_newValue < 0) return;
  const double part = (engine::clock::Real() - _startTime) / _fillTime;
  if (part < 1) return SetFill(_image, _startValue + static_cast<float>(part) * (_newValue - _startValue));
  SetFill(_image, std::exchange(_newValue, -1.f));
  Do(std::exchange(_onEnd, nullptr));
}

}  // namespace game::ui
