#pragma once

#include "engine/base/Log.hpp"
#include "game/construction/BuilderJson.hpp"

namespace game::construction {

/// Builds a dove of an older save anew.
class ConverterToNewBuild {
 public:
  void Convert(const BuilderJson&) { engine::NotBuilt("doves of older saves"); }
};

}  // namespace game::construction
