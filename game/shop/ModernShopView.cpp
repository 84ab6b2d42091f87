#include "game/shop/ModernShopView.hpp"

#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(ModernShopView)

void ModernShopView::SetMail(const std::vector<Card>& messages, const std::string& note) {
  _goods->Owner().SetActive(false);
  _mail->Owner().SetActive(true);
  _mail->Show(messages);
  _note->SetText(note);
}

void ModernShopView::SetGoods(const std::vector<Card>& goods) {
  _mail->Owner().SetActive(false);
  _goods->Owner().SetActive(true);
  _goods->Show(goods);
  _note->SetText("");
}

void ModernShopView::ScrollToTop() {
  for (const auto& list : {_mail, _goods}) list->Owner().Find<engine::ScrollArea>()->SetPosition({0, 1});
}

void ModernShopView::Listen(const std::function<void(int)>& onRubric,
                            const std::function<void(int)>& onMessage,
                            const std::function<void(int)>& onGoods) {
  Hear(_rubrics, onRubric);
  Hear(_mail, onMessage);
  Hear(_goods, onGoods);
}

}  // namespace game::shop
