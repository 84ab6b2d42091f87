#pragma once

#include "engine/scene/Object.hpp"
#include "game/progression/SkinsData.hpp"

namespace game::ui {

/// Gives constructions the colours that their skins are named for.
class SkinTypeSelector {
 public:
  explicit SkinTypeSelector(const progression::SkinsData& skinsData) : _skinsData(skinsData) {}

  void SetSkin(engine::Object* go, const std::string& skin, bool inPreview);

 private:
  const progression::SkinsData& _skinsData;
};

}  // namespace game::ui
