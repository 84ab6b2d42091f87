// The window of the map.
#pragma once

#include "game/map/MapPanelManager.hpp"
#include "game/map/MapStatus.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/ui/Joypads.hpp"
#include "game/world/Sun.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::quests {
class QuestManager;
}

namespace game::map {

class MapComplexView : public ui::AbstractWindowPrefab {
 public:
  PinPanel& Pins() const { return *_pins; }
  UIMapStatusBar& Status() const { return *_status; }
  void Listen(const ui::Action& onSettings, const ui::Action& onClose);
  void ListenTouchpad(CameraMover& camera);

 private:
  engine::Ref<ui::UITouchpad> _touchpad;
  engine::Ref<PinPanel> _pins;
  engine::Ref<UIMapStatusBar> _status;
  engine::Ref<ui::UISimpleButton> _settings, _close, _offer;
  FIELDS(MapComplexView, _touchpad, _pins, _status, _settings, _close, _offer)
};

class MapComplexManager : public ui::AbstractWindowManager<MapComplexView>, public ui::IRootWindow {
 public:
  MapComplexManager();

  void Show() override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;

 private:
  void OnPosition(const core::PlayerPosition&);
  void ListenButtons();
  void PlayMusic(startup::MusicType music);

  MapPanelManager& _mapPanel = engine::Bound();
  MapStatusPanelManager& _mapStatus = engine::Bound();
  MapIslandGenerator& _map = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  quests::QuestManager& _questManager = engine::Bound();
  core::ScreenStateChange& _screenStateChange = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound();
  engine::Ref<world::Sun> _sun = engine::Bound();
  bool _isOpen = false;
};

}  // namespace game::map
