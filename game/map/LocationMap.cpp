#include "game/map/LocationMap.hpp"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"

namespace game::map {

void LocationView::SetButtonName(const std::string& buttonUid) {
  if (auto* const text = Owner().FindBelow<ui::Translation>()) text->Set("Interface", buttonUid);
}

void DoveLocationController::Listen() {
  LocationController::Listen();
  _view->SetButtonName("StartNewGame");
}

void DoveLocationController::OnButton() {
  if (auto* const map = engine::World::Find<MapView>()) map->Owner().SetActive(false);
  _videoPlayer.ShowVideo([this] { _loading.LoadScene("Game"); });
}

ILocation& LocationFactory::Create(const std::string& uid) {
  return *_locations.emplace_back(&_container.Get<ILocation>(uid.c_str()));
}

void MarkerView::Set(const std::string& uid, const engine::SpriteRef& icon) {
  _uid = uid;
  _icon->SetSprite(icon);
}

void MarkerView::Listen(std::function<void(std::string)> onClick) {
  _button->Listen([this, onClick = std::move(onClick)] { onClick(_uid); });
}

MarkerManager::MarkerManager() {
  auto& dataBase = engine::Bound<const LocationsDb>();
  for (const engine::TemplateRef& original : dataBase._locations) {
    const auto& place = *original->Find<LocationView>();
    ILocation& location = engine::Bound<LocationFactory>().Create(place.Uid());
    _locations.push_back(&location);
    engine::Object& marker = engine::Copy(*dataBase._markerPrefab.Get());
    marker.SetPosition(location.GetPosition() + glm::vec3(0, 10, 0));
    marker.SetActive(true);
    auto& shown = *_markers.emplace_back(marker.Find<MarkerView>());
    shown.Set(place.Uid(), place.MarkerSprite());
    shown.Show(true);
  }
}

void MarkerManager::Listen() {
  _lookAt.Listen(this, &MarkerManager::OnMarker);
  for (const auto& marker : _markers) marker->Listen([this](const std::string& uid) { OnMarker(uid); });
}

void MarkerManager::Unlisten() {
  _lookAt.Leave(this, &MarkerManager::OnMarker);
  for (const auto& marker : _markers) marker->Unlisten();
}

void MarkerManager::OnMarker(const std::string& uid) {
  if (_isMarkerVisible) Focus(uid);
}

void MarkerManager::Focus(const std::string& uid) {
  const auto location = std::find_if(_locations.begin(), _locations.end(),
                                     [&](const ILocation* each) { return each->Uid() == uid; });
  _zoomIn.Fire(location == _locations.end() ? nullptr : *location);
}

void MarkerManager::ShowMarkers(bool state) {
  _isMarkerVisible = state;
  for (const auto& marker : _markers) marker->Show(state);
}

void UIWorldRaycasterView::Inject(MapSignals::LookAt& lookAt, MapSignals::Misclick& misclick) {
  _lookAt = &lookAt;
  _misclick = &misclick;
}

void UIWorldRaycasterView::OnClick(engine::PointerEvent& event) {
  if (event.Distance() >= engine::Pointer::kDragStart) return;
  const engine::LayerMask markers{"Marker"};
  for (engine::Object* const control : engine::Pointer::ControlsAt(event.pressed))
    if (markers.Has(control->Layer()) && control->Find<ui::UIWorldButton>())
      return engine::Pointer::Press(*control);
  _misclick->Fire();
  const auto hit = engine::physics::Raycast(engine::Camera::Main()->ToRay(event.pressed), 1000, markers);
  const auto* const place = hit ? hit->HitObject().Find<LocationView>() : nullptr;
  if (place) _lookAt->Fire(place->Uid());
}

void MapPanView::Move(const glm::vec3& delta, engine::Object& dummy) const {
  dummy.SetPosition(_colider->ClosestPoint(dummy.Position() + delta * _velocity));
}

void CameraPanel::Init(ui::JoysPlayer& player) {
  _player = &player;
  _panView = Owner().Find<ui::UITouchpad>();
}

void CameraPanel::Listen(const ui::Action& onZoomOut, const ui::Action& home) {
  ListenTo(_zoomOutButton, onZoomOut);
  ListenTo(_homeButton, home);
  ListenTo(
      _panView, [this](float x) { _player->Pitch.Set(x); }, [this](float y) { _player->Yaw.Set(y); });
}

void CameraPanel::Unlisten() {
  _panView->StopMove();
  AbstractPanel::Unlisten();
}

void MapCloud::OnEnabled() {
  engine::StopTweens(*this, true);
  const glm::vec3 from = Owner().LocalPosition();
  engine::Tween(*this)
      .MoveLocal(from + glm::vec3(0, 0, _length), _duration)
      .Ease(engine::Easing::Linear)
      .Loop();
}

void MapSelectionCircle::OnEnabled() {
  engine::StopTweens(*this, true);
  Owner().SetLocalScale(glm::vec3(_scale));
  engine::Tween(*this).Scale(glm::vec3(6), _duration).EaseBy(_animation).Loop();
}

COMPONENT(LocationView)
COMPONENT(MarkerView)
COMPONENT(LocationsView)
COMPONENT(UIWorldRaycasterView)
COMPONENT(MapView)
COMPONENT(MapPanView)
COMPONENT(CameraPanel)
COMPONENT(MapCloud)
COMPONENT(MapSelectionCircle)

}  // namespace game::map
