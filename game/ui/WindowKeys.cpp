#include "game/ui/WindowKeys.hpp"

#include <algorithm>

#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/Dialog.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {
namespace {

/// All window views, the front one first. Views that can't be closed, such as the flash of a hit, may lie
/// over the top window.
std::vector<AbstractWindowPrefab*> Views() {
  std::vector<AbstractWindowPrefab*> views = engine::World::FindAll<AbstractWindowPrefab>();
  std::reverse(views.begin(), views.end());
  return views;
}

UISimpleButton* ButtonOf(const AbstractWindowPrefab& view, std::string_view name) {
  for (UISimpleButton* button : view.Owner().FindAllBelow<UISimpleButton>())
    if (button->Owner().Name() == name) return button;
  return nullptr;
}

UISimpleButton* DefaultButtonOf(const AbstractWindowPrefab& view) {
  const auto* const withDefault = dynamic_cast<const IHasDefaultButton*>(&view);
  return withDefault ? withDefault->DefaultButton() : nullptr;
}

/// Whoever walks strikes these at any moment, also when a window opens by itself.
bool IsForWalking(std::string_view key) {
  constexpr std::string_view kKeys[] = {"W", "A", "S", "D", "Up", "Left", "Down", "Right", "Space"};
  return std::ranges::find(kKeys, key) != std::end(kKeys);
}

}  // namespace

void WindowKeys::Tick() {
  using engine::Input;
  const bool isClosedByOpener = IsClosedByOpener();
  if (engine::Dialog::IsShown() || (_loading && _loading->IsShown())) return;
  const bool isBare = _windows.OpenWindows() <= 1;
  if (isBare && !_next.empty()) return OpenNext();
  if (isBare && Input::WentDown("Escape")) return Do(_onEscape);
  if (isBare) return;
  const bool isLeft = IsLeftForAnother();
  if (!Input::Struck().empty()) _next = isLeft ? Input::Struck() : "";
  if (Input::WentDown("Escape") || isClosedByOpener || isLeft) return GoBack();
  if (Input::WentDown("Return") || Input::WentDown("Keypad Enter")) PressDefaultButton();
}

bool WindowKeys::IsClosedByOpener() {
  const size_t open = _windows.OpenWindows(), before = _openers.size();
  if (open != before) _openers.resize(open, Opener());
  return open > 0 && open == before && engine::Input::WentDown(_openers.back()) &&
         !engine::InputField::IsTyping();
}

std::string WindowKeys::Opener() const {
  if (engine::World::Find<IHandlesKeys>()) return "";
  const std::string struck = IsForWalking(engine::Input::Struck()) ? "" : engine::Input::Struck();
  if (!struck.empty() || _windows.OpenWindows() != 2) return struck;
  const auto own = std::ranges::find_if(_ownKeys, [](const auto& each) { return each.second(); });
  return own == _ownKeys.end() ? "" : own->first;
}

bool WindowKeys::IsLeftForAnother() const {
  return _windows.OpenWindows() == 2 && !_openers.empty() && _openByKey.contains(_openers.back()) &&
         _openByKey.contains(engine::Input::Struck()) && engine::Input::Struck() != _openers.back() &&
         !engine::InputField::IsTyping();
}

void WindowKeys::OpenNext() {
  const std::string key = std::exchange(_next, "");
  Do(_openByKey.at(key));
  _openers.resize(_windows.OpenWindows(), key);
}

void WindowKeys::GoBack() {
  for (AbstractWindowPrefab* view : Views()) {
    if (UISimpleButton* const close = ButtonOf(*view, "Close")) return close->Click();
    const auto* const back = view->Owner().FindBelow<BackForClose>();
    if (back && back->HasListener()) return back->Press();
    if (UISimpleButton* const button = DefaultButtonOf(*view)) return button->Click();
    if (back) return;
  }
}

void WindowKeys::PressDefaultButton() {
  for (const AbstractWindowPrefab* view : Views()) {
    if (UISimpleButton* const button = DefaultButtonOf(*view)) return button->Click();
    for (const char* const name : {"Ok", "Yes", "Take"})
      if (UISimpleButton* const button = ButtonOf(*view, name)) return button->Click();
    if (ButtonOf(*view, "Close") || view->Owner().FindBelow<BackForClose>()) return;
  }
}

}  // namespace game::ui
