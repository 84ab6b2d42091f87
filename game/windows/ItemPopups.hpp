// Popups about items: which ones the player still lacks, and what an item is that can be found on an island.
#pragma once

#include <map>

#include "game/items/InventoryPopups.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::windows {

/// Opened with the missing items, and how many of each.
class NoHaveItemManager : public ui::AbstractWindowManager<items::NoHaveItemView>,
                          public ui::IPopUp,
                          public ui::IOpen<std::map<std::string, int>> {
 public:
  void Open(std::map<std::string, int> missing) override;
  void Listen() override { _view->Listen(OnBack()); }

 private:
  const items::Items& _items = engine::Bound();
};

class UIItemFindOnMapPopup : public ui::UIAlertPopup {
 public:
  void SetItem(const items::Item& item) { _item->Set(item, 0, true, -1); }

 private:
  engine::Ref<items::UIUpgradableResultSlot> _item;
  FIELDS_AFTER(ui::UIAlertPopup, UIItemFindOnMapPopup, _item)
};

class ItemFindOnMapPopupManager : public ui::AbstractWindowManager<UIItemFindOnMapPopup>,
                                  public ui::IPopUp,
                                  public ui::IOpen<const items::Item*> {
 public:
  void Open(const items::Item* item) override;
  void Listen() override { _view->Listen(OnBack()); }

 private:
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::windows
