// Groups of players that see different variants of the game, to compare them.
#pragma once

#include "engine/base/EnumNames.hpp"

namespace game::core {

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

}  // namespace game::core
