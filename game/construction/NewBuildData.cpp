#include "game/construction/NewBuildData.hpp"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/base/Log.hpp"

namespace game::construction {
namespace {

constexpr const char* kSaveKey = "save.data.list.new.build.";

bool IsTurnedAside(const NewBuildValue& value) {
  return std::abs(value.Angle.y - 90) < 1e-3f || std::abs(value.Angle.y - 270) < 1e-3f;
}

bool Overlap(const glm::vec3& probe, const glm::vec3& probeSize, const glm::vec3& place,
             const glm::vec3& size) {
  const glm::vec3 apart = glm::abs(probe - place), reach = (probeSize + size) * 0.5f;
  return apart.x < reach.x && apart.z < reach.z && probe.y - probeSize.y <= place.y + size.y * 0.5f &&
         probe.y + probeSize.y * 0.5f >= place.y - size.y * 0.5f;
}

}  // namespace

const NewConstructionsValue* NewConstructions::Get(const std::string& uid) const {
  const auto row = std::find_if(List.begin(), List.end(),
                                [&](const NewConstructionsValue& each) { return each.Uid == uid; });
  if (row != List.end()) return &*row;
  engine::LogError("Добавьте новую конструкцию в NewConstructions " + uid);
  return nullptr;
}

void NewBuildData::Init(const std::string& key) {
  _key = kSaveKey + key;
  _list = _dataService.GetObject(_key, NewBuildList());
}

void NewBuildData::AddAndSave(const NewBuildValue& value) {
  _list.Data1.push_back(value);
  _dataService.SetObject(_key, _list);
  _dataService.Save(false);
}

std::vector<NewBuildFullValue> NewBuildData::GetAll() const {
  std::vector<NewBuildFullValue> all;
  for (const NewBuildValue& value : _list.Data1)
    if (const NewConstructionsValue* row = _constructions.Get(value.Uid)) all.push_back({value, row->Type});
  return all;
}

bool NewBuildData::IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const {
  return std::any_of(_list.Data1.begin(), _list.Data1.end(), [&](const NewBuildValue& value) {
    const NewConstructionsValue* const row = _constructions.Get(value.Uid);
    if (!row || std::find(types.begin(), types.end(), row->Type) == types.end()) return false;
    glm::vec3 own = row->Size;
    if (IsTurnedAside(value)) std::swap(own.x, own.z);
    return Overlap(position, size, value.Position, own);
  });
}

}  // namespace game::construction
