#include "game/construction/LiveBuildings.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/DamageManager.hpp"

namespace game::construction {

COMPONENT(LiveBgComponent)

const WeaponForBuildings* LiveBgValue::Find(const std::string& weapon) const {
  const auto found = std::ranges::find(WeaponsForDestoryIt, weapon, &WeaponForBuildings::ItemUid);
  return found == WeaponsForDestoryIt.end() ? nullptr : &*found;
}

void LiveBgData::AfterLoad() {
  for (LiveBgValue& building : _res) {
    for (const MaterialWeapons& each : _weapons)
      if (each.Material == building.Material && building.WeaponsForDestoryIt.empty())
        building.WeaponsForDestoryIt = each.Weapons;
    building.WeaponsSorting();
  }
}

const LiveBgValue* LiveBgData::GetParametersForBuilding(const std::string& uid) const {
  const auto row =
      std::find_if(_res.begin(), _res.end(), [&](const LiveBgValue& each) { return each.Uid == uid; });
  return row == _res.end() ? nullptr : &*row;
}

void LiveBgComponent::Set(const LiveBgValue& value, bool isEnemyOwner, OnDamage onDamage) {
  _value = &value;
  _isEnemyOwner = isEnemyOwner;
  CurrentHp = value.Hp;
  _onDamage = std::move(onDamage);
}

void LiveBgComponent::End() {
  EnableStroke(false);
  Destroy();
}

void LiveBgComponent::OnFrame() {
  if (!_value) return;
  Watch();
  if (_value->Attack == 0 || _value->AttackTime == 0) return;
  const double now = engine::clock::Game();
  if (_startTime != 0 && now <= _startTime + _value->AttackTime) return;
  engine::Object* const victim = InReach(_isEnemyOwner ? "Player" : "Enemy");
  if (!victim) return;
  _startTime = now + _value->AttackTime;
  _onDamage(*this, *victim);
}

void LiveBgComponent::Watch() {
  if (!_isEnemyOwner || !(OnEnter.HasListeners() || OnExit.HasListeners())) return;
  const bool isThere = InReach("Player");
  if (std::exchange(_isPlayerThere, isThere) != isThere) (isThere ? OnEnter : OnExit).Fire(*this);
}

/// Finds the victim by a physics query. A trigger as large as the reach would be in the way of the player's
/// aim.
engine::Object* LiveBgComponent::InReach(const char* tag) const {
  const glm::vec3 middle = Owner().Position() + glm::vec3(0, 1, 0);
  for (const engine::Collider* const other : engine::physics::OverlapSphere(middle, _value->RadiusActions))
    if (other->Owner().Tag() == tag) return &other->Owner();
  return nullptr;
}

void LiveBgComponent::EnableStroke(bool enable) {
  if (std::exchange(_isStroke, enable) == enable) return;
  const engine::MaterialRef stroke = engine::FindMaterial("Aimed");
  for (engine::Model* const model : Owner().FindAllBelow<engine::Model>(engine::Search::InactiveToo)) {
    std::vector<engine::MaterialRef> materials = model->GetMaterials();
    std::erase(materials, stroke);
    if (enable) materials.push_back(stroke);
    model->SetMaterials(std::move(materials));
  }
}

LiveBgManager::LiveBgManager() { engine::Bound<OnLiveBgDamage>().Listen(this, &LiveBgManager::LiveBgDamage); }

void LiveBgManager::CreateBuilding(ConstructionInstance& instance, bool isEnemyOwner) {
  const LiveBgValue* const value = _data.GetParametersForBuilding(instance.Element());
  if (!value) return;
  engine::Object& object = instance.Owner();
  if (object.FindAllBelow<engine::Collider>().empty())
    return engine::LogError("Добавьте коллайдер на " + value->Uid +
                            "\nв противном случае он не будет разрушаться");
  object.Add<LiveBgComponent>().Set(*value, isEnemyOwner,
                                    [this](auto& building, auto& victim) { Strike(building, victim); });
  auto* const bar = isEnemyOwner ? _healthBars.Create(object, static_cast<float>(value->Hp)) : nullptr;
  if (!bar) return;
  bar->InitBuilding(value->Uid + ".Name");
  bar->Distance = 0;  // only blows show the bar, or a stranger's dove would be full of bars
}

void LiveBgManager::Strike(LiveBgComponent& building, engine::Object& victim) {
  const LiveBgValue& value = building.Value();
  if (!building.IsEnemyOwner()) {
    _damageManager.DoDamage(victim, static_cast<float>(value.Attack));
    return;
  }
  _damage.Fire(true, value.Uid, value.Attack);
  _damageWithPosition.Fire(value.Uid, value.Attack, building.Owner().Position());
}

void LiveBgManager::LiveBgDamage(LiveBgComponent& building, int value) {
  if (building.CurrentHp <= 0) return;  // the building is broken already
  building.CurrentHp = std::max(building.CurrentHp - value, 0);
  if (auto* const bar = _healthBars.GetPanel(building.Owner())) {
    bar->SetCurrentHp(static_cast<float>(building.CurrentHp));
    bar->KeepInView(true);
  }
  if (building.CurrentHp > 0) return;
  _addExpirience.Fire(core::ExpType::BotBuild);
  DestroyLiveBgBuilding(building);
}

void LiveBgManager::DestroyLiveBgBuilding(LiveBgComponent& building) {
  engine::Object& object = building.Owner();
  const std::string name = object.Name().substr(0, object.Name().find('('));
  if (!name.empty()) _statisticsAdd.Fire("destroy.obj." + name, 1);
  _healthBars.Remove(object);
  building.End();
  if (auto* const instance = object.Find<ConstructionInstance>()) _constructionDestroy.Fire(*instance);
}

}  // namespace game::construction
