// Escape goes back: it does what the close button of the top window does, or a press beside a popup. So does
// the key that opened the window, or its own key when none did; that of another window opens it instead.
// Enter agrees to what a window asks, unless that does harm; so does Escape where one can only go on.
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

/// A view that hears letters or digits by itself, so that the one which opened it doesn't close it.
struct IHearsKeys {
  virtual ~IHearsKeys() = default;
};

class BackKey : public engine::ITickable {
 public:
  /// What it does while nothing is open over the base window.
  void Listen(Action onBare) { _onBare = std::move(onBare); }
  void Unlisten() { _onBare = nullptr; }
  /// Opens the window of a key. Each of these windows makes way for the others.
  void ListenKey(const std::string& key, Action onOpen) { _windowKeys[key] = std::move(onOpen); }
  /// The window with this view has a key of its own.
  template <class View>
  void SetKey(const std::string& key) {
    _ownKeys[key] = [] { return engine::World::Find<View>() != nullptr; };
  }

  void Tick() override;

 private:
  bool IsClosedByOpener();
  /// Of the window that has just come.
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
  std::string _next;                                      // opens a window as soon as the last one has gone
  std::vector<std::string> _openers;                      // the key that opened each window, or none
};

}  // namespace game::ui
