#include "game/player/RespawnWindow.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::player {

COMPONENT(RespawnButton)
COMPONENT(RespawnPanelView)
COMPONENT(RespawnWindowView)

void RespawnPanelView::Set(int food, int water, const std::string& hp, const std::string& inventory,
                           const std::string& chest) {
  _food->SetText(std::to_string(food));
  _water->SetText(std::to_string(water));
  _hp->SetText(hp);
  if (_clearThingInInventory) _clearThingInInventory->SetText(inventory);
  if (_clearThingInChest) _clearThingInChest->SetText(chest);
}

void RespawnWindowView::Show(ui::Action listen) {
  constexpr double kComes = 0.5;  // seconds
  AbstractWindowPrefab::Show(nullptr);
  engine::Later(*this, kComes, std::move(listen)).RealTime();
}

void RespawnWindowView::Hide(ui::Action onComplete) {
  constexpr double kGoes = 0.9;  // seconds
  engine::Later(*this, kGoes, [this, onComplete = std::move(onComplete)] {
    AbstractWindowPrefab::Hide(onComplete);
  }).RealTime();
}

void RespawnWindowView::Listen(const std::function<void(int)>& onChoice) {
  for (int place = 0; place < static_cast<int>(_respawnButtons.size()); ++place)
    ListenTo(_respawnButtons[place], onChoice, place);
}

void RespawnWindowView::BlockedButton(save::RespawnType type) {
  for (const auto& button : _respawnButtons) {
    if (button->Respawn != type) continue;
    engine::StopTweens(*button, true);
    engine::Tween(*button).Shake(0.5, 5, 10, 90);
  }
}

void RespawnWindowView::DisableButton(save::RespawnType type) {
  for (const auto& button : _respawnButtons)
    if (button->Respawn == type) button->SetBlocked(true);
}

void RespawnWindowView::SwapPanelsPosition(int first, int second) {
  engine::Object &one = _respawnPanels.at(first)->Owner(), &other = _respawnPanels.at(second)->Owner();
  const int from = one.SiblingIndex(), to = other.SiblingIndex();  // their order in the row
  one.SetSiblingIndex(to);
  other.SetSiblingIndex(from);
}

}  // namespace game::player
