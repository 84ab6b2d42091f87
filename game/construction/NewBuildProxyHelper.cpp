#include "game/construction/NewBuildProxyHelper.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/physics/Collider.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/enemies/MapHelper.hpp"

namespace game::construction {
namespace {

using enum NewConstructionTypes;

constexpr float kMinRadiusForShark = 6;

template <class Test>
std::vector<NewBuildFullValue> Filter(const NewBuildings& all, Test test) {
  std::vector<NewBuildFullValue> found;
  std::copy_if(all.begin(), all.end(), std::back_inserter(found), test);
  return found;
}

bool IsFloor(const NewBuildFullValue& each) {
  return each.Type == Floor || each.Type == InWater || each.Type == FloorHalf;
}

}  // namespace

NewBuildProxyHelper::NewBuildProxyHelper() { enemies::MapHelper::GridSize = _settings.Grid; }

std::optional<NewBuildFullValue> NewBuildProxyHelper::Get(int instanceId) const {
  for (const NewBuildFullValue& each : GetAll())
    if (each.Value->InstanceId == instanceId) return each;
  return std::nullopt;
}

bool NewBuildProxyHelper::IsItemInNormalModeBuilded(const std::string& uid) const {
  if (!core::SaveSwitches::SandboxEnabled) return IsBuild(uid);
  return std::ranges::any_of(_saver.Read(NewBuildSaver::kOrdinary),
                             [&](const NewBuildRecord& each) { return each->Uid == uid; });
}

int NewBuildProxyHelper::Count(const std::string& uid) const {
  const NewBuildings all = GetAll();
  return int(std::count_if(all.begin(), all.end(),
                           [&](const NewBuildFullValue& each) { return each.Value->Uid == uid; }));
}

std::vector<NewBuildFullValue> NewBuildProxyHelper::GetOrdinary() const {
  return Filter(GetAll(), [](const NewBuildFullValue& each) { return each.Type == Ordinary; });
}

std::vector<NewBuildFullValue> NewBuildProxyHelper::GetWater() const { return Filter(GetAll(), IsFloor); }

std::vector<NewBuildFullValue> NewBuildProxyHelper::GetFreeWaterConstructions() const {
  return Filter(GetAll(), [this](const NewBuildFullValue& each) {
    return IsFloor(each) &&
           !IsDataCollide({0.5f, 1.25f, 0.5f}, each.Value->Position, _settings.OrdinaryGroup);
  });
}

float NewBuildProxyHelper::GetLength(int axis) const {
  float length = kMinRadiusForShark;
  for (const NewBuildFullValue& each : GetAll())
    if (IsFloor(each)) length = std::max(length, std::abs(each.Value->Position[axis]));
  return length;
}

float NewBuildProxyHelper::GetRadiusForShark(const glm::vec3&) const {
  return GetDoveRadius() + kMinRadiusForShark;
}

BuildingHitResult NewBuildProxyHelper::Hit(int instanceId, bool (INewBuild::*hit)(int)) {
  if (!IsCanDestroy(instanceId)) return BuildingHitResult::Forbidden;
  if (!(_newBuild.*hit)(instanceId)) return BuildingHitResult::NotAllowed;
  if (GetHits(instanceId) < _settings.HitsForDestroy) return BuildingHitResult::Hit;
  Destroy(instanceId);
  return BuildingHitResult::Destroy;
}

void NewBuildProxyHelper::Destroy(int instanceId) {
  const auto building = Get(instanceId);
  if (!building) return engine::LogError("Постройка не найдена");
  if (!IsCanDestroy(instanceId)) return;
  if (engine::Object* const object = building->Object) {
    for (IDestroyable* const part : object->FindAllBelow<IDestroyable>()) part->OnRemoved();
    const auto* const box = object->Find<engine::BoxCollider>();
    _woodChop->Show(object->Position() + (box ? box->GetCenter() : glm::vec3(0)));
  }
  _newBuild.Destroy(instanceId);
}

void NewBuildProxyHelper::Destroy(const engine::Object* building) {
  if (building) Destroy(building->Id());
}

}  // namespace game::construction
