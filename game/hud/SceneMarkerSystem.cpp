#include "game/hud/SceneMarkerSystem.hpp"

namespace game::hud {

void MarkerSettings::SetIcon(const std::string& typeRes) {
  Icon = typeRes == "Axe" ? "icon_axe_marker" : typeRes == "PickAxe" ? "icon_pickaxe_marker" : "";
}

MarkData* SceneMarkerSystem::Make(const MarkerSettings& settings) {
  if (!settings.Root || Get(*settings.Root)) return nullptr;
  MarkData& mark = _markers[settings.Root->Id()];
  mark.Root = settings.Root;
  mark.Name = settings.Root->Name();
  mark.IsOn = settings.IsOn;
  mark.IsShowBeforeRadarQuestEnd = settings.IsShowBeforeRadarQuestEnd;
  mark.OnClick = settings.OnClick;
  return &mark;
}

MarkData* SceneMarkerSystem::AddStation(const MarkerSettings& settings, bool, float) {
  return Make(settings);
}
MarkData* SceneMarkerSystem::Add(const MarkerSettings& settings, bool, float) { return Make(settings); }
MarkData* SceneMarkerSystem::AddDot(const MarkerSettings& settings, bool, float, bool) {
  if (settings.Root) Delete(*settings.Root);
  return Make(settings);
}
MarkData* SceneMarkerSystem::AddStory(engine::Object& root, std::function<void()>, engine::Object&,
                                      const std::string&) {
  return Get(root);
}
void SceneMarkerSystem::InitStation(engine::Object&) {}

MarkData* SceneMarkerSystem::Get(const engine::Object& root) {
  const auto found = _markers.find(root.Id());
  return found == _markers.end() ? nullptr : &found->second;
}

void SceneMarkerSystem::Delete(const engine::Object& root) { _markers.erase(root.Id()); }
void SceneMarkerSystem::ClearAll() { _markers.clear(); }

void SceneMarkerSystem::SetOn(const engine::Object& root, bool on) {
  if (MarkData* const mark = Get(root)) mark->IsOn = on;
}

void SceneMarkerSystem::SetOnListen(const engine::Object& root, std::function<void()> click) {
  if (MarkData* const mark = Get(root)) mark->OnClick = std::move(click);
  SetOn(root, true);
}

void SceneMarkerSystem::ChangeForDrop(const engine::Object&) {}

}  // namespace game::hud
