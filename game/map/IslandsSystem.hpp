// The places of the map, a row each in the table "map-points": where they are, and around which anchor of the
// home dove an island lies.
#pragma once

#include "game/core/PlayerPosition.hpp"
#include "game/world/IslandModel.hpp"

namespace game::save {
class GameDataSaver;
}
namespace game::map {

struct ModelIsland {
  core::MapPointType Point = core::MapPointType::Island;
  int Id = 0;
  // To the east and to the north, in units of the map; `Pier` is where boats land, `Size` its radius.
  glm::vec2 Center{0}, Pier{0};
  float Size = 0;
  int Region = 0, Anchor = 0;
  bool Open = false;         // from the start
  std::string QuestForOpen;  // else it opens when this one begins
  // Events of the story, or "": nobody knows of this place before the one, and the other takes it away.
  std::string Event, Until;
  std::string MarkerIcon;
  world::IslandTypes Type = world::IslandTypes::Sandbank;
  FIELDS(ModelIsland, Point, Id, Center, Pier, Size, Region, Anchor, Open, QuestForOpen, Event, Until,
         MarkerIcon, Type)

  core::Index Island() const { return {1, Id}; }
  bool IsKnown(const save::GameDataSaver& story) const;
};

class IslandsSystem {
 public:
  void AfterLoad();
  void Clear() {
    _points.clear();
    _islands.clear();
  }

  const std::vector<ModelIsland>& Points() const { return _points; }
  const std::vector<ModelIsland>& Islands() const { return _islands; }
  int GetMaxIslands() const { return static_cast<int>(_islands.size()); }
  const ModelIsland* Find(const core::MapPoint& point) const;  // or none
  /// The first one stands in for an unknown island, which the log tells.
  const ModelIsland& GetModelIsland(const core::Index& island) const;
  int GetAnchor(const core::Index& island) const;  // 0 for an unknown one
  std::vector<core::Index> GetIslandsFromAnchor(int anchor) const;
  std::vector<core::Index> GetAllIslands() const;
  std::vector<const ModelIsland*> GetModelsIsland(const std::string& quest) const;  // that it opens
  int GetRegion(int anchor) const;                                                  // 0 for an unknown one
  std::vector<int> GetAnchorsFromRegion(int region) const;                          // each once
  /// Where a place lies on the map, or (0, 0).
  glm::vec2 GetCenter(const core::MapPoint& point) const;

 private:
  std::vector<ModelIsland> _points, _islands;
  FIELDS(IslandsSystem, _points)
};

}  // namespace game::map
