// The picture of the item that follows a finger. All cells of a screen share one.
#pragma once

#include "game/core/Observable.hpp"
#include "game/hud/ScreenState.hpp"
#include "game/ui/SkinCell.hpp"
#include "game/ui/Window.hpp"

namespace game::ui {

class UIDragItem : public AbstractPanel, public IPanel {
 public:
  void Inject(core::ObserverManager& observerManager) { _observerManager = &observerManager; }

  std::string Uid() const override { return "DragItem"; }
  using AbstractPanel::Attach;
  void Attach(engine::Object* parent) override { AbstractPanel::Attach(parent); }
  void Detach() override { AbstractPanel::Detach(); }
  void Listen() override {}
  void Unlisten() override {}

  void SetItem(const std::string& spriteName, const std::string& amount);  // no name hides it
  void SetItem(engine::SpriteRef sprite, ColorType color);
  void Hide();
  void MoveTo(const glm::vec2& point);  // on the screen

 private:
  void OnStarted() override;
  void Show(bool isSkin);
  void OnScreenState(hud::ScreenState state);

  core::ObserverManager* _observerManager = nullptr;
  std::shared_ptr<core::IObserverLite<hud::ScreenState>> _screenObserver;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _amount;
  engine::Ref<SkinCell> _skinCell;
  FIELDS(UIDragItem, _icon, _amount, _skinCell)
};

}  // namespace game::ui
