// Which group of players this one belongs to in each trial.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::analytics {

enum class AbTestGroupName {
  NotRecognized,
  Coins_3,
  Coins_6,
  Video_coins,
  Quests_Dublon_No,
  Quests_Dublon_Small_01,
  Quest_Dublon_Table,
  No_Discount,
  Discount,
  Old_Offer_Screens,
  New_Offer_Screens,
  Old_Impression_Offer_Dublon,
  New_Impression_Offer_Dublon
};

class AbTestManager {
 public:
  /// The test's usual group for a player who takes no part.
  AbTestGroupName GetGroupForTest(const std::string&) const {
    engine::NotBuilt("trials with groups of players");
    return AbTestGroupName::NotRecognized;
  }
};

}  // namespace game::analytics
