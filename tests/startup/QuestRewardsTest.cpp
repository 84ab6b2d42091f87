// Rewards and offers that depend on the player's group in a trial.
#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/quests/AbTestQuestsDublonExecutor.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using core::AbTestGroupName;

struct QuestRewards : GameFixture {};

TEST_F(QuestRewards, ComeFromTheQuestOrFromASmallTable) {
  Enter("Game");
  const auto quests =
      engine::FromText<quests::QuestsDatabase>(R"({"_abTestDublons": [{"Uid": "Fish", "Dublon": 3}]})")
          .value();
  const auto& items = engine::Asset<items::Items>("Items");
  const auto& groups = Get<analytics::AbTestManager>();
  const auto executor = MadeOf<game::quests::AbTestQuestsDublonExecutor>(groups, items, quests);

  const auto table = executor->GetAbTestFromTableReward(
      {{.Thing = {"Log"}, .Amount = 0}, {.Thing = {"Plank"}, .Amount = 5}});
  ASSERT_EQ(table.size(), 1u);
  EXPECT_TRUE(table[0]->Contains("Plank"));
  EXPECT_EQ(table[0]->Quantity(), 5);

  const auto small = executor->GetAbTestFromSmallTable("Fish");
  ASSERT_EQ(small.size(), 1u);
  EXPECT_TRUE(small[0]->Contains("Dublon"));
  EXPECT_EQ(small[0]->Quantity(), 3);
  EXPECT_TRUE(executor->GetAbTestFromSmallTable("Hook").empty());
}

TEST(DublonOffers, DifferForTheOldGroupAlone) {
  core::ExtraSettings settings;
  settings.StartDublonOffersOld = {"a"};
  settings.StartDublonOffersNew = {"b"};
  settings.DublonOffersOld = {"c"};
  settings.DublonOffersNew = {"d"};
  const auto offers = [&](AbTestGroupName group) {
    return settings.StartDublonOffers(group)[0] + settings.DublonOffers(group)[0];
  };
  EXPECT_EQ(offers(AbTestGroupName::Old_Impression_Offer_Dublon), "ac");
  EXPECT_EQ(offers(AbTestGroupName::New_Impression_Offer_Dublon), "bd");
  EXPECT_EQ(offers(AbTestGroupName::NotRecognized), "bd");
}

}  // namespace
