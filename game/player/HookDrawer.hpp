// The hook on its rope: how it flies, lands, catches what floats near it and is drawn back.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/physics/Physics.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/Projectile.hpp"

namespace game::player {

class MovementController;

class HookDrawer : public engine::Component {
 public:
  static constexpr float kReach = 18;  // metres that an aimed throw reaches

  void Inject(core::AddSpecialItem& getSpecial, core::AlertsShow& alerts, MovementController& movement,
              core::StatisticsHappened& statistics, analytics::AnalyticsManager& analytics);

  /// `onCollide` gets the distance if the hook lands on the water or on an item, else `onMiss` runs.
  void Listen(std::function<void(float)> onCollide, std::function<void()> onMiss);

  /// Throws the hook out of the hand, along the view.
  void Drop(const std::string& hookUid);
  /// Goes on from one phase to the next: ready for the throw, ready to be pulled, pulled.
  void PressStart();
  /// Returns 1 during the throw, and then the part of the way back that is left.
  float Press();
  void StopPress() { _pull = false; }
  /// Ends the throw. The player gets special things at once. Returns the kinds of all others that hung on the
  /// hook.
  std::vector<std::string> Take();
  void Reset();
  void HookDefaulState();

  bool IsFlying() const { return _state != HookState::None; }  // thrown and not yet back

  float DropSpeed = 1;  // how fast the next throw goes forward; 1 is usual

 private:
  enum class HookState { None, Drop, Pull };
  struct HookMaterials {
    std::string HookUid;
    engine::MaterialRef Material;
    FIELDS(HookMaterials, HookUid, Material)
  };

  void OnCreated() override;
  void OnEnabled() override;
  void OnLateFrame() override;

  void TakeMeshFromHand();
  void Fly(float seconds);
  void Land(const engine::physics::Hit& hit);
  void Catch();
  void PullBack(float seconds);
  void LiftOver(const glm::vec3& eyes, float seconds);
  engine::Routine HangRope();
  void TellLesson(const std::string& caught);
  float HookDistanceAtCamInV2() const;  // metres to the camera, without the height

  engine::Ref<engine::Line> _line;
  engine::Ref<engine::Object> _load;  // the visible hook, and what hangs on it
  engine::Ref<engine::Model> _mesh;
  engine::Ref<engine::Particles> _splash;
  engine::Ref<engine::Object> _wake;  // seen and heard while the hook is pulled
  float _speed = 10, _gravity = 10, _hookBackSpeed = 3;
  engine::LayerMask _mask{"Item"}, _maskHit = engine::LayerMask::Default();
  std::vector<HookMaterials> _hookMaterials;
  engine::MaterialRef _defaultHookMaterial;

  core::AddSpecialItem* _getSpecial = nullptr;
  core::AlertsShow* _eventMessage = nullptr;
  MovementController* _movement = nullptr;
  core::StatisticsHappened* _statistics = nullptr;
  analytics::AnalyticsManager* _analytics = nullptr;
  std::function<void(float)> _onCollide;
  std::function<void()> _onMiss;

  HookState _state = HookState::None;
  bool _flying = false, _pull = false;
  float _force = 1;
  int _currentTutorialThatch = 1;
  float _hookStartPullDist = 0;
  glm::vec3 _velocity{0};
  std::vector<engine::Ref<PickableComponent>> _pickable;
  engine::Ref<engine::Object> _hand;  // where the rope begins
  std::string _objectName;            // the tool whose mesh the hook has

  FIELDS(HookDrawer, _line, _load, _mesh, _splash, _wake, _speed, _gravity, _hookBackSpeed, _mask, _maskHit,
         _hookMaterials, _defaultHookMaterial)
};

}  // namespace game::player
