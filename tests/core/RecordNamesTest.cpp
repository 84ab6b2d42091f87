// Names in authored files that no record has, and figures that contradict each other.
#include <gmock/gmock.h>

#include "game/construction/LiveBuildings.hpp"
#include "game/core/RecordNames.hpp"
#include "game/enemies/MapShark.hpp"
#include "game/enemies/NightRaids.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/progression/RewardsData.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/StartIngridients.hpp"
#include "game/shop/TimeOffers.hpp"
#include "game/stations/Stations.hpp"
#include "game/store/Products.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/LongUnlockManager.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using namespace game;

template <class T>
void Read(const char* name) {
  engine::Asset<T>(name);
}

TEST_F(Authoring, EachMistypedNameIsOneLineWithItsFileAndRow) {
  const struct {
    const char *file, *from, *to;
    void (*read)(const char* name);
    const char *name, *told;
  } slips[] = {
      {"tables/products.tsv", "\tCanned:3|Bottle", "\tCaned:3|Bottle", Read<store::IAPsDataBase>,
       "IAPsDataBase",
       R"(tables/products.tsv: UniversalBuff/Rewards/0/Thing: expected an item that there is, found "Caned")"},
      {"tables/time-offers.tsv", "food_offer", "fod_offer", Read<shop::TimeOffersData>, "TimeOffersData",
       R"(tables/time-offers.tsv: fod_offer/ShopUid: expected a product that there is, found "fod_offer")"},
      {"tables/station-upgrades.tsv", "Stone:8", "Stome:8", Read<stations::Stations>, "Stations",
       R"(tables/station-upgrades.tsv: Campfire/Ingredients/0/Thing: expected an item that there is, found "Stome")"},
      {"tables/island-enemies.tsv", "Crab:1", "Crap:1", Read<world::EnemiesOnIslands>, "EnemiesOnIslands",
       R"(tables/island-enemies.tsv: 1/Enemies/Uid: expected an enemy that there is, found "Crap")"},
      {"settings/NightRaids.json", "Castaway", "Castawya", Read<enemies::NightRaidsSettings>, "NightRaids",
       R"(settings/NightRaids.json: Raids/0/Enemies/0/Uid: expected an enemy that there is, found "Castawya")"},
      {"tables/priority-for-shark.tsv", "ThatchFoundation", "Thatch", Read<enemies::PriorityForShark>,
       "PriorityForShark",
       R"(tables/priority-for-shark.tsv: Thatch/Uid: expected an item that there is, found "Thatch")"},
      {"settings/LiveBgData.json", "Machete:", "Machette:", Read<construction::LiveBgData>, "LiveBgData",
       R"(settings/LiveBgData.json: _weapons/1/Weapons/1/ItemUid: expected an item that there is, found "Machette")"},
      {"tables/unlocks.tsv", "KeyCard:1", "KeyCart:1", Read<world::LongUnlockData>, "LongUnlockData",
       R"(tables/unlocks.tsv: Bunker1/Items/Thing: expected an item that there is, found "KeyCart")"},
      {"tables/daily-prizes.tsv", "Rope", "Rop", Read<progression::RewardsData>, "RewardsData",
       R"(tables/daily-prizes.tsv: Rop/Uid: expected an item that there is, found "Rop")"},
      {"tables/weapons.tsv", "\tArrow", "\tArow", Read<player::WeaponModels>, "WeaponModels",
       R"(tables/weapons.tsv: Bow/Ammo: expected an item that there is, found "Arow")"},
      {"settings/StartIngridients.json", "Trash", "Thrash", Read<save::StartIngridients>, "StartIngridients",
       R"(settings/StartIngridients.json: Backpack/2/Thing: expected an item that there is, found "Thrash")"},
      // a wrong column name is told for the first row alone
      {"tables/quests.tsv", "\tQuiet\t", "\tQuite\t", Read<quests::QuestsDatabase>, "QuestsDatabase",
       "tables/quests.tsv: Chapter.Knocking/Quite: expected one of Uid, "},
  };
  for (const auto& slip : slips) {
    std::string text = *engine::files::Read(engine::files::Authored(slip.file));
    const size_t place = text.find(slip.from);
    ASSERT_NE(place, text.npos) << slip.from;
    Write(slip.file, text.replace(place, std::string(slip.from).size(), slip.to));
  }
  for (const auto& slip : slips) {
    log.clear();
    slip.read(slip.name);
    EXPECT_THAT(log, testing::ElementsAre(testing::StartsWith(slip.told)));
  }
}

TEST_F(Authoring, WhatCostsMoneyHasOnePrice) {
  Write("tables/products.tsv",
        "Uid\tType\tinapp_cost\t_price\nnuts\tPurchase\t1.99\t0.99\nbolts\tPurchase\t1.99\t1.99\n"
        "film\tVideo\t1\t0\n");
  Read<store::IAPsDataBase>("IAPsDataBase");
  EXPECT_THAT(log,
              testing::ElementsAre("tables/products.tsv: nuts/_price: expected the price that inapp_cost "
                                   "tells, found 0.99"));
}

}  // namespace
