// Stands for a popup that isn't there yet: says so and closes at once.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/container/Bound.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::windows {

template <class Value>
class UnbuiltPopup : public ui::IWindowManager, public ui::IPopUp, public ui::IOpen<Value> {
 public:
  void Open(Value value) override {
    engine::NotBuilt("the popup of a " + engine::kType<Value>.Name());
    if constexpr (requires { value.OnCloseWindow; }) _onClose = value.OnCloseWindow;
  }
  void Animate() override {
    _onBack.Fire();
    if (const ui::Action close = std::exchange(_onClose, nullptr)) close();
  }
  void Listen() override {}
  void Unlisten() override {}
  void Show() override {}
  void Hide(ui::Action onComplete) override { onComplete(); }
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  core::OnBack& _onBack = engine::Bound();
  ui::Action _onClose;
};

}  // namespace game::windows
