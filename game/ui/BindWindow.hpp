// Window views are no part of a scene's file. An installer binds each to its template by name; the view is
// made when it is first asked for, below the scene's interface, inactive and with its services.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Template.hpp"
#include "game/bundles/Resources.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

/// The canvas that holds the windows.
class UIHudInterface : public engine::Component {
 public:
  // Set by the first such canvas of the run.
  static inline engine::Lasting<float> Width{0}, Scale{1};
  static inline engine::Lasting<engine::Ref<engine::Canvas>> Canvas{};

 private:
  void OnStarted() override;
};

/// The canvas that holds the controls of play. `MakeView` places windows below its first child.
class UIHudController : public engine::Component {
 public:
  /// Moves an object to the front of the controls of play, if the scene has them.
  static void Take(engine::Object& object);
};

enum class WindowType { Interface, Control };

/// Copies the template below the canvas that `type` names, inactive and with its services.
engine::Object& MakeView(engine::Container& container, engine::Object& prefab, WindowType type);

/// Binds the view of a panel, or of a window whose logic is bound by itself. Throws if there is no such
/// template.
template <class T, class... Contracts>
engine::Container::Binding BindView(engine::Container& container, const std::string& name,
                                    WindowType type = WindowType::Interface) {
  engine::Object* const prefab = bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Windows, name);
  if (!prefab || !prefab->Find<T>())
    throw engine::BindingError("there is no window template " + name + " with a " + engine::kType<T>.Name());
  return container.BindMethod<T, Contracts...>([=](engine::Container& owner, const engine::Asker&) {
    return MakeView(owner, *prefab, type).template Find<T>();
  });
}

/// Binds window logic without its view, which is bound by itself or shared. `WindowsController` opens the
/// window by the class of its logic.
template <class T, class... Contracts>
engine::Container::Binding BindManager(engine::Container& container) {
  return container.Bind<T, IWindowManager, Contracts...>();
}

/// Binds a whole window: `BindWindow<UIPauseView, PauseManager>(scene, "Pause")`. Several kinds of logic may
/// share a view, as long as only one of them is open at a time.
template <class View, class... Managers>
requires(sizeof...(Managers) > 0) void BindWindow(engine::Container& container, const std::string& name,
                                                  WindowType type = WindowType::Interface) {
  BindView<View>(container, name, type);
  (BindManager<Managers>(container), ...);
}

/// Opens the scene's first window when the container starts.
template <class T, class... Value>
void EnterTo(engine::Container& container, Value... value) {
  container.QueueInjection(
      [=](engine::Container& scene) { scene.Get<WindowsController>().Window<T, Value...>().Fire(value...); });
}

}  // namespace game::ui
