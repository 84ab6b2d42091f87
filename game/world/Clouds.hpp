// Rain and its dark clouds, which take the place of the white ones until the rain is over.
#pragma once

#include "engine/graphics/Model.hpp"
#include "engine/scene/World.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/Movement.hpp"
#include "game/world/Rain.hpp"

namespace game::world {

class Clouds : public engine::Component {
 public:
  void Inject(core::CharacteristicChanged& characteristicChanged) {
    _characteristicChanged = &characteristicChanged;
  }

  /// Begins or ends the rain, which slowly grows up to `intensivity`, from 0 to 1. Does nothing while rain is
  /// just beginning or ending, or if `rain` is true and it rains already.
  void ShowRainClouds(bool rain, float intensivity);
  bool IsRain() const { return _isStartRain || _isRain; }
  bool IsEndRain() const { return _isEndRain; }
  void SetIsRain(bool on);  // at once, without changing the clouds
  /// True while the player is in a bunker or looks at the map, where no drops fall.
  void SetSheltered(bool isSheltered);

 private:
  void OnStarted() override { _player = engine::World::Find<player::Movement>(); }
  void OnFrame() override;
  void Follow();
  void Begin();
  void End();
  void Fall();
  void SetColors();
  void Show(const std::vector<engine::Ref<engine::Model>>& clouds, bool show);

  std::vector<engine::Ref<engine::Model>> _clouds, _rainClouds;
  /// Greys of the rain clouds, 0 to 255: the darkest one, and the one at which their ambient colour stops
  /// darkening.
  std::vector<int> _darkColors{60, 120};
  engine::Ref<Rain> _rain;

  core::CharacteristicChanged* _characteristicChanged = nullptr;
  bool _isRain = false, _isStartRain = false, _isEndRain = false, _isSheltered = false;
  float _currentColor = 1, _currentColor2 = 1;  // greys of the rain clouds and their ambient colour, 0 to 1
  float _currentAlpha = 0;                      // of the rain clouds, 0 to 239
  float _intensivity = 0, _maxIntensivity = 0;
  engine::Ref<player::Movement> _player;
  FIELDS(Clouds, _clouds, _rainClouds, _darkColors, _rain)
};

}  // namespace game::world
