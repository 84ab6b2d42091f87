// Single numbers of the game's balance that many of its parts read.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/AbTestGroupName.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/RecordNames.hpp"

namespace game::core {

enum class TierType { Tier1, Tier2, Tier3 };  // of the player's country
NAMES(TierType, Tier1, Tier2, Tier3)
/// The next tier. After the last tier comes the first.
constexpr TierType Next(TierType tier) {
  return tier == TierType::Tier3 ? TierType::Tier1 : static_cast<TierType>(static_cast<int>(tier) + 1);
}

/// Whom a special offer is for: players who have never paid, who have paid, and who have paid and seen
/// `Paid1`.
enum class TypeSpecialOfferCondition { NoPaid, Paid1, Paid2 };
NAMES(TypeSpecialOfferCondition, NoPaid, Paid1, Paid2)

struct ExtraSettings {
  struct SizeCost {
    int Size = 0, Cost = 0;
    FIELDS(SizeCost, Size, Cost)
  };
  struct ChestTimeByTier {
    TierType Tier = TierType::Tier1;
    int Seconds = 0;
    FIELDS(ChestTimeByTier, Tier, Seconds)
  };
  struct SpecialOffer {
    TypeSpecialOfferCondition Type = TypeSpecialOfferCondition::NoPaid;
    ProductName IapUid;
    FIELDS(SpecialOffer, Type, IapUid)
  };

  // Sharks, in seconds and metres.
  int MinDelayNextSharkAttack = 240, MaxDelayNextSharkAttack = 420;
  int DelaySharkAttackIfPlayerFool = 180;  // nothing uses it yet
  int SharkAttackDoveTime = 25;
  float TimeForResurrectionShark = 20;
  float TimeDestroySharkDrop = 60;
  float SharkMinMandatoryDetectDistance = 3.5f;  // nothing uses it yet
  float SharkWaitTimeForDetect = 20;             // a shark sees any swimmer after this time in the water

  // How long things show, in seconds.
  float TimeForShowHealthBarOnHitEnemy = 4;
  float TimeFlashSelectedItemInShowQuest = 4;  // nothing uses it yet
  float RadarIconFlashTimePeriodic = 4, RadarIconFlashPauseTime = 120;
  int QuestDoneDelayShow = 15;  // nothing uses it yet

  // Room and work, with prices in the premium currency.
  int AddInventorySize = 15;     // cells of a bought inventory
  int AddInventoryQuantity = 2;  // how many can be bought
  int CostSecondInventory = 40;
  int OpenStationCellVideoCount = 3;
  int CostExtendedProcesses = 15;
  int CostUnblockSandboxRecipe = 10;
  float CollectorMinutesReadyResource = 3;
  int CollectorMaxResources = 20;
  std::vector<SizeCost> CollectorCountCost;
  std::vector<std::string> FreeCookSequenceStations;
  int VideoWatchForClosedDrop = 3;

  // Quests.
  int HourUpdate = 5;  // the hour at which the new daily quests come
  int QuantityStartQuest = 5;
  int DailyQuestsLevelProhibited = 6, AchievementsLevelProhibited = 8;  // the levels that open these
  int QuestSequencePrizeMaxForOrdinary = 3, QuestSequencePrizeMaxForDaily = 5;
  ItemName QuestSequencePrizeUid = "QuestBox";
  int QuestSequencePrizeHoursForReset = 24;

  // The premium currency and its offers, some of which differ for an old and a new group of players.
  int DublonEveryDay = 20;
  std::vector<ProductName> StartDublonOffersOld, StartDublonOffersNew, DublonOffersOld, DublonOffersNew;
  std::string QuestForStartOffers = "EventQuest.BuildCampfire"_quest;
  int StOfferMaxShowWindowsInSequence = 5;
  int StOfferAfterWindowShowVideoOffers = 20;
  int StOfferMaxVideoWindowsInSequence = 2;
  int StOfferFakeTimer = 1440;          // minutes until an offer closes itself
  int StOfferQuntityVideoForPrize = 2;  // how many films earn the free prize
  std::vector<SpecialOffer> SpecialOfferSettings;

  const std::vector<ProductName>& StartDublonOffers(AbTestGroupName group) const {
    return IsOld(group) ? StartDublonOffersOld : StartDublonOffersNew;
  }
  const std::vector<ProductName>& DublonOffers(AbTestGroupName group) const {
    return IsOld(group) ? DublonOffersOld : DublonOffersNew;
  }

  // Sea chests.
  int MaxBuiltDublonChests = 3;
  int Cost10MinutesForDublonChest = 10;
  int DublonChestVideoSmallSpeedUpTime = 20,
      DublonChestVideoSpeedUpTime = 30;  // minutes that a film takes off
  std::vector<ItemName> DublonChestUidSmallSpeedUp;
  std::vector<ChestTimeByTier> SpawnTimeSpecialChest1, SpawnTimeSpecialChest2;

  std::string _serverName;  // of the leaderboards; "": the game's own server
  std::string ServerName() const {
    return _serverName.empty() || _serverName.ends_with('/') ? _serverName : _serverName + '/';
  }

  FIELDS(ExtraSettings, MinDelayNextSharkAttack, MaxDelayNextSharkAttack, DelaySharkAttackIfPlayerFool,
         SharkAttackDoveTime, TimeForResurrectionShark, TimeDestroySharkDrop, SharkMinMandatoryDetectDistance,
         SharkWaitTimeForDetect, TimeForShowHealthBarOnHitEnemy, TimeFlashSelectedItemInShowQuest,
         RadarIconFlashTimePeriodic, RadarIconFlashPauseTime, QuestDoneDelayShow, AddInventorySize,
         AddInventoryQuantity, CostSecondInventory, OpenStationCellVideoCount, CostExtendedProcesses,
         CostUnblockSandboxRecipe, CollectorMinutesReadyResource, CollectorMaxResources, CollectorCountCost,
         FreeCookSequenceStations, VideoWatchForClosedDrop, HourUpdate, QuantityStartQuest,
         DailyQuestsLevelProhibited, AchievementsLevelProhibited, QuestSequencePrizeMaxForOrdinary,
         QuestSequencePrizeMaxForDaily, QuestSequencePrizeUid, QuestSequencePrizeHoursForReset,
         DublonEveryDay, StartDublonOffersOld, StartDublonOffersNew, DublonOffersOld, DublonOffersNew,
         QuestForStartOffers, StOfferMaxShowWindowsInSequence, StOfferAfterWindowShowVideoOffers,
         StOfferMaxVideoWindowsInSequence, StOfferFakeTimer, StOfferQuntityVideoForPrize,
         SpecialOfferSettings, MaxBuiltDublonChests, Cost10MinutesForDublonChest,
         DublonChestVideoSmallSpeedUpTime, DublonChestVideoSpeedUpTime, DublonChestUidSmallSpeedUp,
         SpawnTimeSpecialChest1, SpawnTimeSpecialChest2, _serverName)

 private:
  static bool IsOld(AbTestGroupName group) { return group == AbTestGroupName::Old_Impression_Offer_Dublon; }
};

}  // namespace game::core
