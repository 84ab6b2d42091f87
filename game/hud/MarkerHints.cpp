#include "game/hud/MarkerHints.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::hud {
namespace {

std::string NameOf(const engine::Object& root) {
  const std::string head = std::string(SceneMarkerInteractionHint::MARKER_HEAD) + ".";
  if (const auto* const container = root.Find<world::DropContainerComponent>()) return head + container->Uid;
  if (const auto* const station = root.Find<stations::UIStationComponent>()) return head + station->Station;
  return "";
}

}  // namespace

COMPONENT(MarkerHintComponent)

void MarkerHintComponent::OnCreated() {
  _marker = Owner().Find<AbstractListenMarker>();
  if (_marker) _marker->StateChanged.Listen(this, &MarkerHintComponent::OnState);
}

void MarkerHintComponent::SetOn() {
  _on = true;
  OnState(_marker ? _marker->GetState() : StateMarker::Initial);
}

void MarkerHintComponent::OnState(StateMarker state) {
  if (_on) SetOn(state);
}

void MarkerHintComponent::ChangeActive(bool head, bool gear) {
  if (_head) _head->SetActive(head);
  if (_gear) _gear->SetActive(gear);
}

void MarkerHintComponent::AllOff() {
  _on = false;
  ChangeActive(false, false);
}

SceneMarkerInteractionHint::SceneMarkerInteractionHint() {
  engine::Bound<SelectMarkerHint>().Listen(this, &SceneMarkerInteractionHint::ChangeMarker);
  engine::Bound<DeselectAllMarkersHint>().Listen(this, &SceneMarkerInteractionHint::DeselectAll);
}

std::function<void()> SceneMarkerInteractionHint::Add(const engine::Object& root,
                                                      const engine::Component& marker) {
  auto* const hint = marker.Owner().Find<MarkerHintComponent>();
  if (!hint || std::ranges::count(_hints, root.Id(), &MarkerHint::Root) > 0) return nullptr;
  const std::string name = NameOf(root);
  _hints.push_back({root.Id(), hint, name});
  if (!name.empty() && name == _needToSelect) ChangeMarker(name, true);
  return [this, name] {
    if (_action) _action(MARKER_HEAD, name);
  };
}

void SceneMarkerInteractionHint::Delete(int root) {
  std::erase_if(_hints, [=](const MarkerHint& hint) { return hint.Root == root; });
}

MarkerHint* SceneMarkerInteractionHint::Find(const std::string& name) {
  const auto found = std::ranges::find(_hints, name, &MarkerHint::Name);
  return name.empty() || found == _hints.end() ? nullptr : &*found;
}

void SceneMarkerInteractionHint::SetSelectedHit(const std::string& name) {
  _needToSelect = name;
  if (_selected != name) ChangeMarker(std::exchange(_selected, ""), false);
  ChangeMarker(name, true);
}

int SceneMarkerInteractionHint::SelectedRoot() const {
  const auto found = std::ranges::find(_hints, _selected, &MarkerHint::Name);
  return _selected.empty() || found == _hints.end() ? 0 : found->Root;
}

void SceneMarkerInteractionHint::ChangeMarker(std::string name, bool select) {
  const MarkerHint* const hint = Find(name);
  if (!hint || !hint->Hint) return;
  if (!select) return hint->Hint->AllOff();
  hint->Hint->SetOn();
  _selected = name;
}

void SceneMarkerInteractionHint::DeselectAll() {
  for (const MarkerHint& hint : _hints)
    if (hint.Hint) hint.Hint->AllOff();
}

}  // namespace game::hud
