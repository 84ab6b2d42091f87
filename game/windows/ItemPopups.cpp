#include "game/windows/ItemPopups.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(UIItemFindOnMapPopup)

void NoHaveItemManager::Open(std::map<std::string, int> missing) {
  std::vector<const items::Item*> items;
  std::vector<int> counts;
  for (const auto& [uid, count] : missing) {
    items.push_back(&_items.Get(uid));
    counts.push_back(count);
  }
  _view->SetItems(items, counts);
}

void ItemFindOnMapPopupManager::Open(const items::Item* item) {
  _view->Refresh(_localization.Get(item->GetUid(), "Name"), _localization.Get(item->GetUid(), "Description"));
  _view->SetItem(*item);
}

}  // namespace game::windows
