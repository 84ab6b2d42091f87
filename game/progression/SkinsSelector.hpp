// Which skin the player has chosen for each construction.
#pragma once

#include <optional>

#include "engine/base/Log.hpp"
#include "game/progression/SkinsData.hpp"

namespace game::progression {

class ISkinsSelector {
 public:
  virtual ~ISkinsSelector() = default;
  virtual std::optional<SkinValue> GetSelected(const std::string& buildingUid) = 0;
};

class SkinsSelectManager : public ISkinsSelector {
 public:
  std::optional<SkinValue> GetSelected(const std::string&) override {
    engine::NotBuilt("choosing skins");
    return {};
  }
};

}  // namespace game::progression
