#include "game/hud/ConsoleManager.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(UIConsoleElementComponent)
COMPONENT(UIConsoleView)

void UIConsoleElementComponent::Show(const glm::vec3& start, const std::string& icon, const std::string& text,
                                     const std::string& background, ui::Action onHide) {
  _onHide = std::move(onHide);
  Owner().SetLocalPosition(start);
  ui::UISupport::SetSprite(&*_icon, icon);
  ui::UISupport::SetSprite(&*_background, background);
  _label->SetText(text);
  _canvas->Alpha = 0;
  Owner().SetActive(true);
  Owner().MoveToLast();
  engine::Sequence(*this)
      .Add(ui::UISupport::DoAlpha(*_canvas, 1, 0.2))
      .Wait(1)
      .Add(ui::UISupport::DoAlpha(*_canvas, 0, 0.4))
      .Call([this] { Hide(); })
      .Run();
}

void UIConsoleElementComponent::OnFrame() {
  const glm::vec3 way = _position - Owner().LocalPosition();
  const float distance = glm::length(way), step = 100 * static_cast<float>(engine::clock::Delta());
  if (distance == 0) return;
  Owner().SetLocalPosition(step < distance ? Owner().LocalPosition() + way * (step / distance) : _position);
}

void UIConsoleElementComponent::Hide() {
  Owner().SetActive(false);
  _onHide();
}

void UIConsoleView::OnCreated() {
  for (const auto& point : _points) _pointsList.push_back({.transform = point, .Element = {}});
}

void UIConsoleView::Show(const std::string& icon, const std::string& message, int count,
                         const std::string& background) {
  const auto waiting =
      std::find_if(_list.begin(), _list.end(), [&](const Element& each) { return each.Message == message; });
  if (waiting != _list.end())
    waiting->Count += count;
  else
    _list.push_back({icon, background, message, count});
  _routine.Stop();
  _routine = Run(ShowAll());
}

engine::Routine UIConsoleView::ShowAll() {
  while (!_list.empty()) {
    co_await engine::Seconds{0.2};
    ShowNext();
  }
}

void UIConsoleView::ShowNext() {
  const auto point =
      std::find_if(_pointsList.begin(), _pointsList.end(), [](const Point& each) { return !each.Element; });
  const auto line =
      std::find_if(_elements.begin(), _elements.end(), [](const auto& each) { return each->IsFree(); });
  if (point == _pointsList.end() || line == _elements.end()) return;
  const Element& next = _list.front();
  (*line)->Show(_startPoint->LocalPosition(), next.Icon,
                engine::Format("<color={2}>{0} x {1}</color>", next.Count, next.Message,
                               next.Count < 0 ? "red" : "white"),
                next.Background, [this] { OnHide(); });
  (*line)->Move(point->transform->LocalPosition());
  point->Element = *line;
  _list.erase(_list.begin());
}

/// The lines below a free place move up.
void UIConsoleView::OnHide() {
  for (size_t place = 0; place < _pointsList.size(); ++place) {
    Point& point = _pointsList[place];
    if (point.Element && !point.Element->IsFree()) continue;
    point.Element = nullptr;
    if (place + 1 == _pointsList.size()) return;
    point.Element = std::exchange(_pointsList[place + 1].Element, nullptr);
    if (point.Element) point.Element->Move(point.transform->LocalPosition());
  }
}

ConsoleManager::ConsoleManager() {
  engine::Bound<core::AddItemMessage>().Listen(this, &ConsoleManager::Show);
}

void ConsoleManager::Step() {
  for (const auto& [item, count] : std::exchange(_shows, {})) ShowNow(item, count);
}

void ConsoleManager::Show(const core::ThingType& item, int count) {
  if (!_view) return;
  if (_view->Owner().IsActive())
    ShowNow(item, count);
  else
    _shows.emplace_back(item, count);
}

void ConsoleManager::ShowNow(const core::ThingType& uid, int count) {
  const items::Item* const item = _items.Get(uid);
  if (!item) return;
  const std::string name = _localization.Get(uid.Uid, "Name", true);
  if (name != ui::LocalizationManager::EXEPTION) _view->Show(item->Icon, name, count, item->BackgroundIcon);
}

}  // namespace game::hud
