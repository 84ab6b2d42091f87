#include "game/startup/InfoText.hpp"

#include <glm/common.hpp>
#include <glm/vector_relational.hpp>

#include "engine/app/Device.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

void InfoText::Bounds2D::AddPoint(const glm::vec2& point) {
  min = glm::min(min, point);
  max = glm::max(max, point);
}

bool InfoText::Bounds2D::Inside(const glm::vec2& point) const {
  return glm::all(glm::greaterThan(point, min)) && glm::all(glm::lessThan(point, max));
}

void InfoText::TakeText() {
  auto& label = *Owner().Find<engine::Label>();
  std::string text = label.GetText();
  if (text == _text) return;
  std::vector<size_t> ends;
  size_t letter = 0;
  for (const char32_t point : engine::CodePoints(engine::TextLayout::Plain(text)))
    if (point == '[' || point == ']')
      ends.push_back(letter);
    else
      ++letter;
  _places.clear();
  for (size_t i = 1; i < ends.size(); i += 2) _places.push_back({ends[i - 1], ends[i]});
  std::erase_if(text, [](char each) { return each == '[' || each == ']'; });
  label.SetText(_text = text);
  MoveButton();
}

const std::vector<InfoText::Bounds2D>& InfoText::Bounds() {
  TakeText();
  const auto& label = *Owner().Find<engine::Label>();
  const glm::vec2 start = label.LayoutStart();
  const auto& cursors = label.GetLayout().cursors;  // on the baseline
  const float size = label.GetFontSize();
  _bounds.clear();
  for (const Link& link : _places) {
    Bounds2D& bounds = _bounds.emplace_back();
    bounds.AddPoint(start + cursors.at(link.from) + glm::vec2(0, size));
    bounds.AddPoint(start + cursors.at(link.to) - glm::vec2(0, size * 0.3f));
  }
  return _bounds;
}

void InfoText::MoveButton() {
  const auto& label = *Owner().Find<engine::Label>();
  auto* const button = Owner().FindBelow<engine::Button>();
  if (button && !_places.empty())
    button->Owner().SetLocalPosition(
        {label.LayoutStart() + label.GetLayout().cursors.at(_places[0].from), 0});
}

void InfoText::OnClick(engine::PointerEvent& event) {
  const glm::vec2 point = Owner().Find<engine::Rect>()->ToLocal(event.position);
  const auto& bounds = Bounds();
  for (size_t i = 0; i < bounds.size() && i < _links.size(); ++i)
    if (bounds[i].Inside(point)) engine::device::OpenUrl(_links[i]);
}

COMPONENT(InfoText)

}  // namespace game::startup
