#include <gtest/gtest.h>

#include "game/player/WeaponModels.hpp"

namespace {

using namespace game::player;

TEST(Weapons, TellTheirDamageASecond) {
  const auto models = *engine::FromText<WeaponModels>(R"({"List": [
      {"Uid": "Club", "_minDamage": 3, "_maxDamage": 4, "TimeForAttack": 1},
      {"Uid": "Club", "_minDamage": 30, "_maxDamage": 40},
      {"Uid": "Stick", "_minDamage": 2, "_maxDamage": 3, "TimeForAttack": 1},
      {"Uid": "Broken", "_minDamage": 2, "_maxDamage": 3, "TimeForAttack": 0}]})");
  EXPECT_EQ(models.Get("Club")->GetDPS(), 4);  // the first row; 3.5 and 2.5 both go to the even neighbour
  EXPECT_EQ(models.Get("Stick")->GetDPS(), 2);
  EXPECT_EQ(models.Get("Broken")->GetDPS(), 0);
  EXPECT_FALSE(models.Get("Log"));
}

}  // namespace
