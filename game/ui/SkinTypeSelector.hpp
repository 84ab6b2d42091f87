#pragma once

#include <string>

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::ui {

/// Gives constructions the colours that their skins are named for.
class SkinTypeSelector {
 public:
  /// The plain look for an empty skin. Does nothing without an object.
  void SetSkin(engine::Object*, const std::string& skin, bool /*inPreview*/) {
    if (!skin.empty()) engine::NotBuilt("skins of constructions");
  }
};

}  // namespace game::ui
