// The badge on what leads to the shop.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Component.hpp"
#include "game/shop/MailManager.hpp"

namespace game::shop {

class RedMarkerShop : public engine::Component {
 public:
  /// How much is new there; 0 shows "!", below 0 hides the badge.
  void Show(int mark);

 private:
  engine::Ref<engine::Object> _mark;
  engine::Ref<engine::Label> _text;
  FIELDS(RedMarkerShop, _mark, _text)
};

/// What is new in the shop: so many things wait in the mailbox.
class RedMarkerForModernShopManager {
 public:
  int ScoreMarked() const {
    const auto waiting = static_cast<int>(_mail.GetMessages().size());
    return waiting > 0 ? waiting : -1;
  }

 private:
  const MailManager& _mail = engine::Bound();
};

}  // namespace game::shop
