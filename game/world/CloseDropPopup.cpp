#include "game/world/CloseDropPopup.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/Lessons.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/world/LockpickShop.hpp"

namespace game::world {
namespace {

constexpr int kPrice = 5;  // dublons

}  // namespace

COMPONENT(CloseDropPopup)

void CloseDropPopup::Listen(const Handlers& handlers) {
  ListenTo(_lockpickButton, handlers.OnLockpick);
  ListenTo(_videoButton, handlers.OnVideo);
  ListenTo(_freeButton, handlers.OnFree);
  ListenTo(_dublonsButton, handlers.OnDublons);
  ListenToClose(handlers.OnClose);
}

void CloseDropPopup::SetItems(const std::vector<const items::Item*>& items) {
  for (size_t slot = 0; slot < _slots.size(); ++slot) {
    ui::SceneObjectHelpers::SetActive(_slots[slot], slot < items.size());
    if (slot < items.size()) _slots[slot]->Set(*items[slot], 0, false, -1);
  }
}

void CloseDropPopup::SetWay(Way way, int dublons) {
  _dublonsButton->SetType(dublons);
  ui::SceneObjectHelpers::SetActive(_freeButton, way == Way::Free);
  ui::SceneObjectHelpers::SetActive(_videoButton, way == Way::Video);
  ui::SceneObjectHelpers::SetActive(_dublonsButton, way == Way::Dublons);
}

void CloseDropPopup::SetIcon(const std::string& icon) { ui::UISupport::SetSprite(_icon, icon); }

void CloseDropPopupManager::Show() {
  _current = _containers.Current;
  AbstractWindowManager::Show();
  _view->SetIcon(_current->Icon.empty() ? "lootbox_01" : _current->Icon);
  using enum CloseDropPopup::Way;
  _view->SetWay(_current->Uid == "TutorialDrop" && *core::Lessons::IslandDropQuest ? Free
                : shop::PlayersAsBuyers::IsBuyer                                   ? Dublons
                                                                                   : Video,
                kPrice);
  ShowPrizes();
  ShowWatched();
  _statisticsInc.Fire("window.closeContainer." + _current->Uid + ".open");
}

void CloseDropPopupManager::ShowPrizes() {
  std::vector<const items::Item*> prizes;
  for (const auto& prize : _dropContainers.GetRarePrizesFromContainer(_current->Uid, 3, ++_browsingCount))
    prizes.push_back(&_items.Get(prize.Item));
  _view->SetItems(prizes);
}

void CloseDropPopupManager::ShowWatched() {
  const int needed = _extraSettings.VideoWatchForClosedDrop;
  _view->SetWatchVideo(_localization.GetText("WatchVideo.Count", std::min(Watched(), needed), needed));
}

void CloseDropPopupManager::Listen() {
  _view->Listen({.OnLockpick = [this] { OnLockpick(); },
                 .OnVideo = [this] { OnVideo(); },
                 .OnFree = [this] { Crack(); },
                 .OnDublons = [this] { OnDublons(); },
                 .OnClose = [this] { OnExit(); }});
}

void CloseDropPopupManager::OnExit() {
  _statisticsAdd.Fire("close.drop.window", 1);
  Close();
}

void CloseDropPopupManager::OnVideo() {
  // The film counts for this box, even if another box is open when the film ends.
  _films.ShowVideo("crack", [this, box = _current](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    _videoWatchSaver.AddWatch(box->IslandUnique);
    if (box != _containers.Current) return;
    Watched() >= _extraSettings.VideoWatchForClosedDrop ? Crack() : ShowWatched();
  });
}

void CloseDropPopupManager::OnDublons() {
  _dublonSignals.DublonSubtract.Fire(
      {.Value = kPrice, .OnEnough = [this] { Crack(); }, .Placement = "crack_dublons"});
}

void CloseDropPopupManager::OnLockpick() {
  if (!_backpacks.GetLargeBackpack()->Contains("Lockpick", 1))
    return _windows.Window<LockpickShopWindowManager>().Fire();
  _tryRemoveItems.Fire(
      {.Ingredients = {{.Thing = {"Lockpick"}, .Item = &_items.Get("Lockpick"), .Amount = 1}},
       .OnEnough = [this] { OnLockpickTaken(); },
       .Placement = "buy.lockpick.for.closedrop"});
}

void CloseDropPopupManager::OnLockpickTaken() {
  _removeItem.Fire("Lockpick", 1, "DropContainer.Close");
  core::AudioPlayer::PlayInScene(core::SoundType::Lockpick);
  const auto& better = _dropContainers.Get(_current->Uid).AddContent;
  if (!better.Items.empty()) _current->SetNewItems(better.GetEntries());
  Crack();
}

void CloseDropPopupManager::Crack() {
  _containers.Break(*_current);
  if (!_view->Owner().IsActive()) return;  // the window was closed while the film played
  Close();
  _windows.Window<windows::BackpackManager, std::string>().Fire("DropContainer");
}

}  // namespace game::world
