#include "game/windows/PrizePopup.hpp"

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(UIMainBoxPrizeOpen)

void UIMainBoxPrizeOpen::SetPrize(const PrizeForMainBox& prize, const std::string& name) {
  constexpr int kRare = 2;
  Owner().Find<engine::AudioSource>()->SetClip(
      engine::FindClip(prize.Item->Rare >= kRare ? "box-rare" : "box-item"));
  _item->Set(*prize.Item, prize.Count > 1 ? prize.Count : 0, true, -1);
  _name->SetText(name);
  _mail->SetActive(prize.IsMailed);
  _again->Owner().SetActive(prize.HasMore);
}

void UIMainBoxPrizeOpen::Listen(const ui::Action& onAgain, const ui::Action& onTake) {
  Hear(_again, onAgain);
  Hear(_take, onTake);
}

void MainBoxPrizeOpenManager::Open(PrizeForMainBox prize) { _prize = std::move(prize); }

void MainBoxPrizeOpenManager::Show() {
  _view->SetPrize(_prize, _localization.Get(_prize.Item->GetUid(), "Name"));
  AbstractWindowManager::Show();  // which begins the feast
}

void MainBoxPrizeOpenManager::Listen() {
  _view->Listen(OnBack(), [this] { OnTake(); });
}

void MainBoxPrizeOpenManager::OnTake() {
  const ui::Action onClose = _prize.OnClose;
  Close();
  ui::Do(onClose);
}

}  // namespace game::windows
