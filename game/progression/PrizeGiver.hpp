// Hands over what was earned by coming back or by staying. Paints are owned at once, all else waits in the
// mailbox.
#pragma once

#include "game/items/ItemsForAdd.hpp"
#include "game/progression/SkinGiver.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::progression {

class PrizeGiver {
 public:
  /// Takes the prizes to the disk, with all that was stored before, and only then shows them one after the
  /// other.
  void Give(const std::vector<items::ItemForAdd>& prizes);
  /// The same for whoever shows them in a way of his own.
  void Keep(const std::vector<items::ItemForAdd>& prizes);

 private:
  using Things = std::shared_ptr<std::vector<std::string>>;

  /// Answers how it is shown before the next one. What the player wants to see in his mailbox joins `wanted`.
  std::function<void(ui::Action next)> HandOver(const items::ItemForAdd& prize, const Things& wanted);

  const items::Items& _items = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  shop::MailManager& _mailManager = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  SkinGiver& _skins = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::progression
