// The map itself: the sea from above with all islands and anchors, the home dove and the player's boat. It
// lies far from the dove in the same scene, and is inactive while the map is closed.
#pragma once

#include <optional>

#include "engine/navigation/GridGraph.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/map/MapCamera.hpp"
#include "game/map/MultiBot.hpp"
#include "game/map/PathsViewer.hpp"
#include "game/map/PlayerView.hpp"

namespace game::map {

/// Where something stands at a place of the map. `Bottom` and `Up` are below and above it on the screen.
enum class PlacementType { Bottom, Center, Up, Pier };

/// A place that can be tapped. A longer press isn't a tap, because the player may be dragging the map.
class UIMapButton : public engine::Component {
 public:
  static constexpr double CLICK_TIME = 0.15;  // seconds

  void Listen(std::function<void()> click) { _callback = std::move(click); }
  /// Calls `click` with `value`, so that several buttons can share a function.
  template <class T>
  void Listen(const std::function<void(const T&)>& click, const T& value) {
    _callback = [=] { click(value); };
  }
  /// `press` is called with true when the button goes down, and with false when it is released.
  void Listen(std::function<void()> click, std::function<void(bool)> press) {
    _callback = std::move(click);
    _press = std::move(press);
  }
  void Unlisten() { Listen(nullptr, nullptr); }
  bool IsListen() const { return static_cast<bool>(_callback); }

 private:
  void OnPointerDown(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;

  std::function<void()> _callback;
  std::function<void(bool)> _press;
  double _timeToNoClick = 0;
};

/// Shows and hides the signs of an island together. Nothing uses it at present.
class MarkerButton : public engine::Component {
 public:
  const core::Index& GetIndex() const { return _index; }
  void Visible(bool on) const;

 private:
  core::Index _index;
  FIELDS(MarkerButton, _index)
};

/// The dove of a stranger, whole or looted.
class BotView : public engine::Component {
 public:
  void SetInfo(bool isLooted) const {
    _dove->SetActive(!isLooted);
    _doveRuined->SetActive(isLooted);
  }

 private:
  engine::Ref<engine::Object> _dove, _doveRuined;
  FIELDS(BotView, _dove, _doveRuined)
};

class MapIslandGenerator : public engine::Component {
 public:
  void Inject(const IslandsSystem& islandsSystem, const save::GameDataSaver& story);

  bool IsOpen() const { return Owner().IsActive(); }
  void Show(bool show);

  /// A position in the scene. For an unknown place it logs an error and returns the position of the map.
  glm::vec3 GetPosition(const core::MapPoint& point, PlacementType placement) const;
  /// Replaces the strangers' doves on the map.
  void CreateBots(const std::vector<MultiBot>& bots);
  /// Whether the place is on the map now. The story adds some places, and removes some.
  bool IsKnown(const core::MapPoint& point) const;
  /// The water that boats can cross.
  const engine::GridGraph& Water();

  void ListenButton(const std::function<void(const core::MapPoint&)>& onClick);
  void Unlisten();

  ViewController& View() const { return *_viewController; }
  PathsViewer& Paths() const { return *_pathsViewer; }
  PlayerView& Player() const { return *_playerView; }

 private:
  /// Makes the islands and anchors when they are first needed.
  void Initialize();
  void MakeIsland(const ModelIsland& island);
  void ShowPlaces();
  void MakeButton(engine::Object& place, const core::MapPoint& point, float radius);
  glm::vec3 ToWorld(const glm::vec2& center) const;

  engine::Ref<ViewController> _viewController;
  engine::Ref<PathsViewer> _pathsViewer;
  engine::Ref<PlayerView> _playerView;
  engine::Ref<engine::Object> _onMapObjects;  // parent of the islands, anchors and strangers' doves
  // Originals, which are copied for each anchor and each strangers' dove.
  engine::Ref<engine::Object> _anchor;
  engine::Ref<BotView> _enemyPrefab;
  FIELDS(MapIslandGenerator, _viewController, _pathsViewer, _playerView, _onMapObjects, _anchor, _enemyPrefab)

  const IslandsSystem* _islandsSystem = nullptr;
  const save::GameDataSaver* _story = nullptr;
  std::vector<std::pair<core::MapPoint, engine::Ref<UIMapButton>>> _buttons;
  engine::Box _sea;
  std::optional<engine::GridGraph> _water;
};

}  // namespace game::map
