// Addresses of the game's web pages. Nothing leads to a page while its address is empty.
#pragma once

#include "engine/base/Fields.hpp"

namespace game::core {

struct Links {
  std::string Store, Terms, Privacy;
  FIELDS(Links, Store, Terms, Privacy)
};

}  // namespace game::core
