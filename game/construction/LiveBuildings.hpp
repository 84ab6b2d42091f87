// Constructions of strangers' doves can be fought. They have hit points, some hurt whoever comes close, and
// broken ones are removed.
#pragma once

#include <algorithm>

#include "engine/physics/Collider.hpp"
#include "game/construction/Builder.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/RecordNames.hpp"
#include "game/core/Statistics.hpp"

namespace game::player {
class DamageManager;
class HealthBarManager;
}  // namespace game::player

namespace game::construction {

struct WeaponForBuildings {
  core::ItemName ItemUid;
  int Damage = 0;       // of a blow
  int ItemDestroy = 0;  // how much the blow wears out the weapon
  FIELDS(WeaponForBuildings, ItemUid, Damage, ItemDestroy)
};
using WeaponsForBuildings = std::vector<WeaponForBuildings>;

/// Decides what breaks a building, and how fast.
enum class BuildingMaterial { Wood, Thatch, Glass, Hard };
NAMES(BuildingMaterial, Wood, Thatch, Glass, Hard)

struct LiveBgValue {
  core::ItemName Uid;
  BuildingMaterial Material = BuildingMaterial::Wood;
  int Hp = 1;
  float RadiusActions = 1;  // how near one has to come to be hit, in metres
  int Attack = 0;           // 0 never hurts
  float AttackTime = 0;     // seconds; twice as many pass between two hits
  /// The weapons that break the building, from weak to strong. When the building's row names none, they are
  /// those for its material.
  WeaponsForBuildings WeaponsForDestoryIt;
  FIELDS(LiveBgValue, Uid, Material, Hp, RadiusActions, Attack, AttackTime, WeaponsForDestoryIt)

  /// Null for a weapon that doesn't break the building.
  const WeaponForBuildings* Find(const std::string& weapon) const;
  void WeaponsSorting() { std::ranges::stable_sort(WeaponsForDestoryIt, {}, &WeaponForBuildings::Damage); }
};

struct LiveBgData {
  void AfterLoad();
  /// Null for a construction that can't be broken.
  const LiveBgValue* GetParametersForBuilding(const std::string& uid) const;
  bool IsBuildingWithParameters(const std::string& uid) const { return GetParametersForBuilding(uid); }

 private:
  struct MaterialWeapons {
    BuildingMaterial Material = BuildingMaterial::Wood;
    WeaponsForBuildings Weapons;
    FIELDS(MaterialWeapons, Material, Weapons)
  };

  std::vector<LiveBgValue> _res;
  std::vector<MaterialWeapons> _weapons;
  FIELDS(LiveBgData, _res, _weapons)
};

class LiveBgComponent : public engine::Component {
 public:
  using OnDamage = std::function<void(LiveBgComponent&, engine::Object& victim)>;

  /// The building of an enemy strikes the player, any other one strikes enemies.
  void Set(const LiveBgValue& value, bool isEnemyOwner, OnDamage onDamage);
  const LiveBgValue& Value() const { return *_value; }
  /// Shows an outline around the building, because the player aims at it in this frame.
  void ShowOutline() { EnableStroke(_isAimed = true); }
  /// Removes this component, so that the building can't be fought any more.
  void End();

  bool IsEnemyOwner() const { return _isEnemyOwner; }

  int CurrentHp = 0;
  // The player has come into reach of an enemy's building, and has left it.
  engine::Signal<LiveBgComponent&> OnEnter, OnExit;

 private:
  void OnFrame() override;
  void OnLateFrame() override { EnableStroke(std::exchange(_isAimed, false)); }
  void EnableStroke(bool enable);
  void Watch();
  engine::Object* InReach(const char* tag) const;  // null when nobody with this tag is in reach

  const LiveBgValue* _value = nullptr;
  OnDamage _onDamage;
  double _startTime = 0;  // game time, `AttackTime` before the next strike
  bool _isEnemyOwner = false, _isAimed = false, _isStroke = false, _isPlayerThere = false;
  FIELDS(LiveBgComponent)
};

/// Fires when a blow has hit a building, with the damage.
struct OnLiveBgDamage : engine::Signal<LiveBgComponent&, int> {};

class LiveBgManager {
 public:
  LiveBgManager();

  /// Gives a construction hit points. A construction that the table doesn't know stays as it is.
  void CreateBuilding(ConstructionInstance& instance, bool isEnemyOwner = true);
  void CreateBuildings(const std::vector<ConstructionInstance*>& instances, bool isEnemyOwner = true) {
    for (ConstructionInstance* const instance : instances) CreateBuilding(*instance, isEnemyOwner);
  }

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
