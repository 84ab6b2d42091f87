// What draws a look at the shop: the badge on what leads there, and the marks on its rubrics.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Component.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/shop/MailManager.hpp"
#include "game/shop/ModernShopData.hpp"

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

/// What is new in the shop: so many things wait in the mailbox, or a quest asks for the super chest.
class RedMarkerForModernShopManager {
 public:
  static inline engine::Lasting<bool> FreeRubricClicked{false};  // since the game was started

  int ScoreMarked() const;
  static bool IsChestWanted();  // by a quest, and the player hasn't looked for it yet

 private:
  const MailManager& _mail = engine::Bound();
};

/// Marks some rubrics once a day, until they are opened.
class RedMarkEveryDayManager {
 public:
  bool GetRedMark(const ModernShopRubric& rubric) const;
  void RubricClick(const ModernShopRubric& rubric);

 private:
  core::IDataService& _dataService = engine::Bound();
  const core::BaseTimeProvider& _timeProvider = engine::Bound();
};

}  // namespace game::shop
