// A locked box beside the inventory: the player sees its things, and can break the lock. Nothing in the game
// shows it at present.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Panels.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::windows {
class BackpackManager;
}

namespace game::items {

class UIDropContainerClosedPanel : public ui::AbstractPanel {
 public:
  void Set(const std::shared_ptr<IStorage>& storage);
  void Listen(const ui::Action& onBreak, const ui::Action& onBreakAxe);
  void SetParameters(const std::string& header) { _header->SetText(header); }
  void SetVideoButtonVisible(bool visible) { _onBreakVideo->Owner().SetActive(visible); }

 private:
  engine::Ref<engine::Label> _header;
  engine::Ref<ui::UISimpleButton> _onBreakVideo, _onBreakAxe;
  engine::Ref<UIDragContainerDisplay> _inventory;
  FIELDS(UIDropContainerClosedPanel, _header, _onBreakVideo, _onBreakAxe, _inventory)
};

class DropContainerManagerClosed
    : public ui::AbstractPanelManager<UIDropContainerClosedPanel, ui::IBackpack> {
 public:
  DropContainerManagerClosed();

  std::string Uid() const override { return "DropContainerClosed"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;

 private:
  std::string Header() const;
  void OnBreakVideo();
  void OnBreakAxe();
  void OnOpen();

  world::DropContainerManager& _containerManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  const ui::OpenSignal<windows::BackpackManager, std::string> _backpack;
  store::AdvertiseShow& _advertise = engine::Bound();
  TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  const Items& _items = engine::Bound();
  std::shared_ptr<world::Container> _current;
};

}  // namespace game::items
