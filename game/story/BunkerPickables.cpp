#include "game/story/BunkerPickables.hpp"

#include <algorithm>
#include <set>

namespace game::story {
namespace {

constexpr const char *kKey = "bunker.once.pickable.key", *kPage = "BunkerDiary";

}  // namespace

void BunkerPickables::CheckPickables(const std::vector<Component>& components,
                                     const std::string& currentBunker) {
  _pickableComponents = components;
  _usedPickables = _dataService.GetObject(kKey, Pickables());
  const bool isNew = _destroyTimeStorage.IsNeedRespawn(currentBunker);
  std::set<std::string> uids;
  for (const Component& component : components) {
    if (!uids.insert(component->Uid()).second)
      engine::LogError("Duplicate uids " + component->GetId() + " in bunker " + currentBunker);
    if (isNew && component->IsRegenerate()) std::erase(_usedPickables.List, component->GetId());
    const bool isTaken = IsTaken(*component);
    component->Owner().SetActive(!isTaken);
    component->IsComponentEnable = false;
    if (!isTaken) component->Listen([this](const std::string& id) { UsePickable(id); });
  }
  Save();
}

/// Whether the thing was taken. A page counts as taken only once it is in the diary.
bool BunkerPickables::IsTaken(const player::BunkerPickableComponent& thing) const {
  if (thing.Uid() == kPage) return _diary.StateOf(kPage) == DiaryValueState::Taken;
  return std::ranges::count(_usedPickables.List, thing.GetId()) > 0;
}

void BunkerPickables::CreateMarkers() {
  constexpr float kAbove = 0.7f;
  for (const Component& component : _pickableComponents) {
    if (!component || !component->Owner().IsActive()) continue;
    component->IsComponentEnable = true;
    const hud::MarkerSettings settings{.Root = component->Owner(),
                                       .LayerPoint = component->Owner().Position(),
                                       .OnClick = [this, component] {
                                         if (component) _doPickup.Fire(*component);
                                       }};
    if (component->Uid() == kPage)
      _sceneMarkerSystem.AddDot(settings, true, kAbove, true);
    else
      _sceneMarkerSystem.Add(settings, true, kAbove);
  }
}

void BunkerPickables::UsePickable(const std::string& id) {
  _usedPickables.List.push_back(id);
  Save();
}

void BunkerPickables::Save() { _dataService.SetObject(kKey, _usedPickables); }

}  // namespace game::story
