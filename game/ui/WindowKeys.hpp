// Keys for windows. Escape presses the top window's close button or backdrop, or else its default button. The
// key that opened the window does the same, or the window's own key when no key opened it. The key of another
// window can switch to that window. Enter presses the default button, or else "Ok", "Yes" or "Take".
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Loading.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

class UISimpleButton;

/// A view with a default button, which Enter presses.
struct IHasDefaultButton {
  virtual ~IHasDefaultButton() = default;
  virtual UISimpleButton* DefaultButton() const = 0;
};

/// A view that reacts to letters or digits itself, so the key that opened it doesn't close it.
struct IHandlesKeys {
  virtual ~IHandlesKeys() = default;
};

class WindowKeys : public engine::ITickable {
 public:
  /// What Escape does while no window is open over the base window.
  void ListenEscape(Action onEscape) { _onEscape = std::move(onEscape); }
  void UnlistenEscape() { _onEscape = nullptr; }
  /// Lets `key` switch to its window while the window of another such key is open. `onOpen` runs when the
  /// other window has closed.
  void ListenKey(const std::string& key, Action onOpen) { _openByKey[key] = std::move(onOpen); }
  /// Lets `key` close the window with this view when no key opened that window.
  template <class View>
  void SetKey(const std::string& key) {
    _ownKeys[key] = [] { return engine::World::Find<View>() != nullptr; };
  }

  void Tick() override;

 private:
  bool IsClosedByOpener();
  /// The key that closes the window which has just opened; "" for none.
  std::string Opener() const;
  bool IsLeftForAnother() const;
  void OpenNext();
  void GoBack();
  void PressDefaultButton();

  WindowsController& _windows = engine::Bound();
  const core::Loading* _loading = engine::Bound();
  Action _onEscape;
  std::map<std::string, Action> _openByKey;
  std::map<std::string, std::function<bool()>> _ownKeys;  // whether the key's window is shown
  std::string _next;                                      // key of the window to open after the top one
  std::vector<std::string> _openers;                      // the key that closes each open window, or ""
};

}  // namespace game::ui
