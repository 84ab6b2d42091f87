#include "game/ui/List.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Sprites.hpp"

namespace game::ui {

COMPONENT(List)

void List::Filler::operator()(const char* name, const std::string& text) const {
  const engine::Object* const child = row.At(name);
  if (!child) return;
  if (auto* const label = child->Find<engine::Label>())
    label->SetText(text);
  else
    UISupport::SetSprite(child->Find<engine::Image>(), text);
}

void List::Filler::operator()(const char* name, const engine::SpriteRef& sprite) const {
  if (const engine::Object* const child = row.At(name)) child->Find<engine::Image>()->SetSprite(sprite);
}

void List::Filler::operator()(const char* name, const bool& is) const {
  if (engine::Object* const child = row.At(name)) child->SetActive(is);
}

void List::SetRows(size_t count) {
  Row->SetActive(false);
  while (_rows.size() < count) {
    engine::Object& row = engine::Instantiate(*_scene, *Row, Row->Parent());
    if (auto* const button = row.Find<UISimpleButton>()) {
      button->SetUpClick(true);
      button->Listen([this](int index) { Do(_onRow, index); }, static_cast<int>(_rows.size()));
    }
    _rows.emplace_back(row);
  }
  for (size_t index = 0; index < _rows.size(); ++index) _rows[index]->SetActive(index < count);
}

void List::ScrollTo(size_t row) {
  auto& area = *Owner().Find<engine::ScrollArea>();
  area.SetPosition({0, 1});  // also lays the list out
  const engine::Rect& view = area.View();
  const float hidden = area.GetContent().Height() - view.Height();
  if (hidden <= 0 || row >= _rows.size()) return;
  const auto& target = *_rows[row]->Find<engine::Rect>();
  const float above = view.To().y - view.ToLocal(glm::vec2(target.Middle())).y - target.Height() / 2;
  area.SetPosition({0, 1 - std::clamp(above / hidden, 0.f, 1.f)});
}

}  // namespace game::ui
