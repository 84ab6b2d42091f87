// Marks that tell of news in the shop: a badge on the buttons that open it, and marks on its rubrics.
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
  /// `mark` is the number on the badge. 0 shows "!", and less hides the badge.
  void Show(int mark);

 private:
  engine::Ref<engine::Object> _mark;
  engine::Ref<engine::Label> _text;
  FIELDS(RedMarkerShop, _mark, _text)
};

/// Finds the number for the badge: of messages in the mailbox, else 0 if a quest asks for the super chest,
/// else -1.
class RedMarkerForModernShopManager {
 public:
  static inline engine::Lasting<bool> FreeRubricClicked{false};  // since the game was started

  int ScoreMarked() const;
  static bool IsChestWanted();  // by a quest, until the player opens the rubric of free things

 private:
  const MailManager& _mail = engine::Bound();
};

/// Marks some rubrics every day until they are opened.
class RedMarkEveryDayManager {
 public:
  bool GetRedMark(const ModernShopRubric& rubric) const;
  void RubricClick(const ModernShopRubric& rubric);

 private:
  core::IDataService& _dataService = engine::Bound();
  const core::BaseTimeProvider& _timeProvider = engine::Bound();
};

}  // namespace game::shop
