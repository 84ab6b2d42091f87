#include "game/world/Sun.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::world {
namespace {

float GreyOf(const engine::Color& color) { return (color.r + color.g + color.b) / 3; }

}  // namespace

COMPONENT(Sun)

void Sun::Inject(core::ObserverManager& observerManager, WorldTime& worldTime,
                 player::ICharacteristicManager* characteristics) {
  _observerManager = &observerManager;
  _worldTime = &worldTime;
  _characteristics = characteristics;
}

void Sun::Init() {
  if (std::exchange(_isInitialize, true)) return;
  _sun = Owner().Find<engine::Light>();
  _observableDay = kDay.Own(*_observerManager);
  _observableHourDay = core::kHour.Own(*_observerManager);
  _observableMinutesDay = core::kMinute.Own(*_observerManager);
  _currentTime = core::kWorldTime.Read(*_observerManager);
  _sunrise = (static_cast<float>(_sunriseMinutes) / 60 + static_cast<float>(_sunriseHour)) / 24;
  _angles = Owner().LocalAngles();
  _clouds = engine::World::Find<Clouds>(engine::Search::InactiveToo);
  engine::TheEnvironment() = _air;
  SetTime();
}

void Sun::OnLateFrame() {
  SetTime();
  TellDay();
  TellHour();
}

/// Publishes day or night. `Init` doesn't, because the save sets the time later, and each start at night
/// would count as a nightfall.
void Sun::TellDay() {
  const DayState day = _isNight ? DayState::Night : DayState::Day;
  if (_observableDay->Value() != day) _observableDay->SetValue(day);
}

void Sun::TellHour() {
  const int hour = _observableHourDay->Value(), before = std::exchange(_toldHour, hour);
  if (!_characteristics || before == hour) return;
  _characteristics->AddCharacteristic("Time", hour);
  const int later = hour - _characteristics->GetCharacteristic("Time")->Value();
  _characteristics->Change("Time", {.Value = later < 0 ? later + 24 : later});
}

float Sun::State() {
  Init();
  CalculateState();  // the save may just have set the time
  return _state;
}

void Sun::SetTime() {
  CalculateState();
  SetLight();
  _angles.x = _state * 360;
  Owner().SetLocalAngles(_angles);
  _worldTime->TimeSpeed = _worldTime->SpeedBy(_isNight);
}

void Sun::CalculateState() {
  const double days = _currentTime->Value() / _worldTime->SecondsInDay, part = days - std::floor(days);
  _state24 = static_cast<float>(part);
  _state = _state24 - _sunrise + (_state24 > _sunrise ? 0.f : 1.f);
  _isNight = _state24 > 0.75f || _state24 < 0.25f;
  const double hours = part * 24;
  const int hour = static_cast<int>(hours);
  if (_observableHourDay->Value() != hour) _observableHourDay->SetValue(hour);
  const int minute = static_cast<int>((hours - hour) * 60);
  if (_observableMinutesDay->Value() != minute) _observableMinutesDay->SetValue(minute);
}

void Sun::SetLight() {
  _sun->Intensity = _sunIntensity.At(_state24);
  _sun->Color = _gradientSun.At(_state24);
  _luna->Intensity = _lunaIntensity.At(_state24);
  _luna->Color = _gradientLuna.At(_state24);
  engine::Environment& air = engine::TheEnvironment();
  air.FogColor = air.SkyHorizon = _gradientFog.At(_state24);
  air.SkyTop = _skyTop.At(_state24);
  air.AmbientSky = _skyColor.At(_state24);
  air.AmbientSide = _equatorColor.At(_state24);
  air.AmbientGround = _groundColor.At(_state24);
  air.Stars = _stars.At(_state24);
  for (const auto& each : _curves) each.Set(_state24);
  for (const auto& each : _gradients) each.Set(_state24);
  Darken();
}

/// Turns the air grey while it rains, within twelve seconds.
void Sun::Darken() {
  const float step = engine::clock::Delta() / 12;
  const bool isGrey =
      _clouds && _clouds->IsRain() && !_clouds->IsEndRain();  // white clouds are back while rain ends
  _gloom = std::clamp(_gloom + (isGrey ? step : -step), 0.f, 1.f);
  engine::Environment& air = engine::TheEnvironment();
  air.Clouds = _air.Clouds * std::max(0.f, 1 - 3 * _gloom);  // no white clouds in a dark sky
  air.Glint = 1 - _gloom;
  air.Stars *= 1 - _gloom;
  if (_gloom == 0) return;
  const auto darken = [this](float& light, float most) { light += (std::min(light, most) - light) * _gloom; };
  darken(_sun->Intensity, 0.08f);  // nothing throws hard shadows below black clouds
  darken(_luna->Intensity, 0.28f);
  const auto turnGrey = [this](engine::Color& color, float grey) {
    color = Mix(color, {grey * 0.92f, grey, grey * 1.1f}, _gloom);
  };
  for (engine::Color* const color : {&air.FogColor, &air.SkyHorizon, &air.SkyTop})
    turnGrey(*color, std::min(0.33f, GreyOf(*color)));
  const float even = GreyOf(air.AmbientSky) * 1.15f;  // the same light from all sides, also from below
  for (engine::Color* const color : {&air.AmbientSky, &air.AmbientSide, &air.AmbientGround})
    turnGrey(*color, even);
}

void Sun::Show(bool show) {
  SetEnabled(show);
  _sun->SetEnabled(show);
  _luna->SetEnabled(show);
  if (_clouds) _clouds->SetSheltered(!show);
  engine::Environment& air = engine::TheEnvironment();
  air.Fog = show;
  if (show) return;
  air.AmbientSky = {1, 1, 1, 1};
  for (const auto& each : _gradients) each.Set(0.5f);  // as at noon
}

}  // namespace game::world
