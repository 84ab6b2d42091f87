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
  // In units of the map, to the east and to the north. Boats land at `Pier`. `Size` is the island's radius.
  glm::vec2 Center{0}, Pier{0};
  float Size = 0;
  int Region = 0, Anchor = 0;
  bool Open = false;         // from the start
  std::string QuestForOpen;  // the quest whose start opens a closed island
  // Events of the story, or "". `Event` puts the place on the map, `Until` takes it away.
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
  const ModelIsland* Find(const core::MapPoint& point) const;  // null if unknown
  /// For an unknown island it logs an error and returns the first island.
  const ModelIsland& GetModelIsland(const core::Index& island) const;
  int GetAnchor(const core::Index& island) const;  // 0 for an unknown island
  std::vector<core::Index> GetIslandsFromAnchor(int anchor) const;
  std::vector<core::Index> GetAllIslands() const;
  std::vector<const ModelIsland*> GetModelsIsland(const std::string& quest) const;  // those opened by `quest`
  int GetRegion(int anchor) const;                                                  // 0 without an island
  std::vector<int> GetAnchorsFromRegion(int region) const;                          // each anchor once
  /// The middle of a place on the map, or (0, 0) for an unknown place.
  glm::vec2 GetCenter(const core::MapPoint& point) const;

 private:
  std::vector<ModelIsland> _points, _islands;
  FIELDS(IslandsSystem, _points)
};

}  // namespace game::map
