// Which islands, home anchors and regions of the map the player may go to, and how often they were there.
#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/map/IslandsSystem.hpp"

namespace game::world {
class IslandsGenerator;
}

namespace game::map {

template <class T>
class Place {
 public:
  Place() = default;
  Place(T uid, bool open, int visitCount = 0) : _open(open), _visitCount(visitCount), _uid(uid) {}

  const T& Uid() const { return _uid; }
  bool Open() const { return _open; }
  int VisitCount() const { return _visitCount; }
  void Unlock() { _open = true; }
  /// A closed one isn't visited. Answers whether it was.
  bool Visit() {
    if (_open) ++_visitCount;
    return _open;
  }

 private:
  bool _open = false;
  int _visitCount = 0;
  T _uid{};
  FIELDS(Place, _open, _visitCount, _uid)
};
using PlaceInt = Place<int>;  // an anchor or a region
using PlaceIndex = Place<core::Index>;

struct AvailablePlaces {
  // None of them twice.
  void AddAnchor(const PlaceInt& anchor);
  void AddRegion(const PlaceInt& region);
  const PlaceInt* GetAnchor(int anchor) const;  // or none
  const PlaceInt* GetRegion(int region) const;
  void SetRegionOpen(int region);  // unless it is unknown
  /// Counts for both, each if it is open. Answers whether both are.
  bool VisitAnchor(int anchor, int region);
  std::vector<int> GetOpenRegions() const;
  std::vector<int> GetAvailableAnchors() const;
  std::vector<int> GetVisitedAnchors() const;

  std::vector<PlaceIndex> _islands;
  std::vector<PlaceInt> _anchors, _regions;
  FIELDS(AvailablePlaces, _islands, _anchors, _regions)
};

class AvailablePlacesManager {
 public:
  AvailablePlacesManager();

  void Load();
  void Save();
  /// As a new player finds them.
  void Clear();

  /// Whoever changes them saves them.
  AvailablePlaces& Places();
  /// None when the player's record is older than the island.
  const PlaceIndex* GetIsland(const core::Index& island) { return Find(island); }
  bool IslandIsOpen(const core::Index& island);
  bool VisitIsland(const core::Index& island);
  bool RegionIsOpen(int region);
  /// Also one that the player's record doesn't have yet.
  void SetIslandOpen(const core::Index& island);
  const std::string& SaveKey() const { return _saveKey; }

 private:
  PlaceIndex* Find(const core::Index& island);
  void TryOpenIsland(std::string quest);

  const IslandsSystem& _islandsSystem = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  world::IslandsGenerator& _islandsGenerator = engine::Bound();
  const std::string _saveKey;
  std::optional<AvailablePlaces> _places;
};

}  // namespace game::map
