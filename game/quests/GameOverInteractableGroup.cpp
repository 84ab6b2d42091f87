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
  _tapButton->Owner().SetActive(!texts.empty());
  ui::SceneObjectHelpers::Deactivate(_tutorRect);
  if (texts.empty()) return;
  if (texts.size() != _interactables.size()) throw std::logic_error("Длины массивов не равны!");
  for (size_t index = 0; index < texts.size(); ++index)
    _interactables[index]->FindBelow<engine::Label>()->SetText(texts[index]);
  _start = [this, onTutorialDone] { Run(Walk(onTutorialDone)); };
  if (IsRunning()) OnStarted();
}

void GameOverInteractableGroup::OnStarted() { ui::Do(std::exchange(_start, nullptr)); }

engine::Routine GameOverInteractableGroup::Walk(ui::Action onTutorialDone) {
  const double deaf = engine::clock::Real() + kDeaf;
  _tapButton->Listen([this, deaf] { _isTapped = engine::clock::Real() >= deaf; });
  for (size_t shown = 0; shown <= _interactables.size(); ++shown) {
    const double due = engine::clock::Real() + kWait;
    co_await engine::Until{[this, due] { return _isTapped || engine::clock::Real() >= due; }};
    _isTapped = false;
    if (shown == _interactables.size()) break;
    if (shown > 0) _interactables[shown - 1]->SetActive(false);
    _interactables[shown]->SetActive(true);
  }
  _tapButton->Unlisten();
  _tapButton->Owner().SetActive(false);
  ui::SceneObjectHelpers::Activate(_tutorRect);
  ui::Do(onTutorialDone);
}

}  // namespace game::quests
