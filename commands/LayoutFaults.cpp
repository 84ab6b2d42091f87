#include "commands/LayoutFaults.hpp"

#include <algorithm>

#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Joypads.hpp"

namespace {

using engine::Object;

struct Area {
  glm::vec2 from{0}, to{0};  // pixels

  static Area Of(const Object& object, const glm::vec2& from, const glm::vec2& to) {
    return {glm::vec2(object.ToWorld({from, 0})), glm::vec2(object.ToWorld({to, 0}))};
  }
  static Area Of(const Object& object) {
    const auto& rect = *object.Find<engine::Rect>();
    return Of(object, rect.From(), rect.To());
  }
  Area Common(const Area& other) const { return {glm::max(from, other.from), glm::min(to, other.to)}; }
  glm::vec2 Size() const { return to - from; }
  bool IsThere(float least = 0) const { return Size().x > least && Size().y > least; }
};

struct Thing {
  const Object* object;
  std::string name;
  Area area;
};

bool IsSeen(const Object& object) {
  for (const Object* each = &object; each; each = each->Parent())
    if (const auto* const group = each->Find<engine::Group>(); group && group->Alpha < 0.05f) return false;
  return true;
}

/// The part of the area that no mask hides.
Area Visible(const Object& object, Area area) {
  for (const Object* each = object.Parent(); each; each = each->Parent())
    if (each->Find<engine::Mask>()) area = area.Common(Area::Of(*each));
  return area;
}

const Object* ButtonOf(const Object& object) {
  const auto* const button = object.FindAbove<engine::Button>();
  return button ? &button->Owner() : &object;
}

void TellOverlaps(const std::vector<Thing>& things, std::vector<std::string>& faults) {
  constexpr float kTouch = 4;  // pixels that may overlap
  for (size_t one = 0; one < things.size(); ++one)
    for (size_t other = one + 1; other < things.size(); ++other) {
      const Object &a = *things[one].object, &b = *things[other].object;
      if (&a == &b || a.IsBelow(b) || b.IsBelow(a)) continue;
      if (things[one].area.Common(things[other].area).IsThere(kTouch))
        faults.push_back(things[one].name + " lies on " + things[other].name);
    }
}

/// Fails if a thumb could hit the wrong button of the play screen, because two of them lie on each other.
engine::Routine CheckThumbs() {
  using namespace game;
  const Object& screen = engine::Scenes::Services().Get<hud::HudPanelView>().Owner();
  const glm::ivec2 usual = engine::Window::Size();
  std::vector<std::string> faults;
  for (const glm::ivec2& size : {glm::ivec2(2340, 1080), glm::ivec2(1024, 768), glm::ivec2(1080, 720)}) {
    engine::Window::SetSize(size);
    co_await engine::NextFrame();
    co_await engine::EndOfFrame();
    std::vector<Thing> buttons;
    for (const auto* const rect : screen.FindAllBelow<engine::Rect>()) {
      const Object& object = rect->Owner();
      if (!IsSeen(object) || !(object.Find<ui::UISimpleButton>() || object.Find<ui::UIStick>())) continue;
      buttons.push_back({&object, object.Name(), Visible(object, Area::Of(object))});
    }
    TellOverlaps(buttons, faults);
  }
  engine::Window::SetSize(usual);
  if (!faults.empty()) throw engine::script::Failure("room for thumbs", faults.front());
}

const engine::script::Command kThumbs("thumbs", CheckThumbs);

}  // namespace

std::vector<std::string> FindLayoutFaults(const Object& window) {
  std::vector<std::string> faults;
  std::vector<Thing> things;
  const Area screen{{0, 0}, engine::Window::Size()};
  for (const auto* const label : window.FindAllBelow<engine::Label>()) {
    const Object& object = label->Owner();
    if (label->GetText().empty() || label->Color.a < 0.05f || !IsSeen(object)) continue;
    const auto& rect = *object.Find<engine::Rect>();
    const glm::vec2 size = label->GetLayout().size, start = label->LayoutStart();
    if (size.x > rect.Width() + 1 || size.y > rect.Height() + 0.3f * label->GetFontSize())
      faults.push_back("\"" + label->GetText() + "\" has no room in " + object.Name());
    const Area text = Area::Of(object, {start.x, start.y - size.y}, {start.x + size.x, start.y});
    if (const Area seen = Visible(object, text); seen.IsThere())
      things.push_back({ButtonOf(object), "\"" + label->GetText() + "\"", seen});
  }
  for (const auto* const button : window.FindAllBelow<engine::Button>())
    if (const Area seen = Visible(button->Owner(), Area::Of(button->Owner()));
        seen.IsThere() && IsSeen(button->Owner()))
      things.push_back({&button->Owner(), button->Owner().Name(), seen});
  for (const Thing& thing : things)
    if (const Area inside = thing.area.Common(screen);
        glm::any(glm::greaterThan(thing.area.Size() - inside.Size(), glm::vec2(2))))
      faults.push_back(thing.name + " reaches beyond the screen");
  for (const Thing& thing : things)
    if (thing.object->Find<engine::Button>() && thing.object->Name() == thing.name) {
      constexpr float kFinger = 32;  // units
      const glm::vec2 size =
          Area::Of(*thing.object).Size() / thing.object->FindAbove<engine::Canvas>()->Scale();
      if (std::min(size.x, size.y) < kFinger) faults.push_back(thing.name + " is too small for a finger");
    }
  TellOverlaps(things, faults);
  return faults;
}
