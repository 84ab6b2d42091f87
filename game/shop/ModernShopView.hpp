// The shop as the player sees it: its rubrics on the left, and beside them what the chosen one holds.
#pragma once

#include "game/shop/ModernShopShelf.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Window.hpp"

namespace game::shop {

class ModernShopView : public ui::AbstractPanel {
 public:
  struct Rubric {
    std::string Uid;                // by which tutorials find the rubric
    std::string Name, Icon, Count;  // Count: how much is new, on a badge
    std::string Soon;               // tells that the rubric can't be opened yet; "" when it can
    std::string Ribbon;             // the ribbon's text, such as "New"
    bool New = false, Chosen = false;
    bool LineAbove = false, LineBelow = false;  // set the rubric apart from its neighbours
    FIELDS(Rubric, Name, Icon, Count, Soon, Ribbon, New, Chosen, LineAbove, LineBelow)
  };

  void SetRubrics(const std::vector<Rubric>& rubrics);
  void SetMail(const std::vector<MailCard>& messages, const std::string& note);
  void SetGoods(std::vector<ShopCard> goods);
  void ScrollToTop();
  void Listen(const std::function<void(int)>& onRubric, const std::function<void(int)>& onMessage,
              const std::function<void(int)>& onGoods);

 private:
  engine::Ref<ui::List> _rubrics, _mail;
  engine::Ref<ModernShopShelf> _goods;
  engine::Ref<engine::Label> _note;
  FIELDS(ModernShopView, _rubrics, _mail, _goods, _note)
};

}  // namespace game::shop
