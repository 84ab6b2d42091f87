#include "game/construction/LiveBuildings.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace game::construction {

COMPONENT(LiveBgComponent)

const LiveBgValue* LiveBgData::GetParametersForBuilding(const std::string& uid) const {
  const auto row =
      std::find_if(_res.begin(), _res.end(), [&](const LiveBgValue& each) { return each.Uid == uid; });
  return row == _res.end() ? nullptr : &*row;
}

void LiveBgComponent::Set(const LiveBgValue& value, std::function<void(LiveBgComponent&)> onDamage) {
  _value = &value;
  CurrentHp = value.Hp;
  _onDamage = std::move(onDamage);
  _reach = Owner().Add<engine::CapsuleCollider>();
  _reach->SetTrigger(true);
  _reach->Set({0, 1, 0}, value.RadiusActions, 2);
}

void LiveBgComponent::End() {
  EnableStroke(false);
  _reach->Destroy();
  Destroy();
}

void LiveBgComponent::OnTriggerStay(engine::Collider& other) {
  if (!_value || _value->Attack == 0 || _value->AttackTime == 0 || other.Owner().Tag() != "Player") return;
  const double now = engine::clock::Game();
  if (_startTime != 0 && now <= _startTime + _value->AttackTime) return;
  _startTime = now + _value->AttackTime;
  _onDamage(*this);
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

void LiveBgManager::CreateBuilding(ConstructionInstance& instance) {
  const LiveBgValue* const value = _data.GetParametersForBuilding(instance.Element());
  if (!value) return;
  instance.Owner().Add<LiveBgComponent>().Set(
      *value, [this](LiveBgComponent& building) { OnDamagePlayer(building); });
}

void LiveBgManager::OnDamagePlayer(LiveBgComponent& building) {
  const LiveBgValue& value = building.Value();
  _damage.Fire(true, value.Uid, value.Attack);
  _damageWithPosition.Fire(value.Uid, value.Attack, building.Owner().Position());
}

void LiveBgManager::LiveBgDamage(LiveBgComponent& building, int value) {
  if (building.CurrentHp <= 0) return;  // it has been broken already
  building.CurrentHp = std::max(building.CurrentHp - value, 0);
  if (building.CurrentHp > 0) return;
  _addExpirience.Fire(core::ExpType::BotBuild);
  DestroyLiveBgBuilding(building);
}

void LiveBgManager::DestroyLiveBgBuilding(LiveBgComponent& building) {
  engine::Object& object = building.Owner();
  const std::string name = object.Name().substr(0, object.Name().find('('));
  if (!name.empty()) _statisticsAdd.Fire("destroy.obj." + name, 1);
  building.End();
  if (auto* const instance = object.Find<ConstructionInstance>()) _constructionDestroy.Fire(*instance);
}

}  // namespace game::construction
