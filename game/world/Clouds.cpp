#include "game/world/Clouds.hpp"

#include <algorithm>

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::world {
namespace {

constexpr float kMostAlpha = 239, kDarkening = 0.033f;
constexpr float kLeast = 0.01f, kChange = 0.01f;  // of the rain's intensity; the change is for each second

float Grey(const engine::Model& cloud, const char* color) {
  return cloud.GetMaterials().front()->GetColor(color).r;
}

}  // namespace

void Clouds::ShowRainClouds(bool rain, float intensivity) {
  if (_isStartRain || _isEndRain || (rain && _isRain)) return;
  if (rain) {
    _intensivity = kLeast;
    _maxIntensivity = intensivity;
    _currentColor2 = Grey(*_clouds.at(0), "_Ambient");
    _currentColor = Grey(*_clouds.at(0), "_Color");
    _currentAlpha = 0;
    Show(_rainClouds, true);
    _isStartRain = true;
    Begin();
  } else {
    _currentAlpha = kMostAlpha;
    Show(_clouds, true);
    _isEndRain = true;
  }
}

void Clouds::OnFrame() {
  if (_player) Follow();
  if (_isStartRain) Begin();
  if (_isEndRain) End();
  if (_isRain) Fall();
}

/// Moves the clouds to a player who is far away from them, such as on an island.
void Clouds::Follow() {
  constexpr float kAway = 100;
  const glm::vec3 way = (_player->Position() - Owner().Position()) * glm::vec3(1, 0, 1);
  if (glm::length(way) > kAway) Owner().SetPosition(Owner().Position() + way);
}

void Clouds::Begin() {
  const float seconds = engine::clock::Delta();
  SetColors();
  if (_currentAlpha < kMostAlpha) _currentAlpha += 25 * seconds;
  _currentColor -= kDarkening * seconds;
  if (_currentColor > static_cast<float>(_darkColors.at(1)) / 255) _currentColor2 -= kDarkening * seconds;
  if (_currentColor > static_cast<float>(_darkColors.at(0)) / 255) return;
  Show(_clouds, false);
  _isStartRain = false;
  SetIsRain(true);
}

void Clouds::End() {
  SetColors();
  if (_currentAlpha > 0) _currentAlpha -= 15 * engine::clock::Delta();
  if (_currentAlpha > 0) return;
  Show(_rainClouds, false);
  _isEndRain = false;
  SetIsRain(false);
}

void Clouds::Fall() {
  const float change = kChange * engine::clock::Delta();
  _intensivity = std::max(std::min(_intensivity + (_isEndRain ? -change : change), _maxIntensivity), kLeast);
  _rain->SetIntensivity(_isSheltered ? 0 : _intensivity);
  if (_player) _rain->Owner().SetPosition(_player->Position() + glm::vec3(0, 25, 0));
}

/// A sheltered player still hears the rain, but more quietly, and doesn't get wet.
void Clouds::SetSheltered(bool isSheltered) {
  constexpr float kThroughWalls = 0.15f;
  if (std::exchange(_isSheltered, isSheltered) == isSheltered) return;
  for (engine::AudioSource* const source :
       _rain->Owner().FindAllBelow<engine::AudioSource>(engine::Search::InactiveToo))
    source->SetVolume(source->GetVolume() * (isSheltered ? kThroughWalls : 1 / kThroughWalls));
  if (_isRain) _characteristicChanged->Fire(isSheltered ? "Rain.off" : "Rain.on");
}

void Clouds::SetIsRain(bool on) {
  _isRain = on;
  _rain->Owner().SetActive(on);
  _characteristicChanged->Fire(on && !_isSheltered ? "Rain.on" : "Rain.off");
}

void Clouds::SetColors() {
  const auto grey = [](float light, float alpha) { return engine::Color{light, light, light, alpha}; };
  for (const auto& cloud : _rainClouds) {
    engine::Material& material = *cloud->GetMaterials().front();
    material.Colors["_Ambient"] = grey(_currentColor2, _currentAlpha / 4.3454547f / 255);
    material.SetColor(grey(_currentColor, _currentAlpha / 255));
  }
  // The white clouds shrink first, so that they don't stand out against a dark sky.
  const float left = std::clamp(1 - 3 * _currentAlpha / kMostAlpha, 0.f, 1.f);
  for (const auto& cloud : _clouds) cloud->Owner().SetLocalScale(glm::vec3(left));
}

void Clouds::Show(const std::vector<engine::Ref<engine::Model>>& clouds, bool show) {
  for (const auto& cloud : clouds) cloud->Owner().SetActive(show);
}

COMPONENT(Clouds)

}  // namespace game::world
