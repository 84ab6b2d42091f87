#include "game/map/AvailablePlacesManager.hpp"

#include "engine/base/Log.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/world/IslandsGenerator.hpp"

namespace game::map {
namespace {

template <class Places>
auto* FindIn(Places& places, int uid) {
  const auto found = std::ranges::find(places, uid, &PlaceInt::Uid);
  return found == places.end() ? nullptr : &*found;
}

std::vector<int> UidsOf(const std::vector<PlaceInt>& places, bool (*isMeant)(const PlaceInt&)) {
  std::vector<int> uids;
  for (const PlaceInt& place : places)
    if (isMeant(place)) uids.push_back(place.Uid());
  return uids;
}
bool IsOpen(const PlaceInt& place) { return place.Open(); }

}  // namespace

void AvailablePlaces::AddAnchor(const PlaceInt& anchor) {
  if (!GetAnchor(anchor.Uid())) _anchors.push_back(anchor);
}
void AvailablePlaces::AddRegion(const PlaceInt& region) {
  if (!GetRegion(region.Uid())) _regions.push_back(region);
}
const PlaceInt* AvailablePlaces::GetAnchor(int anchor) const { return FindIn(_anchors, anchor); }
const PlaceInt* AvailablePlaces::GetRegion(int region) const { return FindIn(_regions, region); }

void AvailablePlaces::SetRegionOpen(int region) {
  if (PlaceInt* const place = FindIn(_regions, region)) place->Unlock();
}

bool AvailablePlaces::VisitAnchor(int anchor, int region) {
  const auto visit = [](PlaceInt* place) { return place && place->Visit(); };
  const bool isAnchorOpen = visit(FindIn(_anchors, anchor)), isRegionOpen = visit(FindIn(_regions, region));
  return isAnchorOpen && isRegionOpen;
}

std::vector<int> AvailablePlaces::GetOpenRegions() const { return UidsOf(_regions, IsOpen); }
std::vector<int> AvailablePlaces::GetAvailableAnchors() const { return UidsOf(_anchors, IsOpen); }
std::vector<int> AvailablePlaces::GetVisitedAnchors() const {
  return UidsOf(_anchors, [](const PlaceInt& anchor) { return anchor.Open() && anchor.VisitCount() > 0; });
}

AvailablePlacesManager::AvailablePlacesManager()
    : _saveKey(core::SettingsPrefs::GetKey("AvailablePlacesManager")) {
  engine::Bound<core::TutorialQuestStart>().Listen(this, &AvailablePlacesManager::TryOpenIsland);
}

void AvailablePlacesManager::Load() {
  _places = _dataService.GetObject<AvailablePlaces>(_saveKey);
  if (!_places) Clear();
}

void AvailablePlacesManager::Save() { _dataService.SetObject(_saveKey, *_places); }

void AvailablePlacesManager::Clear() {
  _places.emplace();
  for (const ModelIsland& island : _islandsSystem.Islands())
    _places->_islands.emplace_back(island.Island(), island.Open);
  _places->_anchors = {{1, true, 1}};
  _places->_regions = {{1, true, 1}, {2, false}};
  Save();
}

AvailablePlaces& AvailablePlacesManager::Places() {
  if (!_places) Load();
  return *_places;
}

PlaceIndex* AvailablePlacesManager::Find(const core::Index& island) {
  auto& islands = Places()._islands;
  const auto found = std::ranges::find(islands, island, &PlaceIndex::Uid);
  return found == islands.end() ? nullptr : &*found;
}

bool AvailablePlacesManager::IslandIsOpen(const core::Index& island) {
  if (const PlaceIndex* const place = Find(island)) return place->Open();
  engine::LogError("не найден остров " + island.GetUid() + " в доступных местах");
  return false;
}

bool AvailablePlacesManager::RegionIsOpen(int region) {
  const PlaceInt* const place = Places().GetRegion(region);
  return place && place->Open();
}

bool AvailablePlacesManager::VisitIsland(const core::Index& island) {
  PlaceIndex* const place = Find(island);
  const bool isOpen = place && place->Visit();
  Save();
  return isOpen;
}

void AvailablePlacesManager::SetIslandOpen(const core::Index& island) {
  if (PlaceIndex* const place = Find(island))
    place->Unlock();
  else
    _places->_islands.emplace_back(island, true);
}

void AvailablePlacesManager::TryOpenIsland(std::string quest) {
  for (const ModelIsland* const island : _islandsSystem.GetModelsIsland(quest)) {
    SetIslandOpen(island->Island());
    Save();
    _islandsGenerator.UpdateMarkers();
  }
}

}  // namespace game::map
