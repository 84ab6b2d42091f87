// Escape presses the close button of the top window, or beside a popup. The key that opened the window does
// the same, and so does the window's own key when no key opened it. The key of another window closes this one
// and opens that one. Enter presses the button that agrees, unless that does harm. Where a window has only
// such a button, Escape presses it too.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Loading.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

class UISimpleButton;

/// A view that says which of its buttons Enter presses: the one that does no harm, if there is one.
struct IQuestion {
  virtual ~IQuestion() = default;
  virtual UISimpleButton* Advised() const = 0;
};

/// A view that reacts to letters or digits itself, so the key that opened it doesn't close it.
struct IHearsKeys {
  virtual ~IHearsKeys() = default;
};

class BackKey : public engine::ITickable {
 public:
  /// What Escape does while no window is open over the base window.
  void Listen(Action onBare) { _onBare = std::move(onBare); }
  void Unlisten() { _onBare = nullptr; }
  /// `onOpen` opens the window of this key, also while that of another such key is open, which closes first.
  void ListenKey(const std::string& key, Action onOpen) { _windowKeys[key] = std::move(onOpen); }
  /// This key closes the window with this view, also when no key opened it.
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
  void Agree();

  WindowsController& _windows = engine::Bound();
  const core::Loading* _loading = engine::Bound();
  Action _onBare;
  std::map<std::string, Action> _windowKeys;
  std::map<std::string, std::function<bool()>> _ownKeys;  // whether that window is there
  std::string _next;                                      // the key whose window opens once this one has gone
  std::vector<std::string> _openers;                      // the key that closes each open window, or ""
};

}  // namespace game::ui
