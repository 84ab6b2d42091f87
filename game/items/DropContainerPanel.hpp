// The panel with the things in a box, beside the inventory.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/ui/Translation.hpp"

namespace game::items {

class DoubleBottomPanel : public engine::Component {
 public:
  void Listen(ui::Action onLockpicks, ui::Action onVideo);
  void ButtonsShow(bool video, bool lockpicks);

  engine::Ref<engine::Label> ItemCount, VideoShowText;
  engine::Ref<engine::Image> ItemIcon;
  engine::Ref<UIDragContainerDisplay> Container;

 private:
  engine::Ref<ui::UISimpleButton> _lockpicksOpen, _videoOpen;
  FIELDS(DoubleBottomPanel, ItemCount, VideoShowText, ItemIcon, Container, _lockpicksOpen, _videoOpen)
};

class UIDropContainerPanel : public ui::AbstractPanel {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  using OnCell = UIDragContainerDisplay::OnCell;

  /// What the panel calls, and the keys of two texts. An empty key keeps the usual text.
  struct Handlers {
    ui::Action OnTakeAll, OnDouble, OnGiveAndClose, OnDownList, OnUpList, OnApplicationQuit;
    OnCell OnInventory, OnInventoryDoubleBottom, OnInventoryDrag;
    UIDragItem* DragItem = nullptr;
    std::string Button, Description;
  };

  void Inject(ui::LocalizationManager& localization, engine::AppPaused& appPaused);

  void SetMain(const StorageRef& storage);
  void SetAdditional(const StorageRef& storage);  // null: no second compartment
  void Refresh();
  void Listen(const Handlers& handlers);
  void Unlisten() override;
  void SetParameters(const std::string& header) { _header->SetText(header); }
  void ShowVideoButton(bool show) { _onDouble->Owner().SetActive(show); }
  void ShowGiveButton(bool show);
  void SetDoubleCost(int cost);  // below 0 there is no offer, 0 is a film
  void ShowUpDownButtons(bool down, bool up);
  void ScrollTo(float height);
  void ShowInventoryFull();
  void ShowDoubleBottomPanel(bool show) { _doubleBottomPanel->Owner().SetActive(show); }
  void ListenDoubleBottom(ui::Action onLockpicks, ui::Action onVideo);
  void SetDoubleBottomPanel(bool videoButtonShow, bool lockpickButtonShow, const std::string& itemIcon,
                            int itemsCount, int videoShowCount);

 private:
  void OnPaused(bool paused);

  engine::Ref<engine::Label> _header;
  engine::Ref<ui::Translation> _button, _description;
  engine::Ref<UIDragContainerDisplay> _inventory;
  engine::Ref<DoubleBottomPanel> _doubleBottomPanel;
  engine::Ref<ui::UISimpleButton> _onTakeAll, _downButton, _upButton, _onDouble, _onGiveAndClose;
  engine::Ref<engine::Object> _forVideoDouble, _forDublonsDouble;
  engine::Ref<engine::Label> _costDouble;
  engine::Ref<engine::Animator> _inventoryFull;
  FIELDS(UIDropContainerPanel, _header, _button, _description, _inventory, _doubleBottomPanel, _onTakeAll,
         _downButton, _upButton, _onDouble, _onGiveAndClose, _forVideoDouble, _forDublonsDouble, _costDouble,
         _inventoryFull)

  ui::LocalizationManager* _localization = nullptr;
  ui::Action _onApplicationQuit;
};

}  // namespace game::items
