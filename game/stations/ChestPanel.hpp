// A chest beside the inventory: things are dragged in and out, or moved all at once. It can be made bigger.
#pragma once

#include "game/items/AddInventoryOffer.hpp"
#include "game/items/DragInventoryManagerExtendable.hpp"
#include "game/items/InstantEffects.hpp"
#include "game/items/InventoryPanel.hpp"
#include "game/stations/StationManager.hpp"

namespace game::stations {

class UIChestPanelExtendable : public items::UIInventoryPanelExtendable {
 public:
  void SetHeader(const std::string& text) { _header->SetText(text); }
  void ScrollToTop() { _scroll->SetPosition({0, 1}); }
  void ListenTransfer(const ui::Action& onPut, const ui::Action& onGet);
  void RefreshButtons(bool canGet, bool canPut);
  /// Tells for a moment that not everything fitted.
  void ShowFull();

 private:
  engine::Ref<engine::Label> _header;
  engine::Ref<engine::ScrollArea> _scroll;
  engine::Ref<ui::UISimpleButton> _putAllInChest, _getAllFromChest;
  engine::Ref<engine::Animator> _full;
  FIELDS_AFTER(items::UIInventoryPanelExtendable, UIChestPanelExtendable, _header, _scroll, _putAllInChest,
               _getAllFromChest, _full)
};

class ChestManagerExtendable : public ui::IBackpack {
 public:
  std::string Uid() const override { return "ChestExtendable"; }
  void Attach(engine::Object* parent) override;
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

 private:
  using StorageRef = std::shared_ptr<items::IStorage>;

  StorageRef Carried() const { return _backpacks.GetLargeBackpack()->Storage; }
  int OpenCells() const;
  /// Adds all cells that can ever be bought, still locked.
  void Grow();
  void ShowCells();
  void OfferMore();
  void Refresh();
  void Move(const StorageRef& from, const StorageRef& to, bool offersMore);
  bool MayPut(const items::SelectionManager::PutFilterData& data);

  engine::Ref<UIChestPanelExtendable> _view = engine::Bound();
  StationManager& _stationManager = engine::Bound();
  items::ContainersFactory& _factory = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::DragInventoryManagerExtendable& _inventory = engine::Bound();
  items::AddInventoryOffer& _offer = engine::Bound();
  items::InstantEffects& _instantEffects = engine::Bound();
  const items::ExtendableBackpackSettings& _settings = engine::Bound();
  engine::Ref<items::UIDragItem> _dragItem = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  engine::Ref<StationInstance> _chest;
  StorageRef _storage;
};

}  // namespace game::stations
