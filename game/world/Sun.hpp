// Moves the sun by the clock of the world, and sets the light and the colours of the air by day and night.
#pragma once

#include "engine/graphics/Environment.hpp"
#include "game/player/Characteristics.hpp"
#include "game/world/Clouds.hpp"
#include "game/world/ForMaterial.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::world {

enum class DayState { None, Day, Night };
inline constexpr core::SharedValue<DayState> kDay{"Day"};

/// The component on the sun's light. Its curves and gradients run from midnight to midnight. It owns the
/// shared values of day, hour and minute, and keeps the player's characteristic "Time" at the hour.
class Sun : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager, WorldTime& worldTime,
              player::ICharacteristicManager* characteristics);

  float State();  // the part of the day since sunrise
  bool IsNightNow() const { return _isNight; }
  /// Hides the sun, the moon and the fog if `show` is false, as in a bunker or over the map.
  void Show(bool show);

 private:
  void OnCreated() override { Init(); }
  void OnLateFrame() override;
  void Init();
  void SetTime();
  void CalculateState();
  void TellDay();
  void TellHour();
  void SetLight();
  void Darken();

  engine::Environment _air;  // without rain; the hour sets its colours
  engine::Ref<engine::Light> _luna;
  engine::Curve _sunIntensity, _lunaIntensity, _stars;
  engine::Gradient _gradientSun, _gradientLuna, _gradientFog, _skyTop;
  engine::Gradient _skyColor, _equatorColor, _groundColor;  // of the ambient light
  int _sunriseHour = 6, _sunriseMinutes = 0;
  std::vector<CurveForMaterial> _curves;  // materials that change with the day
  std::vector<GradientForMaterial> _gradients;

  engine::Ref<engine::Light> _sun;  // the light on the same object
  engine::Ref<Clouds> _clouds;
  float _gloom = 0;  // how much of the rain's grey there is, 0 to 1
  WorldTime* _worldTime = nullptr;
  core::ObserverManager* _observerManager = nullptr;
  player::ICharacteristicManager* _characteristics = nullptr;
  std::shared_ptr<core::IObserverLite<double>> _currentTime;
  core::ObservableRef<DayState> _observableDay;
  core::ObservableRef<int> _observableHourDay, _observableMinutesDay;
  glm::vec3 _angles{0};
  float _state = 0, _state24 = 0, _sunrise = 0;
  int _toldHour = -1;
  bool _isInitialize = false, _isNight = false;

  FIELDS(Sun, _air, _luna, _sunIntensity, _lunaIntensity, _stars, _gradientSun, _gradientLuna, _gradientFog,
         _skyTop, _skyColor, _equatorColor, _groundColor, _sunriseHour, _sunriseMinutes, _curves, _gradients)
};

}  // namespace game::world
