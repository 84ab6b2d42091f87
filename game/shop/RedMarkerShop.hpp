// The badge on what leads to the shop.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Component.hpp"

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

class RedMarkerForModernShopManager {
 public:
  int ScoreMarked() const {
    engine::NotBuilt("what is new in the shop");
    return -1;
  }
};

}  // namespace game::shop
