// The constructions of the player's dove, one record for each. The checks for room here use only these
// records and the table of sizes, not the scene.
#pragma once

#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/base/Fields.hpp"
#include "engine/container/Bound.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/DataService.hpp"

namespace game::construction {

enum class NewConstructionTypes { Floor, Wall, Pillar, Ordinary, InWater, WallDecor, FloorHalf, BigLadder };
NAMES(NewConstructionTypes, Floor, Wall, Pillar, Ordinary, InWater, WallDecor, FloorHalf, BigLadder)
using Types = std::vector<NewConstructionTypes>;

struct NewConstructionsValue {
  std::string Uid;
  NewConstructionTypes Type = NewConstructionTypes::Ordinary;
  glm::vec3 Size{1};   // unturned, in metres
  bool IsLow = false;  // afloat, but lower than the deck: nothing stands on it
  FIELDS(NewConstructionsValue, Uid, Type, Size, IsLow)
};

struct NewConstructions {
  std::vector<NewConstructionsValue> List;
  std::vector<std::string> ForbiddenForDestroy, ForbiddenForReplace;
  FIELDS(NewConstructions, List, ForbiddenForDestroy, ForbiddenForReplace)

  void AfterLoad();
  /// The row of a construction. None, and a line in the log, when there is no row.
  const NewConstructionsValue* Get(const std::string& uid) const;

 private:
  std::unordered_map<std::string, const NewConstructionsValue*> _rows;  // by uid, to find them quickly
};

struct NewBuildValue {
  int InstanceId = 0;  // the id of its object in this run
  std::string Uid;
  glm::vec3 Position{0}, Angle{0};  // where its object stands; degrees
  std::string Skin;
  int Hits = 0;          // of raiders
  std::string Unique;    // an id that never changes
  bool IsAside = false;  // the construction isn't shown, because it can't stand there now
  FIELDS(NewBuildValue, InstanceId, Uid, Position, Angle, Skin, Hits, Unique, IsAside)

  std::vector<double> Blows;  // of the player's axe: when each fell, in game time
};
/// Everybody shares a construction's record. Turning, moving or hitting the construction changes the record
/// in place.
using NewBuildRecord = std::shared_ptr<NewBuildValue>;
using NewBuildRecords = std::vector<NewBuildRecord>;

/// A construction with its object in the scene and its type.
struct NewBuildFullValue {
  NewBuildRecord Value;
  engine::Ref<engine::Object> Object;
  NewConstructionTypes Type;
};

/// Stores one dove under each name.
class NewBuildSaver {
 public:
  static constexpr const char *kOrdinary = "ordinary_build", *kSandbox = "sandbox_build";

  static std::string GetSaveKey(const std::string& key) { return "save.data.list.new.build." + key; }
  /// The records of a stored dove, or none. `Save` and `Erase` work on the dove that was loaded last.
  NewBuildRecords Load(const std::string& key);
  /// Like `Load`, but `Save` and `Erase` stay with the dove that was loaded before.
  NewBuildRecords Read(const std::string& key) const;
  void Save(const NewBuildRecords& records);
  void Erase();

 private:
  struct NewBuildList {
    std::vector<NewBuildValue> Data1;
    FIELDS(NewBuildList, Data1)
  };

  core::IDataService& _dataService = engine::Bound();
  std::string _currentSaveKey;
};

class NewBuildData {
 public:
  /// Loads the dove of this name and leaves out duplicates.
  void Init(const std::string& key);
  void AddAndSave(const NewBuildRecord& value);
  void Save();
  void RemoveAndSave(int instanceId);
  /// Keeps a record that this dove can't show. It stays stored, and a later load may take it back.
  void SetAside(const NewBuildRecord& value);
  void TakeBack(const NewBuildRecord& value);
  const NewBuildRecords& GetAside() const { return _aside; }
  /// Whether no other construction is in the way of this one.
  bool HasRoom(const NewBuildValue& value) const;

  /// Takes a construction out of the way while the player carries it. It stays stored where it stood.
  void Lift(const NewBuildRecord& value);
  /// Makes the carried construction part of the dove again, as the last one in the list.
  void PutDown();
  bool IsLifted(int instanceId) const { return _lifted && _lifted->InstanceId == instanceId; }
  /// While such an object exists, the carried construction counts as standing where it was.
  class AsItStood {
   public:
    explicit AsItStood(NewBuildData& data) : _data(data) {
      if (data._lifted) data._list.push_back(data._lifted);
    }
    AsItStood(const AsItStood&) = delete;
    ~AsItStood() {
      if (_data._lifted) _data._list.pop_back();
    }

   private:
    NewBuildData& _data;
  };
  void Erase();

  bool IsEmpty() const { return _list.empty(); }
  /// Whether the dove has changed since the last call.
  bool IsChanged() { return std::exchange(_isDataChanged, false); }
  bool IsBuilding(const engine::Object& object) const;

  const NewBuildRecords& GetAll() const { return _list; }
  /// Whether a construction has this id, also one that is carried or put aside.
  bool IsKnown(const std::string& unique) const;
  NewBuildRecord Get(int instanceId) const;  // null, and a line in the log, for an unknown id
  NewBuildRecords GetAllType(const Types& types) const;
  glm::vec3 GetSize(const std::string& uid) const;

  // What stands closer than 0.25 metres to a point. `Check` also counts what is exactly that far.
  NewBuildRecord Get(const glm::vec3& position, NewConstructionTypes type) const;
  NewBuildRecords GetAll(const glm::vec3& position, NewConstructionTypes type) const;
  int Count(const glm::vec3& position, NewConstructionTypes type) const;
  bool Check(const glm::vec3& position, const Types& types) const;

  /// Whether a construction of these types overlaps the box around `position`. A construction that only
  /// touches the box doesn't count.
  bool IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const;
  /// Fills `collide` with constructions of a single type: the first of `types` of which any overlaps the box,
  /// has its middle in it, or holds the middle of the box.
  bool IsDataCollide(const glm::vec3& size, const glm::vec3& position, NewBuildRecords& collide,
                     const Types& types) const;
  /// Whether the point lies inside a construction of these types.
  bool IsDataRayCast(const glm::vec3& position, const Types& types) const;
  /// Whether two boxes overlap.
  static bool CheckCollide(const glm::vec3& pos1, const glm::vec3& pos2, const glm::vec3& size1,
                           const glm::vec3& size2);
  static bool CheckCollide(const glm::vec3& point, const glm::vec3& center, const glm::vec3& size);

 private:
  void RemoveDuplicates();
  NewBuildRecords GetStored() const;
  /// The table's row when the record is of one of these types.
  const NewConstructionsValue* RowOf(const NewBuildValue& value, const Types& types) const;
  /// The records of these types for which `test(record, size)` holds. The size is turned as the record is.
  template <class Test>
  NewBuildRecords Find(const Types& types, Test test, bool onlyFirst = false) const;

  NewBuildSaver& _saver = engine::Bound();
  const NewConstructions& _constructions = engine::Bound();
  NewBuildRecords _list, _aside;
  NewBuildRecord _lifted;  // null when the player carries nothing
  bool _isDataChanged = false;
};

}  // namespace game::construction
