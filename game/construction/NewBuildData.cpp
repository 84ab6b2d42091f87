#include "game/construction/NewBuildData.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/base/Log.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {
namespace {

constexpr float kTolerance = 0.25f;
constexpr float kTouch = 0.01f;  // metres that touching boxes may overlap; stored positions are a little off

bool AreEqual(const glm::vec3& a, const glm::vec3& b) { return glm::distance(a, b) < 1e-5f; }

/// Whether a dove can have only one construction of this kind.
bool IsSingle(const std::string& uid) { return uid == "LeadersBoard" || uid == "LotteryBox"; }

/// Only pieces of the same layer can be in each other's way: things stand on floors, and decorations hang on
/// walls.
int LayerOf(NewConstructionTypes type) {
  using enum NewConstructionTypes;
  return type == WallDecor ? 2 : type == Floor || type == FloorHalf || type == InWater ? 1 : 0;
}

}  // namespace

void NewConstructions::AfterLoad() {
  for (const NewConstructionsValue& row : List) _rows.try_emplace(row.Uid, &row);
}

const NewConstructionsValue* NewConstructions::Get(const std::string& uid) const {
  const auto row = _rows.find(uid);
  if (row != _rows.end()) return row->second;
  engine::LogError("Добавьте новую конструкцию в NewConstructions " + uid);
  return nullptr;
}

NewBuildRecords NewBuildSaver::Load(const std::string& key) {
  _currentSaveKey = key;
  return Read(key);
}

NewBuildRecords NewBuildSaver::Read(const std::string& key) const {
  NewBuildRecords records;
  for (NewBuildValue& value : _dataService.GetObject(GetSaveKey(key), NewBuildList()).Data1)
    records.push_back(std::make_shared<NewBuildValue>(std::move(value)));
  return records;
}

void NewBuildSaver::Save(const NewBuildRecords& records) {
  if (_currentSaveKey.empty()) return engine::LogError("ключ записи не назначен");
  NewBuildList list;
  for (const NewBuildRecord& record : records) list.Data1.push_back(*record);
  _dataService.SetObject(GetSaveKey(_currentSaveKey), list);
  _dataService.Save(false);
}

void NewBuildSaver::Erase() { _dataService.Delete(GetSaveKey(_currentSaveKey)); }

void NewBuildData::Init(const std::string& key) {
  _list = _saver.Load(key);
  _lifted = nullptr;
  const auto aside = std::ranges::stable_partition(_list, std::logical_not(), &NewBuildValue::IsAside);
  _aside.assign(aside.begin(), aside.end());
  _list.erase(aside.begin(), aside.end());
  RemoveDuplicates();
  _isDataChanged = true;
}

void NewBuildData::RemoveDuplicates() {
  NewBuildRecords kept;
  for (const NewBuildRecord& value : _list) {
    const bool isKnown = std::any_of(kept.begin(), kept.end(), [&](const NewBuildRecord& other) {
      return other->Uid == value->Uid &&
             (IsSingle(value->Uid) ||
              (AreEqual(other->Position, value->Position) && AreEqual(other->Angle, value->Angle)));
    });
    if (isKnown)
      engine::LogWarning("The dove holds " + value->Uid + " twice; one is left out");
    else if (value->Uid != "-")  // "-" marks removed constructions
      kept.push_back(value);
  }
  _list = std::move(kept);
}

void NewBuildData::AddAndSave(const NewBuildRecord& value) {
  _list.push_back(value);
  Save();
}

NewBuildRecords NewBuildData::GetStored() const {
  NewBuildRecords all = _list;
  if (_lifted) all.push_back(_lifted);
  all.insert(all.end(), _aside.begin(), _aside.end());
  return all;
}

void NewBuildData::Save() {
  _saver.Save(GetStored());
  _isDataChanged = true;
}

void NewBuildData::RemoveAndSave(int instanceId) {
  if (const NewBuildRecord value = Get(instanceId)) {
    std::erase(_list, value);
    Save();
  }
}

void NewBuildData::SetAside(const NewBuildRecord& value) {
  std::erase(_list, value);
  _aside.push_back(value);
  value->IsAside = true;
  _isDataChanged = true;
}

void NewBuildData::TakeBack(const NewBuildRecord& value) {
  std::erase(_aside, value);
  _list.push_back(value);
  value->IsAside = false;
  _isDataChanged = true;
}

bool NewBuildData::HasRoom(const NewBuildValue& value) const {
  const NewConstructionsValue* const row = _constructions.Get(value.Uid);
  const auto roomOf = [](const NewConstructionsValue& piece, float angle) {
    return glm::max(TurnedSize(piece.Size, angle) - 0.3f, 0.02f);  // neighbours may lean on each other
  };
  return std::ranges::none_of(_list, [&](const NewBuildRecord& each) {
    if (each->Uid == value.Uid && IsSingle(value.Uid)) return true;
    const NewConstructionsValue* const other = _constructions.Get(each->Uid);
    if (!row || !other || LayerOf(row->Type) != LayerOf(other->Type)) return false;
    const bool areHalves = row->Type == other->Type && row->Type == NewConstructionTypes::FloorHalf;
    if (areHalves && core::MathUtils::IsNear(std::abs(each->Angle.y - value.Angle.y), 180)) return false;
    const bool isThere =
        row->Type == other->Type && glm::distance(each->Position, value.Position) < kTolerance;
    return isThere || CheckCollide(value.Position, each->Position,
                                   roomOf(*row, value.Angle.y) + roomOf(*other, each->Angle.y));
  });
}

void NewBuildData::Lift(const NewBuildRecord& value) {
  std::erase(_list, value);
  _lifted = value;
  _isDataChanged = true;
}

void NewBuildData::PutDown() {
  if (const NewBuildRecord value = std::exchange(_lifted, nullptr)) AddAndSave(value);
}

bool NewBuildData::IsKnown(const std::string& unique) const {
  return std::ranges::any_of(GetStored(), [&](const NewBuildRecord& each) { return each->Unique == unique; });
}

void NewBuildData::Erase() {
  _saver.Erase();
  _isDataChanged = true;
}

bool NewBuildData::IsBuilding(const engine::Object& object) const {
  return std::any_of(_list.begin(), _list.end(),
                     [&](const NewBuildRecord& each) { return each->InstanceId == object.Id(); });
}

NewBuildRecord NewBuildData::Get(int instanceId) const {
  for (const NewBuildRecord& each : _list)
    if (each->InstanceId == instanceId) return each;
  engine::LogError("Затребована несуществующая постройка. Это очень плохо");
  return nullptr;
}

const NewConstructionsValue* NewBuildData::RowOf(const NewBuildValue& value, const Types& types) const {
  const NewConstructionsValue* const row = _constructions.Get(value.Uid);
  return row && std::find(types.begin(), types.end(), row->Type) != types.end() ? row : nullptr;
}

template <class Test>
NewBuildRecords NewBuildData::Find(const Types& types, Test test, bool onlyFirst) const {
  NewBuildRecords found;
  for (const NewBuildRecord& each : _list)
    if (const NewConstructionsValue* const row = RowOf(*each, types))
      if (test(*each, TurnedSize(row->Size, each->Angle.y))) {
        found.push_back(each);
        if (onlyFirst) break;
      }
  return found;
}

NewBuildRecords NewBuildData::GetAllType(const Types& types) const {
  return Find(types, [](const NewBuildValue&, const glm::vec3&) { return true; });
}

glm::vec3 NewBuildData::GetSize(const std::string& uid) const {
  const NewConstructionsValue* const row = _constructions.Get(uid);
  return row ? row->Size : glm::vec3(0);
}

NewBuildRecords NewBuildData::GetAll(const glm::vec3& position, NewConstructionTypes type) const {
  return Find({type}, [&](const NewBuildValue& each, const glm::vec3&) {
    return glm::distance(each.Position, position) < kTolerance;
  });
}

NewBuildRecord NewBuildData::Get(const glm::vec3& position, NewConstructionTypes type) const {
  const NewBuildRecords all = GetAll(position, type);
  return all.empty() ? nullptr : all.front();
}

int NewBuildData::Count(const glm::vec3& position, NewConstructionTypes type) const {
  return static_cast<int>(GetAll(position, type).size());
}

bool NewBuildData::Check(const glm::vec3& position, const Types& types) const {
  const auto isThere = [&](const NewBuildValue& each, const glm::vec3&) {
    return glm::distance(each.Position, position) <= kTolerance;
  };
  return !Find(types, isThere, true).empty();
}

bool NewBuildData::CheckCollide(const glm::vec3& pos1, const glm::vec3& pos2, const glm::vec3& size1,
                                const glm::vec3& size2) {
  return glm::all(glm::lessThan(glm::abs(pos1 - pos2), (size1 + size2) * 0.5f - kTouch));
}

bool NewBuildData::CheckCollide(const glm::vec3& point, const glm::vec3& center, const glm::vec3& size) {
  return glm::all(glm::lessThan(glm::abs(point - center), size * 0.5f));
}

bool NewBuildData::IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const {
  const auto overlaps = [&](const NewBuildValue& each, const glm::vec3& own) {
    return CheckCollide(position, each.Position, size, own);
  };
  return !Find(types, overlaps, true).empty();
}

bool NewBuildData::IsDataCollide(const glm::vec3& size, const glm::vec3& position, NewBuildRecords& collide,
                                 const Types& types) const {
  for (const NewConstructionTypes type : types) {
    collide = Find({type}, [&](const NewBuildValue& each, const glm::vec3& own) {
      return CheckCollide(position, each.Position, own) || CheckCollide(each.Position, position, size) ||
             CheckCollide(position, each.Position, size, own);
    });
    if (!collide.empty()) return true;
  }
  return false;
}

bool NewBuildData::IsDataRayCast(const glm::vec3& position, const Types& types) const {
  const auto holds = [&](const NewBuildValue& each, const glm::vec3& own) {
    return CheckCollide(position, each.Position, own);
  };
  return !Find(types, holds, true).empty();
}

}  // namespace game::construction
