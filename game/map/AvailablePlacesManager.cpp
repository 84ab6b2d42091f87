#include "game/map/AvailablePlacesManager.hpp"

#include "engine/base/Log.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/world/IslandsGenerator.hpp"

namespace game::map {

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

PlaceIndex* AvailablePlacesManager::Find(const core::Index& island) {
  if (!_places) Load();
  const auto found = std::ranges::find(_places->_islands, island, &PlaceIndex::Uid);
  return found == _places->_islands.end() ? nullptr : &*found;
}

bool AvailablePlacesManager::IslandIsOpen(const core::Index& island) {
  if (const PlaceIndex* const place = Find(island)) return place->Open();
  engine::LogError("не найден остров " + island.GetUid() + " в доступных местах");
  return false;
}

bool AvailablePlacesManager::RegionIsOpen(int region) {
  if (!_places) Load();
  const auto found = std::ranges::find(_places->_regions, region, &PlaceInt::Uid);
  return found != _places->_regions.end() && found->Open();
}

bool AvailablePlacesManager::VisitIsland(const core::Index& island) {
  PlaceIndex* const place = Find(island);
  const bool isOpen = place && place->Visit();
  Save();
  return isOpen;
}

void AvailablePlacesManager::TryOpenIsland(std::string quest) {
  for (const ModelIsland& island : _islandsSystem.Islands()) {
    if (quest.empty() || island.QuestForOpen != quest) continue;
    if (PlaceIndex* const place = Find(island.Island()))
      place->Unlock();
    else
      _places->_islands.emplace_back(island.Island(), true);
    Save();
    _islandsGenerator.UpdateMarkers();
  }
}

}  // namespace game::map
