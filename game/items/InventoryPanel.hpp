// An inventory that can grow: its cells, and what more of them cost.
#pragma once

#include "game/items/DragDisplay.hpp"
#include "game/quests/Interactable.hpp"

namespace game::items {

/// Makes a panel higher than its base by `delta`, once the layout is done.
class NewInventorySizeFitter : public engine::Component {
 public:
  void Refresh(float delta) { Run(Fit(delta)); }

 private:
  engine::Routine Fit(float delta);

  engine::Ref<engine::Rect> _baseTransform, _transform;
  FIELDS(NewInventorySizeFitter, _baseTransform, _transform)
};

class UIInventoryPanelExtendable : public ui::AbstractPanel {
 public:
  using OnCell = UIDragContainerDisplay::OnCell;

  void Inject(engine::Container& di) { _di = &di; }

  void SetInventory(UIDragContainerDisplay::StorageRef storage);
  virtual void Listen(const OnCell& onInventory, const OnCell& onInventoryDrag, ui::Action onBuy,
                      ui::Action onBuyVideo, UIDragItem* dragItem);
  void Unlisten() override;
  virtual void Refresh();
  void Refresh(UIDragContainerDisplay::StorageRef storage, int cost);
  /// Shows the buttons that sell more cells, for which the panel grows by `extendSize`.
  void SetButtonVisible(bool buy, bool videoBuy, float extendSize);
  void SetBlink(bool cond, int index);
  std::vector<engine::Ref<UIDragItemCell>>& GetCells() { return _inventory->Cells; }

 protected:
  void AddFlyFingerIfHasKeyCard(const UIDragContainerDisplay& display);
  /// Names the cells for tutorials by their items, such as "Backpack.Rope". An empty cell has its index
  /// instead.
  void InitializeInteractable(const UIDragContainerDisplay& display);

  engine::Ref<UIDragContainerDisplay> _inventory;
  engine::Ref<ui::UISimpleButton> _buyCells, _buyVideo;
  engine::Ref<engine::Label> _cost;
  engine::Ref<NewInventorySizeFitter> _fitter;
  engine::Ref<engine::Object> _line;
  FIELDS(UIInventoryPanelExtendable, _inventory, _buyCells, _buyVideo, _cost, _fitter, _line)

 private:
  static void RefreshInteractable(const UIDragContainerDisplay& display);

  engine::Container* _di = nullptr;
};

}  // namespace game::items
