#include "game/shop/ModernShopView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/quests/Interactable.hpp"

namespace game::shop {

COMPONENT(ModernShopView)

void ModernShopView::SetRubrics(const std::vector<Rubric>& rubrics) {
  _rubrics->Show(rubrics);
  for (size_t place = 0; place < rubrics.size(); ++place) {
    const engine::Object& row = _rubrics->RowAt(place);
    row.Find<quests::InteractableComponent>()->SetComponentUid(rubrics[place].Uid);
    for (const char* const part : {"Icon", "Name"})
      row.At(part)->Find<engine::Graphic>()->Color.a = rubrics[place].Soon.empty() ? 1 : 0.5f;
  }
}

void ModernShopView::SetMail(const std::vector<MailCard>& messages, const std::string& note) {
  _goods->Owner().SetActive(false);
  _mail->Owner().SetActive(true);
  _mail->Show(messages);
  for (size_t place = 0; place < messages.size(); ++place)
    _mail->RowAt(place).Find<quests::InteractableComponent>()->SetComponentUid(messages[place].Uid);
  _note->SetText(note);
}

void ModernShopView::SetGoods(std::vector<ShopCard> goods) {
  _mail->Owner().SetActive(false);
  _goods->Owner().SetActive(true);
  _goods->Show(std::move(goods));
  _note->SetText("");
}

void ModernShopView::ScrollToTop() {
  _mail->Owner().Find<engine::ScrollArea>()->SetPosition({0, 1});
  _goods->ScrollToTop();
}

void ModernShopView::Listen(const std::function<void(int)>& onRubric,
                            const std::function<void(int)>& onMessage,
                            const std::function<void(int)>& onGoods) {
  ListenTo(_rubrics, onRubric);
  ListenTo(_mail, onMessage);
  ListenTo(_goods, onGoods);
}

}  // namespace game::shop
