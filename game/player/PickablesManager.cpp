#include "game/player/PickablesManager.hpp"

#include "engine/base/Log.hpp"

namespace game::player {

const items::IPickable* PickablesManager::Get(const std::string& uid) const {
  if (const items::IPickable* const fixed = _fixed.Get(uid)) return fixed;
  return _generated.Get(uid);
}

void PickablesManager::Take(const std::string& uid, bool isExp, std::function<void()> onSpaceEnough) {
  const items::IPickable* const kind = Get(uid);
  if (!kind) return;
  items::AddItemData request{.Placement = "Water"};
  int records = 0;
  for (const items::ItemEntry* const entry : kind->GetEntries()) {
    const int count = entry->Count();
    if (entry->Name == "DiaryRecord")
      records += count;
    else if (entry->IsSpecial)
      engine::LogInfo("Собран специальный предмет " + entry->Name + " в количестве " + std::to_string(count));
    else if (entry->Name != "Nothing")
      request.Items.Items.push_back({entry->Name, count});
  }
  const auto taken = [=, this, items = request.Items.Items] {
    CountTaken(uid, items);
    if (isExp && kind->Type() == items::TypeGeneratedItems::Floating)
      _addExperience.Fire(core::ExpType::ResFromOcean);
    for (int record = 0; record < records; ++record) _diary.UseRecordOf(uid);
    if (onSpaceEnough) onSpaceEnough();
  };
  if (onSpaceEnough) request.OnSpaceEnough = [=](bool) { taken(); };
  _addItems.Fire(request);
  if (!onSpaceEnough) taken();
}

void PickablesManager::CountTaken(const std::string& uid, const std::vector<items::ItemForAdd>& items) {
  _statistics.Fire("container.collected." + uid, 1);
  int total = 0;
  for (const items::ItemForAdd& item : items) {
    total += item.Quantity;
    for (const char* const key : {"resource.collected.", "item.collect.", "achi.craft."})
      _statistics.Fire(key + item.Uid, item.Quantity);
  }
  _statistics.Fire("resource.collected.all", total);
}

}  // namespace game::player
