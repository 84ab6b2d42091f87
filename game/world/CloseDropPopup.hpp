// The window of a locked box: what may be in the box, and the ways to open it.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::world {

class LockpickShopWindowManager;

class CloseDropPopup : public ui::SlidingWindowPrefab {
 public:
  struct Handlers {
    ui::Action OnLockpick, OnVideo, OnFree, OnDublons, OnClose;
  };
  enum class Way { Free, Video, Dublons };  // to open the box without a lockpick

  void Listen(const Handlers& handlers);
  void SetItems(const std::vector<const items::Item*>& items);  // shows as many as there are slots
  void SetWay(Way way, int dublons);
  void SetWatchVideo(const std::string& text) { _watchVideoText->SetText(text); }
  void SetIcon(const std::string& icon);

 private:
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  engine::Ref<ui::UISimpleButton> _lockpickButton, _videoButton, _freeButton;
  engine::Ref<ui::ButtonWithCost> _dublonsButton;
  engine::Ref<engine::Label> _watchVideoText;
  FIELDS(CloseDropPopup, _icon, _slots, _lockpickButton, _videoButton, _freeButton, _dublonsButton,
         _watchVideoText)
};

class CloseDropPopupManager : public ui::AbstractWindowManager<CloseDropPopup>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  void ShowPrizes();
  void ShowWatched();
  int Watched() const { return _videoWatchSaver.GetWatchCount(_current->IslandUnique); }

  void OnExit();
  void OnVideo();
  void OnDublons();
  void OnLockpick();
  void OnLockpickTaken();
  void Crack();

  DropContainerManager& _containers = engine::Bound();
  const DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  store::VideoWatchSaver& _videoWatchSaver = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();

  ContainerRef _current;
  int _browsingCount = 0;  // how often the window was shown
};

}  // namespace game::world
