#include "game/construction/NewBuildFindConstructionPlace.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"

namespace game::construction {

void ChangeModeBuilder::SetAutoModeEnable(bool enable) {
  _dataService.SetBool("auto.building.mode", enable);
  _dataService.Save(false);
}

void LookAtInDove::Look(const glm::vec3& look, float time) {
  if (!_changeModeBuilder.IsAutoModeEnable()) return;
  _lockInput.Fire(time);
  _playerLookAt.Fire(look, time);
  _end = engine::clock::Real() + time;
}

bool LookAtInDove::IsLookNow() { return engine::clock::Real() < _end; }

NewBuildFindConstructionPlace::NewBuildFindConstructionPlace() {
  using enum NewConstructionTypes;
  for (const NewConstructionTypes type : {Floor, FloorHalf, InWater})
    _finders[type] = std::make_unique<NewBuildFindPositionForFloor>();
  for (const NewConstructionTypes type : {Ordinary, BigLadder})
    _finders[type] = std::make_unique<NewBuildFindPositionForOrdinary>();
  _finders[Wall] = std::make_unique<NewBuildFindPositionForWall>();
  _finders[WallDecor] = std::make_unique<NewBuildFindPositionForWallDecor>();
  _finders[Pillar] = std::make_unique<NewBuildFindPositionForPillar>();
  engine::Bound<FindConstructionPlace>().Listen(this, &NewBuildFindConstructionPlace::TryFindBuildPlace);
}

std::optional<glm::vec3> NewBuildFindConstructionPlace::GetOptimalPosition(const std::string& uid) {
  const NewConstructionsValue* const construction = _constructions.Get(uid);
  if (!construction) return std::nullopt;
  const auto finder = _finders.find(construction->Type);
  if (finder != _finders.end()) return finder->second->Find();
  engine::LogError("Нет поисковика места для " + std::string(engine::NameOf(construction->Type)) +
                   ". Срочно добавьте!");
  return std::nullopt;
}

void NewBuildFindConstructionPlace::TryFindBuildPlace(const std::string& uid) {
  if (const auto place = GetOptimalPosition(uid)) _lookAt.Look(*place, 0.3f);
}

}  // namespace game::construction
