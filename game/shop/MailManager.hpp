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
  bool IsCounted = false;  // already counted as gathered, so taking it doesn't count again
  bool operator==(const MailMessage&) const = default;
  FIELDS(MailMessage, Item, Quantity, IsCounted)
};

class MailManager {
 public:
  MailManager() { Load(); }

  void Load();
  void Save() { _dataService.SetObject("mail.messages.data", _data); }

  /// The messages in the order in which the shop shows them. All loot boxes of a kind are one message, the
  /// newest kind first.
  const std::vector<MailMessage>& GetMessages() const { return _data.Messages; }
  int CountMessages() const { return static_cast<int>(_data.Messages.size()); }

  /// The index of an equal message, else of one with more of the same thing, else -1.
  int Find(const MailMessage& message) const;
  int CountOf(const std::string& item) const;
  void BringToTop(const std::string& item);
  std::vector<MailMessage> GetStackMessages(const MailMessage& message) const;  // full stacks first
  /// Adds a message for each stack of things. Loot boxes join the one message of their kind.
  void PutMessage(const MailMessage& message);
  /// Adds what the inventory had no room for, first to older messages, because things such as empty bottles
  /// come one by one. True when the mailbox had none of this thing.
  bool PutLeft(MailMessage left);
  void RemoveMessage(int index);
  void Remove(const std::string& item, int quantity);
  void RemoveFromMessage(int index, int quantity);

  void PutLootbox(const std::string& uid, int count);
  // `marketUid` is a kind of box, or a product such as "SailorBox.5".
  static std::string GetLootboxHeader(const std::string& marketUid) {
    return marketUid.substr(0, marketUid.find('.'));
  }
  int GetLootboxCount(const std::string& marketUid) const;
  void RemoveLootBox(const std::string& marketUid);

  /// Empties the mailbox without saving, because the life is over. What still arrives is for the next life.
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
