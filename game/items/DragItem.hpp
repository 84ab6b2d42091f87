// The icon of a dragged item, which follows the finger. All cells of a scene share it.
#pragma once

#include "game/core/ScreenState.hpp"
#include "game/core/SharedValues.hpp"
#include "game/ui/SkinCell.hpp"
#include "game/ui/Window.hpp"

namespace game::items {

class UIDragItem : public ui::AbstractPanel, public ui::IPanel {
 public:
  void Inject(core::ObserverManager& observerManager) { _observerManager = &observerManager; }

  std::string Uid() const override { return "DragItem"; }
  using ui::AbstractPanel::Attach;
  void Attach(engine::Object* parent) override { ui::AbstractPanel::Attach(parent); }
  void Detach() override { ui::AbstractPanel::Detach(); }
  void Listen() override {}
  void Unlisten() override {}

  void SetItem(const std::string& spriteName, const std::string& amount);  // no name hides the icon
  void SetItem(engine::SpriteRef sprite, ui::ColorType color);
  void Show(bool isSkin);
  void Hide();
  void MoveTo(const glm::vec2& point);  // on the screen

 private:
  void OnStarted() override;
  void OnScreenState(core::ScreenState state);

  core::ObserverManager* _observerManager = nullptr;
  std::shared_ptr<core::IObserverLite<core::ScreenState>> _screenObserver;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _amount;
  engine::Ref<ui::SkinCell> _skinCell;
  FIELDS(UIDragItem, _icon, _amount, _skinCell)
};

}  // namespace game::items
