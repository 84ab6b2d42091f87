// Which islands, home anchors and regions of the map are open to the player, with a count of visits to each.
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
  /// Counts a visit if the place is open. Returns whether it is.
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
  // The next two functions do nothing for a place that was added before.
  void AddAnchor(const PlaceInt& anchor);
  void AddRegion(const PlaceInt& region);
  const PlaceInt* GetAnchor(int anchor) const;  // null if unknown
  const PlaceInt* GetRegion(int region) const;
  void SetRegionOpen(int region);  // ignores an unknown region
  /// Counts a visit to the anchor and to the region, as far as they are open. Returns whether both are open.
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
  /// Sets all places as a new player finds them.
  void Clear();

  /// The caller has to call `Save` after changing the places.
  AvailablePlaces& Places();
  /// Null for an island that the player's save doesn't have yet.
  const PlaceIndex* GetIsland(const core::Index& island) { return Find(island); }
  bool IslandIsOpen(const core::Index& island);
  bool VisitIsland(const core::Index& island);
  bool RegionIsOpen(int region);
  /// Adds the island if the player's save doesn't have it yet.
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
