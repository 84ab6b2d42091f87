// Constructions of strangers' doves can be fought: they have hit points, some hit whoever comes close, and a
// broken one leaves the dove.
#pragma once

#include "engine/physics/Collider.hpp"
#include "game/construction/Builder.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"

namespace game::player {
class DamageManager;
class HealthBarManager;
}  // namespace game::player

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
  float RadiusActions = 1;  // how near one has to come to be hit, in metres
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
  using OnDamage = std::function<void(LiveBgComponent&, engine::Object& victim)>;

  /// An enemy's strikes the player, another one enemies.
  void Set(const LiveBgValue& value, bool isEnemyOwner, OnDamage onDamage);
  const LiveBgValue& Value() const { return *_value; }
  /// The player aims at it in this frame, which a stroke around it shows.
  void Aim() { EnableStroke(_isAimed = true); }
  /// It is an ordinary thing again.
  void End();

  bool IsEnemyOwner() const { return _isEnemyOwner; }

  int CurrentHp = 0;

 private:
  void OnFrame() override;
  void OnLateFrame() override { EnableStroke(std::exchange(_isAimed, false)); }
  void EnableStroke(bool enable);

  const LiveBgValue* _value = nullptr;
  OnDamage _onDamage;
  double _startTime = 0;  // before which it doesn't strike
  bool _isEnemyOwner = false, _isAimed = false, _isStroke = false;
  FIELDS(LiveBgComponent)
};

/// A blow met it, of so much damage.
struct OnLiveBgDamage : engine::Signal<LiveBgComponent&, int> {};

class LiveBgManager {
 public:
  LiveBgManager();

  /// One that the table doesn't know stays as it is.
  void CreateBuilding(ConstructionInstance& instance, bool isEnemyOwner = true);

 private:
  void Strike(LiveBgComponent& building, engine::Object& victim);
  void LiveBgDamage(LiveBgComponent& building, int value);
  void DestroyLiveBgBuilding(LiveBgComponent& building);

  const LiveBgData& _data = engine::Bound();
  ConstructionDestroy& _constructionDestroy = engine::Bound();
  core::Damage& _damage = engine::Bound();
  core::DamageWithPosition& _damageWithPosition = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::AddExpirience& _addExpirience = engine::Bound();
  player::HealthBarManager& _healthBars = engine::Bound();
  player::DamageManager& _damageManager = engine::Bound();
};

}  // namespace game::construction
