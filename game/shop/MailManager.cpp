#include "game/shop/MailManager.hpp"

#include <algorithm>

#include "game/items/ContainersFactory.hpp"

namespace game::shop {

/// Drops empty messages, and those whose item no longer exists.
void MailManager::Load() {
  _data = _dataService.GetObject("mail.messages.data", MailMessages());
  for (MailMessage& message : _data.Messages) message.Item = items::PresentItem(message.Item);
  std::erase_if(_data.Messages, [this](const MailMessage& message) {
    return message.Quantity < 1 || !_items.Get(core::ThingType{message.Item});
  });
}

std::vector<MailMessage> MailManager::GetStackMessages(const MailMessage& message) const {
  std::vector<MailMessage> stacks;
  const int stack = StackOf(message.Item);
  for (int left = message.Quantity; left > 0; left -= stack)
    stacks.push_back({message.Item, std::min(left, stack), message.IsCounted});
  return stacks;
}

void MailManager::PutMessage(const MailMessage& message) {
  if (_items.Get(message.Item).Kind == items::ThingClass::Lootbox)
    return PutLootbox(message.Item, message.Quantity);
  std::ranges::copy(GetStackMessages(message), std::back_inserter(_data.Messages));
  Save();
}

int MailManager::CountOf(const std::string& item) const {
  int count = 0;
  for (const MailMessage& message : _data.Messages)
    if (message.Item == item) count += message.Quantity;
  return count;
}

void MailManager::BringToTop(const std::string& item) {
  std::ranges::stable_partition(_data.Messages,
                                [&](const MailMessage& message) { return message.Item == item; });
}

bool MailManager::PutLeft(MailMessage left) {
  const bool isNew = std::ranges::find(_data.Messages, left.Item, &MailMessage::Item) == _data.Messages.end();
  const int stack = StackOf(left.Item);
  for (MailMessage& message : _data.Messages) {
    if (message.Item != left.Item || message.IsCounted != left.IsCounted) continue;
    const int joining = std::clamp(stack - message.Quantity, 0, left.Quantity);
    message.Quantity += joining;
    left.Quantity -= joining;
  }
  PutMessage(left);
  return isNew;
}

void MailManager::RemoveMessage(int index) {
  if (index >= 0 && index < static_cast<int>(_data.Messages.size()))
    RemoveFromMessage(index, _data.Messages[index].Quantity);
}

void MailManager::Remove(const std::string& item, int quantity) {
  for (int index = CountMessages() - 1; index >= 0 && quantity > 0; --index) {
    const MailMessage& message = _data.Messages[index];
    if (message.Item != item) continue;
    const int taken = std::min(quantity, message.Quantity);
    RemoveFromMessage(index, taken);
    quantity -= taken;
  }
}

void MailManager::RemoveFromMessage(int index, int quantity) {
  if (index < 0 || index >= static_cast<int>(_data.Messages.size())) return;
  MailMessage& message = _data.Messages[index];
  message.Quantity -= quantity;
  const bool isTaken = message.Quantity < 1;
  if (isTaken) _data.Messages.erase(_data.Messages.begin() + index);
  Save();
  if (isTaken) _statisticsAdd.Fire("Mail.Take", 1);
}

int MailManager::Find(const MailMessage& message) const {
  auto found = std::ranges::find(_data.Messages, message);
  if (found == _data.Messages.end())
    found = std::ranges::find_if(_data.Messages, [&](const MailMessage& each) {
      return each.Item == message.Item && each.IsCounted == message.IsCounted &&
             each.Quantity > message.Quantity;
    });
  return found == _data.Messages.end() ? -1 : static_cast<int>(found - _data.Messages.begin());
}

int MailManager::FindBox(const std::string& marketUid) const {
  const auto found = std::ranges::find(_data.Messages, GetLootboxHeader(marketUid), &MailMessage::Item);
  return found == _data.Messages.end() ? -1 : static_cast<int>(found - _data.Messages.begin());
}

void MailManager::PutLootbox(const std::string& uid, int count) {
  if (const int index = FindBox(uid); index >= 0) {
    count += _data.Messages[index].Quantity;
    _data.Messages.erase(_data.Messages.begin() + index);
  }
  _data.Messages.insert(_data.Messages.begin(), {uid, count});
  Save();
  _statisticsAdd.Fire("new.mail", 1);
}

int MailManager::GetLootboxCount(const std::string& marketUid) const {
  return CountOf(GetLootboxHeader(marketUid));
}

void MailManager::RemoveLootBox(const std::string& marketUid) {
  const int index = FindBox(marketUid);
  if (index < 0) return;
  const bool isLast = _data.Messages[index].Quantity == 1;
  RemoveFromMessage(index, 1);
  if (!isLast) _statisticsAdd.Fire("Mail.Take", 1);
}

}  // namespace game::shop
