// The small shop beside the recipes.
#pragma once

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/shop/ModernShopShelf.hpp"

namespace game::shop {

class ShopInCraftManager {
 public:
  static bool IsOpen() { return core::Lessons::TutorialDone && !core::SaveSwitches::SandboxEnabled; }
  /// Fills the shelf in `place` with products that suit the tab of recipes, and sells them until `Close`.
  void CreateShop(const engine::Object& place, const std::string& tab);
  void ScrollToTop() {
    if (_shelf) _shelf->ScrollToTop();
  }
  void Close() {
    if (_shelf) _shelf->Unlisten();
  }

 private:
  ModernShopCards& _cards = engine::Bound();
  const ModernShopData& _data = engine::Bound();
  engine::Ref<ModernShopShelf> _shelf;
};

}  // namespace game::shop
