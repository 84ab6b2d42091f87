// Pages of the game that players can be sent to.
#pragma once

#include "engine/base/Fields.hpp"

namespace game::startup {

struct Links {
  std::string Store, Privacy;
  FIELDS(Links, Store, Privacy)
};

}  // namespace game::startup
