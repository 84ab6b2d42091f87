// Pages of the game that players can be sent to. Nothing leads to one that has no address.
#pragma once

#include "engine/base/Fields.hpp"

namespace game::core {

struct Links {
  std::string Store, Terms, Privacy;
  FIELDS(Links, Store, Terms, Privacy)
};

}  // namespace game::core
