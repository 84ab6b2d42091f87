// The mailbox keeps what the player has won or bought but not yet taken, and loot boxes until they are
// opened.
#pragma once

#include <algorithm>

#include "engine/container/Bound.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/Items.hpp"

namespace game::shop {

struct MailMessage {
  std::string Item;  // or the kind of a loot box
  int Quantity = 0;
  bool IsCounted = false;  // as gathered, before it came here
  bool operator==(const MailMessage&) const = default;
  FIELDS(MailMessage, Item, Quantity, IsCounted)
};

class MailManager {
 public:
  MailManager() { Load(); }

  void Load();
  void Save() { _dataService.SetObject("mail.messages.data", _data); }

  /// In the order in which the shop shows them: new loot boxes first, a message a kind.
  const std::vector<MailMessage>& GetMessages() const { return _data.Messages; }
  int CountMessages() const { return static_cast<int>(_data.Messages.size()); }

  /// The place of one like this, or of one that others have joined since, or -1.
  int Find(const MailMessage& message) const;
  /// How many of a thing wait there.
  int CountOf(const std::string& item) const;
  /// For somebody who looks for this thing.
  void BringToTop(const std::string& item);
  std::vector<MailMessage> GetStackMessages(const MailMessage& message) const;  // the full ones first
  /// One message a stack, and one for all boxes of a kind.
  void PutMessage(const MailMessage& message);
  /// What the inventory had no room for joins others of its kind first: bottles are emptied one by one. Tells
  /// whether it is the first of its kind there.
  bool PutLeft(MailMessage left);
  void RemoveMessage(int index);
  /// So many of a thing, in whichever messages they lie.
  void Remove(const std::string& item, int quantity);
  /// Takes off what has reached the inventory.
  void RemoveFromMessage(int index, int quantity);

  void PutLootbox(const std::string& uid, int count);
  // By what is sold, such as "SailorBox.5".
  static std::string GetLootboxHeader(const std::string& marketUid) {
    return marketUid.substr(0, marketUid.find('.'));
  }
  int GetLootboxCount(const std::string& marketUid) const;
  void RemoveLootBox(const std::string& marketUid);

  /// The life is over and no longer stored; what still arrives is for the next one.
  void Forget() { _data = {}; }

 private:
  struct MailMessages {
    std::vector<MailMessage> Messages;
    FIELDS(MailMessages, Messages)
  };

  int StackOf(const std::string& item) const { return std::max(_items.Get(item).StackSize, 1); }
  int FindBox(const std::string& marketUid) const;

  core::IDataService& _dataService = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  MailMessages _data;
};

}  // namespace game::shop
