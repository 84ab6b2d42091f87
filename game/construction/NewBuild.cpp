#include "game/construction/NewBuild.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/physics/Collider.hpp"
#include "game/bundles/Resources.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {
namespace {

/// An id that no construction has. Two runs may draw the same random numbers, and two workshops with the same
/// id would share their things.
std::string NewUnique(const NewBuildData& others) {
  std::string unique;
  do {
    unique = engine::Chance().Guid();
  } while (others.IsKnown(unique));
  return unique;
}

}  // namespace

engine::Object* ConstructionSourceForDove::GetConstructionPrefab(const std::string& uid, int level) {
  return bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Construction,
                                             uid + "." + std::to_string(level));
}

NewBuild::NewBuild() : _view(engine::Bound<NewBuildView>().BuildView) {
  using enum NewConstructionTypes;
  for (const NewConstructionTypes type : {Floor, FloorHalf})
    _checkers[type] = std::make_unique<CheckFloorForDestroy>(_data, _settings);
  _checkers[InWater] = std::make_unique<CheckInWaterForDestroy>(_data, _settings);
  for (const NewConstructionTypes type : {Wall, Pillar})
    _checkers[type] = std::make_unique<CheckWallForDestroy>(_data, _settings);
}

bool NewBuild::CreateConstruction(const NewBuildRecord& value) {
  engine::Object* const original = _constructionSource->GetConstructionPrefab(value->Uid);
  if (!original) {
    engine::LogError("There is no template for the construction " + value->Uid);
    return false;
  }
  engine::Object& building = _view->Create(*original, value->Position, value->Angle);
  _skinsSelector.SetSkin(&building, value->Skin, false);
  if (auto* const changer = building.Find<IConstructionChangerAfterBuild>()) changer->Change();
  engine::Inject(_container, building);
  value->InstanceId = building.Id();
  if (value->Unique.empty()) {
    value->Unique = NewUnique(_data);
    _data.Save();
  }
  _buildNow.Fire(building, *value);
  return _view->GetBuilding(value->InstanceId);
}

void NewBuild::Build(const NewBuildValue& value) {
  const auto record = std::make_shared<NewBuildValue>(value);
  if (CreateConstruction(record)) _data.AddAndSave(record);
}

void NewBuild::Refresh() {
  if (!_data.IsChanged()) return;
  _cache = {};
  _supports.reset();
}

bool NewBuild::IsCan(int instanceId, const std::vector<std::string>& forbidden) {
  Refresh();
  const NewBuildData::AsItStood whole(_data);
  const NewBuildRecord value = _data.Get(instanceId);
  if (!value || std::find(forbidden.begin(), forbidden.end(), value->Uid) != forbidden.end()) return false;
  if (!_supports) _supports.emplace(_data.GetAll(), _constructions, _settings);
  if (_supports->IsNeeded(*value)) return false;
  const NewConstructionsValue* const row = _constructions.Get(value->Uid);
  const auto checker = row ? _checkers.find(row->Type) : _checkers.end();
  return checker == _checkers.end() ||
         checker->second->IsCan(*value, *row, _view->GetBuilding(instanceId), *_supports);
}

bool NewBuild::IsCanDestroy(int instanceId) {
  return !_data.IsLifted(instanceId) && IsCan(instanceId, _constructions.ForbiddenForDestroy);
}

bool NewBuild::IsCanReplace(int instanceId) { return IsCan(instanceId, _constructions.ForbiddenForReplace); }

bool NewBuild::IsCanRenew(int instanceId, const std::string& newer) {
  if (IsCanDestroy(instanceId)) return true;
  const NewBuildRecord value = _data.Get(instanceId);
  const engine::Object* const building = _view->GetBuilding(instanceId);
  const engine::Object* const original = _constructionSource->GetConstructionPrefab(newer);
  if (!value || !building || !original || _data.GetSize(value->Uid) != _data.GetSize(newer)) return false;
  return original->FindBelow<WallMarker>() || CheckWallForDestroy(_data, _settings).CheckDecor(building);
}

void NewBuild::Destroy(int instanceId) {
  _view->DestroyBuilding(instanceId);
  _data.RemoveAndSave(instanceId);
}

bool NewBuild::Paint(const std::string& uid, const std::string& skin) {
  bool isPainted = false;
  for (const NewBuildRecord& each : _data.GetAll()) {
    if (each->Uid != uid) continue;
    each->Skin = skin;
    _skinsSelector.SetSkin(_view->GetBuilding(each->InstanceId), skin, false);
    isPainted = true;
  }
  if (isPainted) _data.Save();
  return isPainted;
}

void NewBuild::Rotate(int instanceId) {
  const NewBuildRecord value = _data.Get(instanceId);
  const NewConstructionsValue* const row = value ? _constructions.Get(value->Uid) : nullptr;
  if (!row) return;
  const std::vector<float> angles = _settings.GetAngles(row->Type);
  if (angles.empty()) return;
  const auto angle = std::find_if(angles.begin(), angles.end(),
                                  [&](float each) { return core::MathUtils::IsNear(each, value->Angle.y); });
  if (angle == angles.end()) return engine::LogError("Чегой то нет углов поворота для " + value->Uid);
  value->Angle.y = angle + 1 == angles.end() ? angles.front() : *(angle + 1);
  _view->Rotate(instanceId, value->Angle.y);
  _data.Save();
}

bool NewBuild::Hit(int instanceId) {
  if (!IsCanDestroy(instanceId)) return false;
  ++_data.Get(instanceId)->Hits;
  _data.Save();
  return true;
}

bool NewBuild::Chop(int instanceId) {
  if (!IsCanDestroy(instanceId)) return false;
  _data.Get(instanceId)->Blows.push_back(engine::clock::Game());
  return true;
}

/// The hits of raiders or those of the player's own axe, whichever are more.
int NewBuild::GetHits(int instanceId) {
  constexpr double kForgotten = 60;  // seconds
  const NewBuildRecord value = _data.Get(instanceId);
  if (!value) return 0;
  std::erase_if(value->Blows, [](double blow) { return engine::clock::Game() - blow > kForgotten; });
  return std::max(value->Hits, static_cast<int>(value->Blows.size()));
}

NewBuildings NewBuild::GetAllBuildings() {
  Refresh();
  if (!_cache.empty()) return _cache;
  std::vector<NewBuildFullValue> all;
  for (const NewBuildRecord& value : _data.GetAll())
    if (const NewConstructionsValue* const row = _constructions.Get(value->Uid))
      all.push_back({value, _view->GetBuilding(value->InstanceId), row->Type});
  return _cache = NewBuildings(std::move(all));
}

void NewBuild::LeaveOut() {
  const auto leaveOut = [this](const NewBuildRecord& value, const std::string& why) {
    engine::LogWarning("Left out of the dove: " + value->Uid + why);
    _data.SetAside(value);
  };
  const auto isKnown = [this](const NewBuildRecord& value) {
    return _constructionSource->GetConstructionPrefab(value->Uid) != nullptr;
  };
  const auto hasPlace = [](const NewBuildRecord& value) {
    return glm::length(value->Position) < 1000 && glm::length(value->Angle) < 1000;
  };
  for (const NewBuildRecord& value : NewBuildRecords(_data.GetAll()))
    if (!isKnown(value))
      leaveOut(value, ", which is unknown");
    else if (!hasPlace(value))
      leaveOut(value, ", whose place makes no sense");
  for (const NewBuildRecord& value : NewBuildRecords(_data.GetAside()))
    if (isKnown(value) && hasPlace(value) && _data.HasRoom(*value)) _data.TakeBack(value);
  const SupportGraph supports(_data.GetAll(), _constructions, _settings);
  for (const NewBuildRecord& value : NewBuildRecords(_data.GetAll()))
    if (supports.IsHanging(*value)) leaveOut(value, ", which hangs in the air");
}

bool NewBuild::Load(const std::string& key) {
  _data.Init(key);
  LeaveOut();
  const NewBuildRecords records = _data.GetAll();
  for (const NewBuildRecord& value : records) CreateConstruction(value);
  _cache = {};  // a listener may have filled the cache when only half of the dove stood
  return !records.empty();
}

}  // namespace game::construction
