#include "game/quests/GameOverInteractableGroup.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::quests {
namespace {

constexpr double kDeaf = 3.5, kWait = 5;  // real seconds: until the first tap counts, between two hints

}  // namespace

COMPONENT(GameOverInteractableGroup)

void GameOverInteractableGroup::Show(const std::vector<std::string>& texts, ui::Action onTutorialDone) {
  for (const auto& hint : _interactables) hint->SetActive(false);
  _tapButton->Owner().SetActive(false);
  ui::SceneObjectHelpers::Deactivate(_tutorRect);
  if (texts.empty()) return;
  if (texts.size() != _interactables.size()) throw std::logic_error("Длины массивов не равны!");
  _tapButton->Owner().SetActive(true);
  for (size_t index = 0; index < texts.size(); ++index)
    _interactables[index]->FindBelow<engine::Label>()->SetText(texts[index]);
  _onTutorialDone = std::move(onTutorialDone);
  _currentStep = 0;
  _start = [this] {
    _tapButton->Listen(
        [this, deaf = engine::clock::Real() + kDeaf] { _isTapped = engine::clock::Real() >= deaf; });
    DoShow();
  };
  if (IsRunning()) OnStarted();
}

void GameOverInteractableGroup::OnStarted() { ui::Do(std::exchange(_start, nullptr)); }

void GameOverInteractableGroup::DoShow() {
  _walk.Stop();
  _walk = Run(Walk());
}

engine::Routine GameOverInteractableGroup::Walk() {
  for (;; ++_currentStep) {
    const double due = engine::clock::Real() + kWait;
    co_await engine::Until{[this, due] { return _isTapped || engine::clock::Real() >= due; }};
    _isTapped = false;
    if (_currentStep >= _interactables.size()) break;
    if (_currentStep > 0) _interactables[_currentStep - 1]->SetActive(false);
    _interactables[_currentStep]->SetActive(true);
  }
  _tapButton->Unlisten();
  _tapButton->Owner().SetActive(false);
  ui::SceneObjectHelpers::Activate(_tutorRect);
  ui::Do(_onTutorialDone);
}

}  // namespace game::quests
