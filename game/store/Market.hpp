// What real money buys, and how a purchase ended.
#pragma once

#include <string>
#include <vector>

#include "game/core/Ingredient.hpp"

namespace game::store {

struct Goods {
  std::string Uid;
  bool Consumable = true;  // can be bought again
  float Price = 0;         // in dollars, while the store has told no price of its own
  std::vector<core::Ingredient> Reward;
  FIELDS(Goods, Uid, Consumable, Price, Reward)
};

enum class Response {
  Ok,
  Deferred,  // waits for approval
  NotValid,
  Failed,  // or given up by the player
  InternetConnectionError,
  InternalError,
  OkFake,
  OkTest
};

inline bool IsSuccess(Response response) {
  return response == Response::Ok || response == Response::OkFake || response == Response::OkTest;
}

}  // namespace game::store
