#include "game/map/IslandsSystem.hpp"

#include <algorithm>
#include <iterator>

#include "engine/base/Log.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::map {
namespace {

void TellLost(int anchor) {
  engine::LogError("[IslandsSystem] can't find island with anchor = " + std::to_string(anchor));
}

}  // namespace

bool ModelIsland::IsKnown(const save::GameDataSaver& story) const {
  return (Event.empty() || story.Contain(Event)) && (Until.empty() || !story.Contain(Until));
}

void IslandsSystem::AfterLoad() {
  std::ranges::copy_if(_points, std::back_inserter(_islands),
                       [](const ModelIsland& point) { return point.Point == core::MapPointType::Island; });
}

const ModelIsland* IslandsSystem::Find(const core::MapPoint& point) const {
  const auto found = std::ranges::find_if(
      _points, [&](const ModelIsland& each) { return each.Point == point.Type && each.Id == point.Id; });
  return found == _points.end() ? nullptr : &*found;
}

const ModelIsland& IslandsSystem::GetModelIsland(const core::Index& island) const {
  static const ModelIsland kNone;
  if (const ModelIsland* const model = Find({core::MapPointType::Island, island.Island})) return *model;
  engine::LogError("[IslandsSystem] can't find model with index == " + island.GetUid() +
                   "\nReturn first island.");
  return _islands.empty() ? kNone : _islands.front();
}

int IslandsSystem::GetAnchor(const core::Index& island) const {
  const ModelIsland* const model = Find({core::MapPointType::Island, island.Island});
  return model ? model->Anchor : 0;
}

std::vector<core::Index> IslandsSystem::GetIslandsFromAnchor(int anchor) const {
  std::vector<core::Index> islands;
  for (const ModelIsland& island : _islands)
    if (island.Anchor == anchor) islands.push_back(island.Island());
  if (islands.empty()) TellLost(anchor);
  return islands;
}

std::vector<core::Index> IslandsSystem::GetAllIslands() const {
  std::vector<core::Index> islands;
  std::ranges::transform(_islands, std::back_inserter(islands), &ModelIsland::Island);
  return islands;
}

std::vector<const ModelIsland*> IslandsSystem::GetModelsIsland(const std::string& quest) const {
  std::vector<const ModelIsland*> islands;
  for (const ModelIsland& island : _islands)
    if (!quest.empty() && island.QuestForOpen == quest) islands.push_back(&island);
  return islands;
}

int IslandsSystem::GetRegion(int anchor) const {
  const auto island = std::ranges::find(_islands, anchor, &ModelIsland::Anchor);
  if (island != _islands.end()) return island->Region;
  TellLost(anchor);
  return 0;
}

std::vector<int> IslandsSystem::GetAnchorsFromRegion(int region) const {
  std::vector<int> anchors;
  for (const ModelIsland& island : _islands)
    if (island.Region == region && std::ranges::find(anchors, island.Anchor) == anchors.end())
      anchors.push_back(island.Anchor);
  return anchors;
}

glm::vec2 IslandsSystem::GetCenter(const core::MapPoint& point) const {
  const ModelIsland* const model = Find(point);
  return model ? model->Center : glm::vec2(0);
}

}  // namespace game::map
