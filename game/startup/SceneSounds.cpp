#include "game/startup/SceneSounds.hpp"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/startup/Movers.hpp"

namespace game::startup {
namespace {

/// Random numbers for sounds alone, so that sounds don't change the other random numbers of the game.
engine::Random& HeardChance() {
  static engine::Random chance;
  return chance;
}

}  // namespace

COMPONENT(RandomSound)
COMPONENT(StatisticSounds)
COMPONENT(CitySounds)
COMPONENT(PhoneCallSounds)

void RandomSound::OnCreated() {
  if (!_audioSource) _audioSource = Owner().FindOrAdd<engine::AudioSource>();
  _place = Owner().LocalPosition();
}

void RandomSound::OnFrame() {
  if (engine::clock::Real() < _next) return;
  _next = engine::clock::Real() + Pause();
  const bool isTheirHour = !_hour || AtHours::IsWithin(_hour->Value(), _hours);
  if (_sounds.empty() || !isTheirHour) return;
  const float angle = HeardChance().Float(0, glm::two_pi<float>());
  Owner().SetLocalPosition(_place + _around * glm::vec3(std::sin(angle), 0, std::cos(angle)));
  const engine::ClipRef clip = HeardChance().Any(_sounds);
  _audioSource->Play(clip);
  _next += engine::LengthOf(clip);
}

double RandomSound::Pause() const { return HeardChance().Float(_pause.x, _pause.y); }

void StatisticSounds::OnStatistic(std::string statistic, int) {
  const auto sound =
      std::ranges::find_if(_sounds, [&](const Sound& each) { return statistic.starts_with(each.Of); });
  if (sound != _sounds.end()) Owner().Find<engine::AudioSource>()->PlayOnce(sound->Clip);
}

void CitySounds::Inject(core::Pause& onPause) {
  onPause.Leave(this, &CitySounds::OnPause);
  onPause.Listen(this, &CitySounds::OnPause);
}

void CitySounds::OnPause(bool isPause) { isPause ? _cityAudioSource->Pause() : _cityAudioSource->Resume(); }

void PhoneCallSounds::OnStarted() {
  constexpr double kBetween = 0.3;  // seconds
  double start = 0;
  for (engine::Image* image : Owner().FindAllBelow<engine::Image>()) {
    engine::Later(*image, start, [this, image, x = image->Owner().LocalPosition().x] {
      Begin(*image, x);
    }).RealTime();
    start += kBetween;
  }
}

void PhoneCallSounds::Begin(engine::Image& image, float startX) {
  const float way = _left ? 1 : -1;
  engine::Object& wave = image.Owner();
  glm::vec3 place = wave.LocalPosition();
  place.x = startX;
  wave.SetLocalPosition(place);
  wave.SetLocalScale(glm::vec3(0.3f * way));
  const auto show = [&image](float alpha) { image.Color = {1, 1, 1, alpha}; };
  show(0);

  place.x = -0.15f * way;
  engine::Tween(image).MoveLocal(place, 1.1).Then([=, this, &image] { Begin(image, startX); });
  engine::Tween(image).Scale(glm::vec3(way), 0.95);
  engine::Tween(image).Value(0, 1, 0.4, show).Then([=, &image] {
    engine::Tween(image).Value(1, 0, 0.6, show);
  });
}

}  // namespace game::startup
