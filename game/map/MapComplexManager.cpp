#include "game/map/MapComplexManager.hpp"

#include "engine/app/Window.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/startup/PauseWindow.hpp"

namespace game::map {

COMPONENT(MapComplexView)

void MapComplexView::Listen(const ui::Action& onSettings, const ui::Action& onClose) {
  ListenTo(_settings, onSettings);
  _settings->SetBlockedWithChangeTransparency(!core::Lessons::TutorialDone);
  _close->Owner().SetActive(static_cast<bool>(onClose));
  if (onClose) ListenTo(_close, onClose);
  _pins->KeepClearOf(_offer->Owner());
}

/// Moves the camera so that the sea stays below the finger, on screens of any size and in the tilted view.
void MapComplexView::ListenTouchpad(CameraMover& camera) {
  constexpr float kAslant = 1.2f;
  const auto pace = [] { return 0.0019f * 720 / std::max(1, engine::Window::Size().y); };
  _touchpad->SetSence(1);
  ListenTo(
      _touchpad, [=, &camera](float move) { camera.OnMoveX(move * pace()); },
      [=, &camera](float move) { camera.OnMoveZ(move * pace() * kAslant); });
}

MapComplexManager::MapComplexManager() { _position.Changed.Listen(this, &MapComplexManager::OnPosition); }

void MapComplexManager::Show() {
  _questManager.Load();  // the map shows where the quest leads
  _sun->Show(false);
  _mapPanel.Show(_view->Pins());
  _isOpen = true;
  WindowLogic::Show();
  _screenStateChange.Fire(core::ScreenState::Map);
  PlayMusic(startup::MusicType::Map);
  _analytics.StartFakeQuest("island_goto", "first.open.map");
}

void MapComplexManager::Listen() {
  ListenButtons();
  _mapStatus.Listen(_view->Status(), [this] {
    if (core::Lessons::TutorialDone) _mapPanel.MoveToPlace();
  });
  _mapStatus.ShowLocation(_position.PlayerPosition().Kelvar.Point);
  _mapPanel.Refresh();
}

void MapComplexManager::ListenButtons() {
  _view->Listen([this] { _windows.Window<startup::PauseManager>().Fire(); }, _mapPanel.GetEnter());
  _view->ListenTouchpad(_map.View().Mover());
}

void MapComplexManager::OnPosition(const core::PlayerPosition& position) {
  if (!_isOpen) return;
  if (position.Kelvar.InMove) PlayMusic(startup::MusicType::Map);  // ends the music of a fight at home
  _view->Unlisten();
  ListenButtons();
  _mapStatus.ShowLocation(position.Kelvar.Point);
}

void MapComplexManager::Unlisten() {
  _mapPanel.Unlisten();
  _mapStatus.Unlisten();
  WindowLogic::Unlisten();
}

void MapComplexManager::Hide(ui::Action onComplete) {
  _isOpen = false;
  _mapPanel.Hide();
  _sun->Show(true);
  PlayMusic(_position.IsPlayerOnDove() ? startup::MusicType::Main : startup::MusicType::Island);
  WindowLogic::Hide(std::move(onComplete));
}

/// Plays `music`. During a fight at home the music of the fight goes on instead.
void MapComplexManager::PlayMusic(startup::MusicType music) {
  if (!_position.IsPlayerOnDove() || !_musicPlayer->IsDanger()) _musicPlayer->Play(music, true);
}

}  // namespace game::map
