#include "game/windows/PrizePopup.hpp"

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/AlertPopups.hpp"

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

void UIMainBoxPrizeOpen::SetButtons(const std::string& take, const std::string& go) {
  _take->Owner().FindBelow<engine::Label>()->SetText(take);
  ui::SetGo(*_go, *_take, go);
}

void UIMainBoxPrizeOpen::Listen(const ui::Action& onAgain, const ui::Action& onTake, const ui::Action& onGo) {
  ListenTo(_again, onAgain);
  ListenTo(_take, onTake);
  ListenTo(_go, onGo);
}

void MainBoxPrizeOpenManager::Open(PrizeForMainBox prize) { _prize = std::move(prize); }

void MainBoxPrizeOpenManager::Show() {
  const std::string& uid = _prize.Item->GetUid();
  const bool canGo = _prize.IsMailed && _mail.IsInReach();
  _view->SetPrize(_prize, _localization.Get(uid, "Name"));
  _view->SetButtons(_localization.Get(_prize.IsMailed ? "Buttons.Ok" : "Buttons.Take"),
                    canGo ? _localization.Get(_mail.IsBox({uid}) ? "Buttons.Open" : "Buttons.ToMail") : "");
  AbstractWindowManager::Show();  // which starts the light and sound
}

void MainBoxPrizeOpenManager::Listen() {
  _view->Listen(
      OnBack(), [this] { OnTake(); }, [this] { OnGo(); });
}

void MainBoxPrizeOpenManager::OnTake() {
  const ui::Action onClose = _prize.OnClose;
  Close();
  ui::Do(onClose);
}

void MainBoxPrizeOpenManager::OnGo() {
  const PrizeForMainBox prize = _prize;
  ui::Do(prize.OnGo);
  OnTake();
  if (!prize.OnGo) _mail.Show({prize.Item->GetUid()});
}

}  // namespace game::windows
