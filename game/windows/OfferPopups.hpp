// Popups in which the player pays with dublons, watches a film instead, or gets something for free.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/DropContainers.hpp"

namespace game::windows {

class VideoOrDublonsPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onVideo, const ui::Action& onDublons, const ui::Action& onClose);
  void Set(const std::string& header, const std::string& description, int cost, bool withVideo);

 private:
  engine::Ref<engine::Label> _header, _description;
  engine::Ref<ui::ButtonWithCost> _dublons;
  engine::Ref<ui::UISimpleButton> _video;
  FIELDS(VideoOrDublonsPopup, _header, _description, _dublons, _video)
};

struct VideoOrDublonsData {
  ui::Action OnVideo, OnDublons;  // close the popup themselves when they are done
  int DublonsCost = 0;            // 0 is free
  std::string Uid;                // of the popup's texts
  bool DisableVideoButton = false;
};

/// Nothing in the game opens this popup at present.
class VideoOrDublonsPopupManager : public ui::AbstractWindowManager<VideoOrDublonsPopup>,
                                   public ui::IPopUp,
                                   public ui::IOpen<VideoOrDublonsData> {
 public:
  using Data = VideoOrDublonsData;

  void Open(Data data) override;
  void Listen() override;

 private:
  std::string DescriptionKey();

  ui::LocalizationManager& _localization = engine::Bound();
  Data _data;
};

class UIItemsPurchasePopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onYes, const ui::Action& onNo);
  void SetQuestion(const std::string& text) { _question->SetText(text); }
  void SetValue(int dublons) { _value->SetText(std::to_string(dublons)); }

 private:
  engine::Ref<engine::Label> _question, _value;
  engine::Ref<ui::UISimpleButton> _yes, _no;
  FIELDS(UIItemsPurchasePopup, _question, _value, _yes, _no)
};

struct ItemsPurchasePopupData {
  ui::Action OnYes;
  int Value = 0;  // dublons
};

class ItemsPurchasePopupManager : public ui::AbstractWindowManager<UIItemsPurchasePopup>,
                                  public ui::IPopUp,
                                  public ui::IOpen<ItemsPurchasePopupData> {
 public:
  using Data = ItemsPurchasePopupData;

  ItemsPurchasePopupManager() : ItemsPurchasePopupManager("Popups.Dublons.Description") {}

  void Open(Data data) override;
  void Listen() override;

 protected:
  explicit ItemsPurchasePopupManager(std::string question) : _question(std::move(question)) {}

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  const std::string _question;  // the key of the question's text
  ui::Action _onYes;
};

/// Asks whether to watch a film for some dublons.
class VideoForDublonsManager : public ItemsPurchasePopupManager {
 public:
  VideoForDublonsManager() : ItemsPurchasePopupManager("Popups.VideoForDublons.Description") {}
};

class UIGiveMoneyPopup : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onTake, const ui::Action& onClose);
  void SetText(const std::string& text) { _text->SetText(text); }

 private:
  engine::Ref<engine::Label> _text;
  engine::Ref<ui::UISimpleButton> _take, _close;
  FIELDS(UIGiveMoneyPopup, _text, _take, _close)
};

struct GiveMoneyValue {
  int Money = 0;
  ui::Action Take;
};

/// Gives the player the dublons of the day.
class GiveMoneyPopupManager : public ui::AbstractWindowManager<UIGiveMoneyPopup>,
                              public ui::IPopUp,
                              public ui::IPausesTime,
                              public ui::IOpen<GiveMoneyValue> {
 public:
  void Open(GiveMoneyValue value) override;
  void Listen() override;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  ui::Action _onTake;
};

class UIVideoUnavailablePopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onTake, const ui::Action& onClose);
  void SetItem(const items::Item* item, int quantity);  // null hides the slot

 private:
  engine::Ref<items::UIUpgradableResultSlot> _item;
  engine::Ref<ui::UISimpleButton> _take;
  FIELDS(UIVideoUnavailablePopup, _item, _take)
};

/// Gives the player a small thing when there is no film to watch.
class VideoUnavailablePopup : public ui::AbstractWindowManager<UIVideoUnavailablePopup>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  void OnTake();

  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  std::optional<world::DropContainers::ItemWithQuantity> _item;
};

}  // namespace game::windows
