// The mailbox as the player knows it: what is bought, won or finds no room comes in, and goes out into the
// pockets.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/save/Committing.hpp"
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

  /// Into the mailbox, but for the premium currency, which the player has at once.
  void AddItems(const items::ItemsForAdd& data);
  /// Tells that the mailbox has these new things, perhaps as the pockets had no room for them: unless the
  /// player has emptied it before there was a quiet moment.
  void ShowSendMailWindow(const std::string& icon, const std::vector<std::string>& things,
                          bool isLeft = false);

  // Whoever hears that something waits there can go on to it.
  bool IsInReach() const;
  /// A single box opens by itself, all else lies on top of the mailbox.
  bool IsBox(const std::vector<std::string>& things) const;
  void Show(const std::vector<std::string>& things);
  /// What finds no room stays, which the player is told.
  void PutInPockets(std::vector<items::ItemForAdd> things);

  // In the shop there is a card for each message.
  void Begin() { _full.clear(); }
  bool IsOnMap() const { return _isOnMap; }  // from where the shop is a look through the window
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
  save::Committing& _committing = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  std::string _full;  // what found no room
  bool _isOnMap = false;
};

}  // namespace game::shop
