// The mailbox as the player knows it: what is bought, won or finds no room comes in, and goes out into the
// pockets.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/shop/LootBoxes.hpp"
#include "game/shop/MailManager.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::shop {

struct MailCard {
  std::string Uid;  // by which tutorials find the card
  std::string Icon, Count, Name, Button;
  bool Live = true;  // can be taken now
  FIELDS(MailCard, Icon, Count, Name, Button, Live)
};

class ModernShopMail : public engine::Alive {
 public:
  ModernShopMail();

  /// Puts things into the mailbox. Premium currency goes straight to the player's balance.
  void AddItems(const items::ItemsForAdd& data);
  /// Tells when the player is idle that these things are in the mailbox, unless the player has taken them by
  /// then. `isLeft` means that the pockets had no room for them.
  void ShowSendMailWindow(const std::string& icon, const std::vector<std::string>& things,
                          bool isLeft = false);

  // Whether a window that tells of mail can lead to the mailbox.
  bool IsInReach() const;
  /// Whether the things are a single box. `Show` opens such a box, or the mailbox with the things on top.
  bool IsBox(const std::vector<std::string>& things) const;
  void Show(const std::vector<std::string>& things);
  /// Moves things from the mailbox into the pockets. What finds no room stays, and the player is told.
  void PutInPockets(std::vector<items::ItemForAdd> things);

  // For the shop, which has a card for each message.
  void Begin() { _full.clear(); }            // offers again what found no room
  bool IsOnMap() const { return _isOnMap; }  // on the map no mail can be taken
  std::vector<MailCard> Cards() const;
  std::string Note() const;
  /// Boxes open, other things go into the pockets.
  void Take(int index);

 private:
  void OnScreenState(core::ScreenState state);
  MailCard CardOf(const MailMessage& message) const;
  bool IsLootbox(const std::string& thing) const;
  void OpenBox(const std::string& box);
  void OpenSuperbox(const std::string& box);
  void PutInPockets(int index);

  MailManager& _mail = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  const items::Items& _items = engine::Bound();
  const LootBoxes& _boxes = engine::Bound();
  save::BeforeCommit& _beforeCommit = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  std::string _full;  // the thing that found no room last
  bool _isOnMap = false;
};

}  // namespace game::shop
