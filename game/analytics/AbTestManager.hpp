// Which group of players this one belongs to in each trial.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Names.hpp"
#include "engine/scene/Asset.hpp"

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
NAMES(AbTestGroupName, NotRecognized, Coins_3, Coins_6, Video_coins, Quests_Dublon_No, Quests_Dublon_Small_01,
      Quest_Dublon_Table, No_Discount, Discount, Old_Offer_Screens, New_Offer_Screens,
      Old_Impression_Offer_Dublon, New_Impression_Offer_Dublon)

/// Players divide among the groups of a trial. Each has one group so far, so nothing is drawn.
struct AbTestSetting {
  struct AbTestValue {
    std::string Name;
    AbTestGroupName DefaultGroup = AbTestGroupName::NotRecognized;
    FIELDS(AbTestValue, Name, DefaultGroup)
  };

  std::vector<AbTestValue> tests;
  FIELDS(AbTestSetting, tests)
};

class AbTestManager {
 public:
  AbTestGroupName GetGroupForTest(const std::string& test) const;

 private:
  const AbTestSetting& _settings = engine::Asset<AbTestSetting>("AbTestSetting");
};

}  // namespace game::analytics
