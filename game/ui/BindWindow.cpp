#include "game/ui/BindWindow.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::ui {
namespace {

template <class Root>
Root& FindRoot() {
  if (Root* root = engine::World::Find<Root>(engine::Search::InactiveToo)) return *root;
  throw std::logic_error("the scene has no " + engine::kType<Root>.Name() + " for its windows");
}

}  // namespace

COMPONENT(UIHudInterface)
COMPONENT(UIHudController)

void UIHudInterface::OnStarted() {
  if (*Width != 0) return;
  if (const auto* rect = Owner().Find<engine::Rect>()) Width = rect->Width();
  Scale = Owner().LocalScale().x;
  Canvas = engine::Ref<engine::Canvas>(Owner().Find<engine::Canvas>());
}

void UIHudController::Take(engine::Object& object) {
  const auto* const controls = engine::World::Find<UIHudController>();
  if (!controls) return;
  object.SetParent(&controls->Owner());
  object.MoveToLast();
}

engine::Object& MakeView(engine::Container& container, engine::Object& prefab, WindowType type) {
  engine::Object* root = nullptr;
  if (type == WindowType::Interface) {
    root = &FindRoot<UIHudInterface>().Owner();
  } else {
    engine::Object& controls = FindRoot<UIHudController>().Owner();
    if (controls.Children().empty())
      throw std::logic_error(controls.Name() + " has no child to hold windows");
    root = controls.Children().front();
  }
  engine::Object& view = engine::CopyAsleep(prefab, root);
  engine::Inject(container, view);
  view.SetLayer(root->Layer());
  view.SetActive(false);  // before the view wakes up, or its opening sound would play
  view.Wake();
  return view;
}

}  // namespace game::ui
