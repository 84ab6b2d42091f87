// Constructions of strangers' doves can be fought: they have hit points, some hit whoever comes close, and a
// broken one leaves the dove.
#pragma once

#include "engine/physics/Collider.hpp"
#include "game/construction/Builder.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"

namespace game::construction {

struct WeaponForBuildings {
  std::string ItemUid;
  int Damage = 0;       // of a blow
  int ItemDestroy = 0;  // how much the blow wears it
  FIELDS(WeaponForBuildings, ItemUid, Damage, ItemDestroy)
};

struct LiveBgValue {
  std::string Uid;
  int Hp = 1;
  float RadiusActions = 1;  // how near it notices the player, in metres
  int Attack = 0;           // 0 never hurts
  float AttackTime = 0;     // seconds, of which it lets two pass between two hits
  FIELDS(LiveBgValue, Uid, Hp, RadiusActions, Attack, AttackTime)
};

struct LiveBgData {
  /// None for what can't be broken.
  const LiveBgValue* GetParametersForBuilding(const std::string& uid) const;
  /// What breaks them, from weak to strong.
  const std::vector<WeaponForBuildings>& GetWeapons() const { return _weapons; }

 private:
  std::vector<LiveBgValue> _res;
  std::vector<WeaponForBuildings> _weapons;
  FIELDS(LiveBgData, _res, _weapons)
};

class LiveBgComponent : public engine::Component {
 public:
  void Set(const LiveBgValue& value, std::function<void(LiveBgComponent&)> onDamage);
  const LiveBgValue& Value() const { return *_value; }
  /// The player aims at it.
  void EnableStroke(bool enable);
  /// It is an ordinary thing again.
  void End();

  int CurrentHp = 0;

 private:
  void OnTriggerStay(engine::Collider& other) override;

  const LiveBgValue* _value = nullptr;
  engine::Ref<engine::CapsuleCollider> _reach;
  std::function<void(LiveBgComponent&)> _onDamage;
  double _startTime = 0;  // before which it doesn't strike
  bool _isStroke = false;
  FIELDS(LiveBgComponent)
};

/// A blow met it, of so much damage.
struct OnLiveBgDamage : engine::Signal<LiveBgComponent&, int> {};

class LiveBgManager {
 public:
  LiveBgManager() { engine::Bound<OnLiveBgDamage>().Listen(this, &LiveBgManager::LiveBgDamage); }

  /// One that the table doesn't know stays as it is.
  void CreateBuilding(ConstructionInstance& instance);

 private:
  void OnDamagePlayer(LiveBgComponent& building);
  void LiveBgDamage(LiveBgComponent& building, int value);
  void DestroyLiveBgBuilding(LiveBgComponent& building);

  const LiveBgData& _data = engine::Bound();
  ConstructionDestroy& _constructionDestroy = engine::Bound();
  core::Damage& _damage = engine::Bound();
  core::DamageWithPosition& _damageWithPosition = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::AddExpirience& _addExpirience = engine::Bound();
};

}  // namespace game::construction
