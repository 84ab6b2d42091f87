#include "game/story/Cutscene.hpp"

#include "engine/scene/Describe.hpp"

namespace game::story {

COMPONENT(SkipWindow)

void SkipWindow::ShowCounter(int number) {
  _counterText->Owner().SetActive(true);
  _counterText->SetText(std::to_string(number));
}

void CutsceneManager::Open(Cutscene scene) {
  _scene = std::move(scene);
  _isOver = false;
}

void CutsceneManager::Show() {
  _view->DisableCounter();
  AbstractWindowManager::Show();
  if (_isOver) return;  // the scene ended while another window covered it
  engine::Sequence steps(*_view);
  for (int left = _scene.Count; left > 0; --left)
    steps.Call([this, left] { _view->ShowCounter(left); }).Wait(1);
  steps.Call([this] {
    _view->DisableCounter();
    ui::Do(_scene.Begin);
  });
  _steps = steps.Wait(_scene.Length).Call([this] { OnOver(); }).Run();
}

void CutsceneManager::Listen() {
  _isListening = true;
  _view->Listen([this] { OnOver(); });
  if (_isOver) Leave();
}

void CutsceneManager::Unlisten() {
  _isListening = false;
  AbstractWindowManager::Unlisten();
}

void CutsceneManager::OnOver() {
  if (std::exchange(_isOver, true)) return;
  _steps.Stop();
  Leave();
}

void CutsceneManager::Leave() {
  if (!_scene.IsFilmed) return LeaveNow();
  _shading->ShowShading([this] { LeaveNow(); }, false);
}

/// Closes the window. Under a popup `Listen` does that later.
void CutsceneManager::LeaveNow() {
  if (_isListening) Close();
}

void CutsceneManager::Hide(ui::Action onComplete) {
  _isOver = true;
  _steps.Stop();
  AbstractWindowManager::Hide([onComplete = std::move(onComplete), end = std::exchange(_scene.End, nullptr)] {
    ui::Do(onComplete);
    ui::Do(end);
  });
}

}  // namespace game::story
