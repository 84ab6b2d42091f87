// A small map of places in the world: a marker over each, and a camera that pans over them. A scene that
// binds these services shows the map. The present scenes don't.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Template.hpp"
#include "game/core/Loading.hpp"
#include "game/startup/MyVideoPlayer.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/Window.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::map {

class ILocation : public ui::IPanel {
 public:
  virtual glm::vec3 GetPosition() const = 0;
  virtual void SetState(bool state) = 0;
};

struct MapSignals {
  struct LookAt : engine::Signal<std::string> {};  // the uid of the place
  struct ZoomIn : engine::Signal<ILocation*> {};
  struct ZoomOut : engine::Signal<> {};
  struct Dove : engine::Signal<> {};
  struct Misclick : engine::Signal<> {};
};

/// One place, with its model and a button.
class LocationView : public ui::AbstractPanel {
 public:
  const std::string& Uid() const { return _uid; }
  const engine::SpriteRef& MarkerSprite() const { return _markerSprite; }
  glm::vec3 GetPosition() const { return _prefab->Position(); }
  void SetState(bool state) { _canvasAnimator->SetBool("IsEnabled", state); }
  void SetButtonName(const std::string& buttonUid);
  void Listen(const ui::Action& onButton) { ListenTo(_button, onButton); }

 private:
  std::string _uid;
  engine::SpriteRef _markerSprite;
  engine::Ref<engine::Object> _prefab;
  engine::Ref<engine::Animator> _canvasAnimator;
  engine::Ref<ui::UIWorldButton> _button;
  FIELDS(LocationView, _uid, _markerSprite, _prefab, _canvasAnimator, _button)
};

class LocationController : public ui::AbstractPanelManager<LocationView, ILocation> {
 public:
  std::string Uid() const override { return _view->Uid(); }
  void Listen() override {
    _view->Listen([this] { OnButton(); });
  }
  glm::vec3 GetPosition() const override { return _view->GetPosition(); }
  void SetState(bool state) override { _view->SetState(state); }

 protected:
  virtual void OnButton() {}
};

/// The place of the dove, whose button starts the game.
class DoveLocationController : public LocationController {
 public:
  void Listen() override;

 private:
  void OnButton() override;

  core::Loading& _loading = engine::Bound();
  startup::MyVideoPlayer& _videoPlayer = engine::Bound();
};

struct LocationsDb {
  std::vector<engine::TemplateRef> _locations;  // each has a `LocationView`
  engine::TemplateRef _markerPrefab;
  FIELDS(LocationsDb, _locations, _markerPrefab)
};

/// Gets each place from the container by its uid.
class LocationFactory {
 public:
  ILocation& Create(const std::string& uid);
  const std::vector<ILocation*>& GetLocations() const { return _locations; }

 private:
  engine::Container& _container = engine::Bound();
  std::vector<ILocation*> _locations;
};

class MarkerView : public engine::Component {
 public:
  void Set(const std::string& uid, const engine::SpriteRef& icon);
  void Show(bool show) { _animator->SetBool("IsEnabled", show); }
  void Listen(std::function<void(std::string)> onClick);
  void Unlisten() { _button->Unlisten(); }

 private:
  engine::Ref<ui::UIWorldButton> _button;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Animator> _animator;
  std::string _uid;
  FIELDS(MarkerView, _button, _icon, _animator)
};

/// The panel that `MarkerManager` needs as its view. It shows nothing itself.
class LocationsView : public ui::AbstractPanel {};

class MarkerManager : public ui::AbstractPanelManager<LocationsView> {
 public:
  MarkerManager();

  std::string Uid() const override { return "Locations"; }
  void Listen() override;
  void Unlisten() override;
  void Focus(const std::string& uid);
  void ShowMarkers(bool state);

 private:
  void OnMarker(const std::string& uid);

  MapSignals::ZoomIn& _zoomIn = engine::Bound();
  MapSignals::LookAt& _lookAt = engine::Bound();
  std::vector<engine::Ref<MarkerView>> _markers;
  std::vector<ILocation*> _locations;
  bool _isMarkerVisible = true;
};

/// Hands a tap on the map to the marker or the place that was hit.
class UIWorldRaycasterView : public ui::AbstractPanel {
 public:
  void Inject(MapSignals::LookAt& lookAt, MapSignals::Misclick& misclick);

 private:
  void OnClick(engine::PointerEvent& event) override;

  MapSignals::LookAt* _lookAt = nullptr;
  MapSignals::Misclick* _misclick = nullptr;
};

/// The window around the map; Escape leaves it.
class MapView : public ui::AbstractWindowPrefab {
 public:
  void Inject(ui::WindowKeys& windowKeys) { _windowKeys = &windowKeys; }
  void Listen(ui::Action onExit) { _windowKeys->ListenEscape(std::move(onExit)); }
  void Unlisten() override { _windowKeys->UnlistenEscape(); }
  void Attach(ui::IPanel& panel) { panel.Attach(&Owner()); }
  void Detach(ui::IPanel& panel) { panel.Detach(); }

 private:
  ui::WindowKeys* _windowKeys = nullptr;
  FIELDS(MapView)
};

/// Moves the point that the camera follows, and keeps it on the map.
class MapPanView : public engine::Component {
 public:
  void Move(const glm::vec3& delta, engine::Object& dummy) const;

 private:
  float _velocity = 1;
  engine::Ref<engine::Collider> _colider;
  FIELDS(MapPanView, _velocity, _colider)
};

/// Pans the map each frame as the player's touchpad tells.
class MapPanController : public engine::ITickable {
 public:
  MapPanController(ui::JoysPlayer& player, engine::Object& dummy, const MapPanView& view)
      : _player(player), _dummy(dummy), _view(view) {}

  void Tick() override { _view.Move({_player.Pitch.Value(), 0, _player.Yaw.Value()}, _dummy); }

 private:
  ui::JoysPlayer& _player;
  engine::Object& _dummy;
  const MapPanView& _view;
};

/// The buttons over the map, and the area that pans it.
class CameraPanel : public ui::AbstractPanel {
 public:
  void Init(ui::JoysPlayer& player);
  void Listen(const ui::Action& onZoomOut, const ui::Action& home);
  void Unlisten() override;

 private:
  void OnStarted() override { Owner().MoveToFirst(); }

  engine::Ref<ui::UISimpleButton> _zoomOutButton, _homeButton;
  engine::Ref<ui::UITouchpad> _panView;
  ui::JoysPlayer* _player = nullptr;
  FIELDS(CameraPanel, _zoomOutButton, _homeButton)
};

/// A cloud that drifts over the map, again and again.
class MapCloud : public engine::Component {
  void OnEnabled() override;

  float _length = 50, _duration = 60;
  FIELDS(MapCloud, _length, _duration)
};

/// A ring that grows around a chosen place, again and again.
class MapSelectionCircle : public engine::Component {
  void OnEnabled() override;

  engine::Curve _animation;
  float _duration = 1, _scale = 0.9f;
  FIELDS(MapSelectionCircle, _animation, _duration, _scale)
};

}  // namespace game::map
