// Small windows that tell what a further inventory or cell costs, that nothing more fits in, and what the
// player has to bring.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/items/Items.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::items {

struct InventoryTabOpenValue {
  int Cost = 0;  // in the premium currency
  ui::Action OnBuy;
};

class InventoryTabOpenWindow : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onBuy, const ui::Action& onClose);
  void SetCost(int cost) { _cost->SetText(std::to_string(cost)); }

 private:
  engine::Ref<engine::Label> _cost;
  engine::Ref<ui::UISimpleButton> _buyButton;
  FIELDS(InventoryTabOpenWindow, _cost, _buyButton)
};

class InventoryTabOpenManager : public ui::AbstractWindowManager<InventoryTabOpenWindow>,
                                public ui::IPopUp,
                                public ui::IOpen<InventoryTabOpenValue> {
 public:
  void Open(InventoryTabOpenValue value) override;
  void Listen() override;

 private:
  InventoryTabOpenValue _value;
};

enum class VideoOrDublonsTypeWindow { OpenInventoryCell, OpenStationCell };
NAMES(VideoOrDublonsTypeWindow, OpenInventoryCell, OpenStationCell)

struct VideoOrDublonsExtendedValue {
  VideoOrDublonsTypeWindow WindowType = VideoOrDublonsTypeWindow::OpenInventoryCell;
  std::string WatchKey;   // counts the films until the cell is open
  int MaxWatchVideo = 0;  // films that pay for the cell; 0: none do
  int Cost = 0;           // in the premium currency
  ui::Action OnBuy;
  std::string Analytics;  // the placement
};

/// The texts and buttons for one kind of cells.
class VideoOrDublonsExtendedBlockView : public ui::AbstractView {
 public:
  void Listen(const ui::Action& buy, const ui::Action& video);
  void SetCost(int cost) { _costText->SetText(std::to_string(cost)); }
  void SetVideoWatch(const std::string& text) { _videoWatchText->SetText(text); }
  void EnableVideoButton(bool isEnable) { _videoButton->Owner().SetActive(isEnable); }

  VideoOrDublonsTypeWindow TypeWindow = VideoOrDublonsTypeWindow::OpenInventoryCell;

 private:
  engine::Ref<ui::UISimpleButton> _buyButton, _videoButton;
  engine::Ref<engine::Label> _costText, _videoWatchText;
  FIELDS(VideoOrDublonsExtendedBlockView, TypeWindow, _buyButton, _videoButton, _costText, _videoWatchText)
};

class VideoOrDublonsBaseWindowView : public ui::SlidingWindowPrefab {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  /// Shows the part of the window for this kind of cells, and hides the others.
  void SetBlock(VideoOrDublonsTypeWindow type);
  void Set(int cost, int countVideo, int maxVideo);
  void EnableVideoButton(bool isEnable);
  void Listen(const ui::Action& buy, const ui::Action& video, const ui::Action& close);

 private:
  std::vector<engine::Ref<VideoOrDublonsExtendedBlockView>> _blocks;
  engine::Ref<VideoOrDublonsExtendedBlockView> _currentBlock;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(VideoOrDublonsBaseWindowView, _blocks)
};

class VideoOrDublonsExtendedManager : public ui::AbstractWindowManager<VideoOrDublonsBaseWindowView>,
                                      public ui::IPopUp,
                                      public ui::IOpen<VideoOrDublonsExtendedValue> {
 public:
  void Open(VideoOrDublonsExtendedValue value) override;
  void Listen() override;
  void OnShowVideo(store::AdvertiseShow::Result result);
  const std::string& GetAnalyticsText() const { return _value.Analytics; }

 private:
  void SetView();
  void OnBuy();
  void OnSuccessfullyBuy();

  store::AdvertiseShow& _advertiseShow = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::VideoWatchSaver& _watchSaver = engine::Bound();
  VideoOrDublonsExtendedValue _value;
};

/// Tells that there is no room, and offers to make a backpack.
class UINotEnoughSpacePopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onCreate, const ui::Action& onClose);

 private:
  engine::Ref<ui::UISimpleButton> _createButton;
  FIELDS(UINotEnoughSpacePopup, _createButton)
};

/// Shows the items that somebody or something on an island still wants.
class NoHaveItemView : public ui::SlidingWindowPrefab {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  void SetItems(const std::vector<const Item*>& items, const std::vector<int>& quantity);
  void Listen(const ui::Action& onClose);

 private:
  std::vector<engine::Ref<UIUpgradableResultSlot>> _slots;
  std::vector<engine::Ref<engine::Label>> _slotForNames;  // one for each slot
  engine::Ref<ui::UISimpleButton> _ok;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(NoHaveItemView, _slots, _slotForNames, _ok)
};

/// Takes no presses where its image is more than half transparent. No template uses this at present.
class WeirdButton : public engine::Component {
 private:
  void OnStarted() override { Owner().Find<engine::Image>()->HitAlpha = 0.5f; }
};

}  // namespace game::items
