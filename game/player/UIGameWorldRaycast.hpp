// What a tap on the world does. This component stands on the touch layer, behind all other controls. The
// nearest thing under the finger whose layer has a rule gets the tap.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/enemies/IDamageView.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/ReplacePanel.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/FishingDrawer.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/player/Interactions.hpp"
#include "game/player/MovementController.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"

namespace game::player {

class UIGameWorldRaycast : public engine::Component {
 public:
  /// Signals that a tap may fire, together because they are many.
  struct Signals {
    core::OpenStation& OpenStation = engine::Bound();
    core::PlayerLookAt& LookAt = engine::Bound();
    core::AutoMove& AutoMove = engine::Bound();
    core::DoPickup& DoPickup = engine::Bound();
    core::OnPickupDropContainer& PickupDrop = engine::Bound();
    core::PressButton& PressButton = engine::Bound();
    core::SwitchToSlot& SwitchToSlot = engine::Bound();
    core::AlertsShow& Alerts = engine::Bound();
  };

  void Inject(Signals& signals, const FloatingItemsManager::Settings& drift, HookDrawer& hook,
              MovementController& movement, hud::HudBeltManager& belt,
              world::SpawningResOnIslandManager& resources, ArmsDrawer& arms,
              const Station::Settings& stations, BlockWhenMoveOnDove& blocker,
              core::SharkAttacked& sharkAttacked, construction::ReplaceSignals& replace,
              hud::ReplacePanel& replacePanel, FishingDrawer& fishing,
              const enemies::CheckAggressiveEnemyNear& danger, const DamageManager& damage,
              const ActivityController& activities, const stations::StationManager& stationManager,
              const world::DropContainerManager& boxes, const hud::SceneMarkerSystem& marks);

  /// Walks to an enemy and strikes. Without a weapon, or at home while no shark attacks, the player only
  /// looks at the enemy.
  void AttackEnemy(enemies::IDamageView& enemy);

 private:
  using Action = std::function<bool(engine::Object&, float distance)>;  // true: took the tap
  struct RaycastRule {
    float MaxDistance;
    Action Do;
  };

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnClick(engine::PointerEvent& event) override;
  void OnFrame() override;
  void OnDisabled() override { _isStriking = false; }
  bool IsArmed() const;
  bool IsInDanger() const;
  bool IsFighting() const;
  bool IsGathering() const;
  float Reach() const;
  bool Take(const engine::physics::Ray& ray, float reach);
  void Use(const engine::physics::Ray& ray);
  static bool PressMark();
  void MakeRules(const Station::Settings& stations);

  bool TapMarker(engine::Object& object);
  bool TapThing(engine::Object& object);
  bool TapStation(engine::Object& object);
  bool TapItem(engine::Object& object, float distance);
  bool TapContainer(engine::Object& object);
  bool TapEnemy(engine::Object& object);
  bool TapPreview(engine::Object& object);
  glm::vec3 AimAt(const PickableComponent& item) const;
  static bool IsOverDove(const glm::vec3& place);
  void HookPickable(const PickableComponent& item, const glm::vec3& aim);
  engine::Routine DoHit();
  engine::Routine DoAction(glm::vec3 point, float pauseTime);

  void Attaked(bool on) { _sharkAttack = on; }
  void OnBuild() { _isBuild = true; }
  void OnReset() { _isBuild = false; }

  Signals* _signals = nullptr;
  const FloatingItemsManager::Settings* _settings = nullptr;
  HookDrawer* _hook = nullptr;
  MovementController* _movementController = nullptr;
  hud::HudBeltManager* _belt = nullptr;
  world::SpawningResOnIslandManager* _spawningResOnIslandManager = nullptr;
  ArmsDrawer* _armsDrawer = nullptr;
  BlockWhenMoveOnDove* _blocker = nullptr;
  engine::Ref<hud::ReplacePanel> _replacePanel;
  engine::Ref<FishingDrawer> _fishing;
  const enemies::CheckAggressiveEnemyNear* _danger = nullptr;
  const DamageManager* _damage = nullptr;
  const ActivityController* _activities = nullptr;
  const stations::StationManager* _stationManager = nullptr;
  const world::DropContainerManager* _boxes = nullptr;
  const hud::SceneMarkerSystem* _marks = nullptr;

  std::map<int, RaycastRule> _rules;  // by layer
  engine::LayerMask _stations;        // the layers of stations
  bool _sharkAttack = false;
  bool _isBuild = false;                         // something is being moved or placed
  bool _isStriking = false, _hasStruck = false;  // the held press strikes; the last press struck
  FIELDS(UIGameWorldRaycast)
};

}  // namespace game::player
