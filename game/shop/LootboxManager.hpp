// The windows of loot boxes: one opens those in the mailbox, one only tells what may be inside, and one sells
// more of them.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "game/items/HideSlot.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/ExpData.hpp"
#include "game/shop/LootBoxes.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/store/Products.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::shop {

class ModernShopHelper;
class ModernShopManager;

class LootboxWindow : public ui::SlidingWindowPrefab {
 public:
  void SetBox(const std::string& name, const std::string& text, const std::string& icon);
  void SetPrizes(const std::vector<LootBoxItemEntry>& prizes, const items::Items& items);
  void SetCount(int count);  // of boxes to open
  /// Without its buttons the window only tells what may be inside.
  void ShowButtons(bool on);
  void Listen(const ui::Action& onOpen, const ui::Action& onBuy, const ui::Action& onClose);
  /// Fades all slots but those with the indices `prizes`, which grow.
  void Reveal(std::vector<size_t> prizes, ui::Action onEnd);

 private:
  engine::Routine ShowPrizes(std::vector<size_t> prizes, ui::Action onEnd);
  void ResetSlots();

  engine::Ref<engine::Label> _headerText, _text, _count;
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<items::UIHideSlot>> _slots;
  engine::Ref<ui::UISimpleButton> _openButton, _buyButton;
  engine::Ref<engine::Object> _badge;
  FIELDS(LootboxWindow, _headerText, _text, _count, _icon, _slots, _openButton, _buyButton, _badge)
};

/// Opens the player's boxes of one kind. A prize that came lately doesn't come again for some openings, as
/// long as others can come.
class LootboxManager : public ui::AbstractWindowManager<LootboxWindow>,
                       public ui::IPopUp,
                       public ui::IOpen<std::string> {
 public:
  void Open(std::string box) override;
  void Listen() override;
  /// Forgets which prizes came lately. Called when the player closes the shop.
  void InitRandom() { _lately.clear(); }

 private:
  using Lately = std::map<std::string, int>;  // by prize: the number of openings until it can come again

  void OnOpen();
  std::vector<size_t> Draw();
  size_t DrawOne(const Lately& lately, bool withRare) const;
  void TellPrizes(const std::vector<size_t>& prizes);

  const LootBoxes& _boxes = engine::Bound();
  const items::Items& _items = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  MailManager& _mail = engine::Bound();
  ModernShopMail& _pockets = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const LootBoxModel* _box = nullptr;
  std::map<std::string, Lately> _lately;  // by kind of box
};

/// Tells what may be in a kind of box, without buttons to open or buy it.
class InfoWindowManager : public ui::AbstractWindowManager<LootboxWindow>,
                          public ui::IPopUp,
                          public ui::IOpen<std::string> {
 public:
  void Open(std::string box) override;
  void Listen() override { _view->Listen(nullptr, nullptr, OnBack()); }

 private:
  const LootBoxes& _boxes = engine::Bound();
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

struct LootboxPack {
  std::string Icon, Count, Cost;
  bool Coin = false;  // in dublons, else in money
  FIELDS(LootboxPack, Icon, Count, Cost, Coin)
};

class LootboxBuyWindow : public ui::SlidingWindowPrefab {
 public:
  void SetPacks(const std::string& header, const std::vector<LootboxPack>& packs) {
    _header->SetText(header);
    _packs->Show(packs);
  }
  void Listen(const std::function<void(int)>& onPack, const ui::Action& onClose) {
    ListenTo(_packs, onPack);
    ListenToClose(onClose);
  }

 private:
  engine::Ref<engine::Label> _header;
  engine::Ref<ui::List> _packs;
  FIELDS(LootboxBuyWindow, _header, _packs)
};

/// Sells boxes of a kind, one or several at once.
class LootboxShopManager : public ui::AbstractWindowManager<LootboxBuyWindow>,
                           public ui::IPopUp,
                           public ui::IOpen<std::string> {
 public:
  void Open(std::string box) override;
  void Listen() override;

 private:
  const store::IAPsDataBase& _products = engine::Bound();
  const items::Items& _items = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  const ModernShopHelper& _helper = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<const store::IAPItem*> _packs;
};

}  // namespace game::shop
