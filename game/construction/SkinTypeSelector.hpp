#pragma once

#include "engine/container/Bound.hpp"
#include "engine/scene/Object.hpp"
#include "game/progression/SkinsData.hpp"

namespace game::construction {

/// Gives constructions the colours that their skins are named for.
class SkinTypeSelector {
 public:
  void SetSkin(engine::Object* go, const std::string& skin, bool inPreview);

 private:
  const progression::SkinsData& _skinsData = engine::Bound();
};

}  // namespace game::construction
