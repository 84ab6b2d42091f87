// Gives the player a skin, or its price in dublons if the player owns the skin already.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/Skins.hpp"

namespace game::progression {

class SkinGiver {
 public:
  /// Returns what to show the player.
  SkinTakePopupValue Give(const items::Item& skin);

 private:
  int PriceOf(const std::string& building, ui::ColorType color) const;

  SkinsBuyManager& _owned = engine::Bound();
  const SkinsData& _skins = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
};

}  // namespace game::progression
