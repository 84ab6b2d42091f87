// Two small windows that offer something for a film: the loot of a box twice over, and some dublons. Nothing
// in the game opens them at present.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/hud/HudControls.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::windows {

class UIDoubleRewardView : public ui::SlidingWindowPrefab {
 public:
  void SetInventory(const items::IStorage& storage);
  void Listen(const ui::Action& onVideo, const ui::Action& onClose);
  void ShowVideoButton(bool show) { _videoButton->Owner().SetActive(show); }
  void ClearContainers() {
    for (const auto& slot : _slots) slot->Owner().SetActive(false);
  }

 private:
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  engine::Ref<ui::UISimpleButton> _videoButton, _take;
  FIELDS(UIDoubleRewardView, _slots, _videoButton, _take)
};

/// Opened with a box. Closing the window gives the player the loot and removes the box.
class DoubleRewardManager : public ui::AbstractWindowManager<UIDoubleRewardView>,
                            public ui::IPopUp,
                            public ui::IOpen<world::ContainerRef> {
 public:
  void Open(world::ContainerRef container) override { _container = std::move(container); }
  void Listen() override;

 private:
  void OnVideo();
  void Give(int times);

  store::AdvertiseShow& _films = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ScreenStateChange& _screenState = engine::Bound();
  world::DropContainerManager& _containers = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  world::ContainerRef _container;
};

class UIDublonChestOpen : public ui::SlidingWindowPrefab {
 public:
  void SetText(const std::string& text) { _text->SetText(text); }
  void Listen(const ui::Action& onClose, const ui::Action& onVideo);

 private:
  engine::Ref<engine::Label> _text;
  engine::Ref<ui::UISimpleButton> _video;
  FIELDS(UIDublonChestOpen, _text, _video)
};

class DublonChestOpenManager : public ui::AbstractWindowManager<UIDublonChestOpen>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  static constexpr int kDublons = 3;

  void OnVideo(store::AdvertiseShow::Result result);

  store::AdvertiseShow& _films = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ScreenStateChange& _screenState = engine::Bound();
  world::DropContainerManager& _containers = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  engine::Ref<hud::UIHudControlsPanel> _controls = engine::Bound();
};

}  // namespace game::windows
