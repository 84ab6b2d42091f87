#include "game/map/PathsViewer.hpp"

#include "engine/scene/Describe.hpp"

namespace game::map {

COMPONENT(PathView)
COMPONENT(PathsViewer)

void PathView::Show(const std::vector<glm::vec3>& points, bool isFast) {
  constexpr glm::vec3 kAboveWaves(0, 0.4f, 0);
  for (const glm::vec3& point : points) _line->Points.push_back(point + kAboveWaves);
  SetFast(isFast);
  Owner().SetActive(true);
}

void PathView::SetFast(bool isFast) {
  _isFast = isFast;
  _line->Colors = isFast ? _fast : _usual;
}

void PathView::OnLateFrame() {
  _line->Material->Offsets["_MainTex"].x =
      static_cast<float>(engine::clock::Real()) * _speed * (_isFast ? 4 : 1);
}

void PathsViewer::Create(PathOwner owner, const std::vector<glm::vec3>& points, bool isFast) {
  Delete(owner);
  const PathView& kind = owner == PathOwner::PlayerDove ? *_dovePath : *_boatPath;
  auto* const view = engine::Copy(kind.Owner(), &Owner()).Find<PathView>();
  view->Show(points, isFast);
  _createdPaths[owner] = view;
}

void PathsViewer::Change(PathOwner owner) {
  if (const auto path = _createdPaths.find(owner); path != _createdPaths.end()) path->second->SetFast(true);
}

void PathsViewer::Delete(PathOwner owner) {
  const auto path = _createdPaths.find(owner);
  if (path == _createdPaths.end()) return;
  if (path->second) path->second->Owner().Destroy();
  _createdPaths.erase(path);
}

}  // namespace game::map
