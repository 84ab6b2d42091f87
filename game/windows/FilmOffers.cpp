#include "game/windows/FilmOffers.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::windows {

using Result = store::AdvertiseShow::Result;

COMPONENT(UIDoubleRewardView)
COMPONENT(UIDublonChestOpen)

void UIDoubleRewardView::SetInventory(const items::IStorage& storage) {
  ClearContainers();
  auto slot = _slots.begin();
  for (const items::CellRef& cell : storage.Cells())
    if (cell->Thing() && slot != _slots.end()) {
      (*slot)->Owner().SetActive(true);
      (*slot++)->Set(*cell->Thing(), cell->Quantity(), true, -1);
    }
}

void UIDoubleRewardView::Listen(const ui::Action& onVideo, const ui::Action& onClose) {
  ListenTo(_videoButton, onVideo);
  ListenTo(_take, onClose);
  ListenToClose(onClose);
}

void DoubleRewardManager::Listen() {
  _view->SetInventory(*_container->ItemsToDrop);
  _view->Listen([this] { OnVideo(); }, [this] { Give(1); });
}

void DoubleRewardManager::OnVideo() {
  _films.ShowVideo("container", [this, box = _container](Result result) {
    if (result != Result::Success || box != _container) return;
    Give(2);
    _analytics.Event("dropContainer.boost", {{"name", box->Uid}});
  });
}

/// Gives the loot `times` times. What finds no room goes to the mailbox.
void DoubleRewardManager::Give(int times) {
  const world::ContainerRef box = std::exchange(_container, nullptr);
  items::ItemsForAdd loot = box->GetItemsFromStorage();
  for (items::ItemForAdd& each : loot.Items) {
    each.Quantity *= times;
    if (times > 1) each.Durability = 0;  // 0 stands for new
  }
  Close();
  _statisticsAdd.Fire("interface.backpack.exit", 1);
  _statisticsAdd.Fire("player.loot." + box->Uid, 1);
  _screenState.Fire(core::ScreenState::None);
  _containers.Destroy(*box);
  _addItem.Fire({.Items = loot, .Placement = "DoubleReward", .IfNotEnoughPlaceThenSendToMail = true});
}

void UIDublonChestOpen::Listen(const ui::Action& onClose, const ui::Action& onVideo) {
  ListenTo(_video, onVideo);
  ListenToClose(onClose);
}

void DublonChestOpenManager::Listen() {
  _view->SetText(std::to_string(kDublons));
  _view->Listen(OnBack(), [this] { _films.ShowVideo("box", [this](Result result) { OnVideo(result); }); });
}

void DublonChestOpenManager::OnVideo(Result result) {
  Close();
  if (result != Result::Success) return;
  _dublonSignals.DublonAdd.Fire(kDublons, "box");
  const std::string name = _localization.Get("Dublon.Name");
  _controls->ShowItemGet({"Items/Dublon", "+" + std::to_string(kDublons) + " " + name, {}});
  _statisticsAdd.Fire("player.collected.dublon", kDublons);
  _statisticsAdd.Fire("player.loot.Dublons", 1);
  _screenState.Fire(core::ScreenState::None);
  _containers.DestroyCurrent();
}

}  // namespace game::windows
