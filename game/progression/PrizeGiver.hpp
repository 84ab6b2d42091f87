// Gives the player prizes, such as those for coming back. The player owns skins at once. All else waits in
// the mailbox.
#pragma once

#include "game/items/ItemsForAdd.hpp"
#include "game/progression/SkinGiver.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::progression {

class PrizeGiver {
 public:
  /// Saves the prizes, with all that was stored before, and only then shows them one after the other.
  void Give(const std::vector<items::ItemForAdd>& prizes);
  /// Saves the prizes without showing them, for callers that show them in their own way.
  void GiveSilently(const std::vector<items::ItemForAdd>& prizes);

 private:
  using Things = std::shared_ptr<std::vector<std::string>>;

  /// Stores the prize, and returns a function that shows it and then calls `next`. Adds the prize to `wanted`
  /// if the player wants to see it in the mailbox.
  std::function<void(ui::Action next)> HandOver(const items::ItemForAdd& prize, const Things& wanted);

  const items::Items& _items = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  shop::MailManager& _mailManager = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  SkinGiver& _skins = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::progression
