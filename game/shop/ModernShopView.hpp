// The shop as the player sees it: its rubrics on the left, and beside them what the chosen one holds.
#pragma once

#include "game/ui/List.hpp"
#include "game/ui/Window.hpp"

namespace game::shop {

class ModernShopView : public ui::AbstractPanel {
 public:
  struct Rubric {
    std::string Name, Icon, Count;  // Count: how much is new; none hides the badge
    bool New = false, Chosen = false;
    FIELDS(Rubric, Name, Icon, Count, New, Chosen)
  };
  /// A thing with one button. A price has a picture beside it, or none.
  struct Card {
    std::string Icon, Count, Name, Text, Button;
    bool Coin = false, Film = false, Live = true;
    FIELDS(Card, Icon, Count, Name, Text, Button, Coin, Film, Live)
  };

  void SetRubrics(const std::vector<Rubric>& rubrics) { _rubrics->Show(rubrics); }
  void SetMail(const std::vector<Card>& messages, const std::string& note);
  void SetGoods(const std::vector<Card>& goods);
  void ScrollToTop();
  void Listen(const std::function<void(int)>& onRubric, const std::function<void(int)>& onMessage,
              const std::function<void(int)>& onGoods);

 private:
  engine::Ref<ui::List> _rubrics, _mail, _goods;
  engine::Ref<engine::Label> _note;
  FIELDS(ModernShopView, _rubrics, _mail, _goods, _note)
};

}  // namespace game::shop
