// What the dove is built of: one record for each construction. Whether there is room is decided from these
// records and the table of sizes alone, not from the scene.
#pragma once

#include "engine/base/Fields.hpp"
#include "game/save/DataService.hpp"

namespace game::construction {

enum class NewConstructionTypes { Floor, Wall, Pillar, Ordinary, InWater, WallDecor, FloorHalf, BigLadder };
NAMES(NewConstructionTypes, Floor, Wall, Pillar, Ordinary, InWater, WallDecor, FloorHalf, BigLadder)
using Types = std::vector<NewConstructionTypes>;

struct NewConstructionsValue {
  std::string Uid;
  NewConstructionTypes Type = NewConstructionTypes::Ordinary;
  glm::vec3 Size{1};  // unturned, in metres
  FIELDS(NewConstructionsValue, Uid, Type, Size)
};

struct NewConstructions {
  std::vector<NewConstructionsValue> List;
  FIELDS(NewConstructions, List)

  const NewConstructionsValue* Get(
      const std::string& uid) const;  // none, and a line in the log, without a row
};

struct NewBuildValue {
  int InstanceId = 0;  // of its object in this run
  std::string Uid;
  glm::vec3 Position{0}, Angle{0};
  std::string Skin;
  int Hits = 0;
  std::string Unique;  // for good
  FIELDS(NewBuildValue, InstanceId, Uid, Position, Angle, Skin, Hits, Unique)
};

/// A construction as queries answer it.
struct NewBuildFullValue {
  NewBuildValue Value;
  NewConstructionTypes Type;
};

class NewBuildData {
 public:
  NewBuildData(save::IDataService& dataService, const NewConstructions& constructions)
      : _dataService(dataService), _constructions(constructions) {}

  /// The dove of this name: "ordinary_build" or "sandbox_build". Empty when none is stored.
  void Init(const std::string& key);
  void AddAndSave(const NewBuildValue& value);
  std::vector<NewBuildFullValue> GetAll() const;

  /// A construction of these types overlaps the box around `position`. The box reaches its whole height down,
  /// and half of it up.
  bool IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const;

 private:
  struct NewBuildList {
    std::vector<NewBuildValue> Data1;
    FIELDS(NewBuildList, Data1)
  };

  save::IDataService& _dataService;
  const NewConstructions& _constructions;
  std::string _key;
  NewBuildList _list;
};

}  // namespace game::construction
