// What stands where in the shop: its rubrics, and the cards in the lines of each.
#pragma once

#include <vector>

#include "engine/base/Color.hpp"
#include "engine/base/EnumNames.hpp"

namespace game::shop {

enum class TypeModernShopRubric {
  Ordinary,
  Mail,         // what waits for the player
  Soon,         // can't be opened yet
  ShopInCraft,  // stands beside the recipes
  Offers,       // offers for a limited time
  Free          // hidden once the player has paid for something
};
NAMES(TypeModernShopRubric, Ordinary, Mail, Soon, ShopInCraft, Offers, Free)

enum class TypeModernShopCell {
  Small,
  Big,
  Mail,
  MailEmpty,
  OneItem,
  Timer,
  Appwall,
  RandomSmall,
  SuperBox,
  SuperBoxFree,  // shown only while a quest asks for it
  SmallFree,
  TimeOffer,
  LootBox,
  FundedBox,
  SpecialOffer,
  Empty
};
NAMES(TypeModernShopCell, Small, Big, Mail, MailEmpty, OneItem, Timer, Appwall, RandomSmall, SuperBox,
      SuperBoxFree, SmallFree, TimeOffer, LootBox, FundedBox, SpecialOffer, Empty)

enum class TypeRibbon { Special, New, Best, Limited, Sales, Free, None };
NAMES(TypeRibbon, Special, New, Best, Limited, Sales, Free, None)

struct ModernShopCell {
  TypeModernShopCell Type = TypeModernShopCell::Small;
  std::string Uid;  // of the product
  int Line = 0;
  TypeRibbon Ribbon = TypeRibbon::None;
  FIELDS(ModernShopCell, Type, Uid, Line, Ribbon)
};

struct ModernShopRubric {
  std::string Uid;  // the text "Rubric." + Uid is the rubric's name
  TypeModernShopRubric Type = TypeModernShopRubric::Ordinary;
  std::string Icon;
  std::vector<ModernShopCell> Cells;
  bool RedMarkEveryDay = false;  // marked every day until it is opened
  FIELDS(ModernShopRubric, Uid, Type, Icon, Cells, RedMarkEveryDay)

  int GetAmountLines() const;  // at least one
  std::vector<ModernShopCell> GetCells(int line) const;
};

class ModernShopData {
 public:
  const std::vector<ModernShopRubric>& GetRubrics() const { return _modernShop; }
  /// The first rubric of this kind. Throws when there is none.
  const ModernShopRubric& GetRubric(TypeModernShopRubric type) const;
  /// The rubric beside the recipes of `tab`: the one named like the tab, or else the first `ShopInCraft`.
  const ModernShopRubric& GetShopInCraft(const std::string& tab) const;
  engine::Color GetRibbonColor(TypeRibbon type) const;  // black for a ribbon without a colour

 private:
  struct RibbonColors {
    TypeRibbon Type = TypeRibbon::None;
    engine::Color Color;
    FIELDS(RibbonColors, Type, Color)
  };

  std::vector<RibbonColors> _ribbonColorses;
  std::vector<ModernShopRubric> _modernShop;
  FIELDS(ModernShopData, _ribbonColorses, _modernShop)
};

}  // namespace game::shop
