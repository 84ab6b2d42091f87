// A locked box beside the inventory: its things can be seen, and the lock broken.
#pragma once

#include "game/items/SelectionManager.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/Panels.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainerPanel.hpp"

namespace game::windows {
class BackpackManager;
}

namespace game::items {

class DropContainerManagerClosed : public windows::IBackpack {
 public:
  DropContainerManagerClosed(world::UIDropContainerClosedPanel& view,
                             world::DropContainerManager& containerManager,
                             ui::LocalizationManager& localization, core::StatisticsInc& statisticsInc,
                             core::OnBack& onBack, ui::WindowsController& windows,
                             store::AdvertiseShow& advertise, shop::TryRemoveItems& tryRemoveItems,
                             core::RemoveItem& removeItem, const Items& items);

  std::string Uid() const override { return "DropContainerClosed"; }
  void Attach(engine::Object* parent) override;
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override { _view->Unlisten(); }

 private:
  std::string Header() const;
  void OnBreakVideo();
  void OnBreakAxe();
  void OnOpen();

  engine::Ref<world::UIDropContainerClosedPanel> _view;
  world::DropContainerManager& _containerManager;
  ui::LocalizationManager& _localization;
  core::StatisticsInc& _statisticsInc;
  core::OnBack& _onBack;
  const ui::OpenSignal<windows::BackpackManager, std::string> _backpack;
  store::AdvertiseShow& _advertise;
  shop::TryRemoveItems& _tryRemoveItems;
  core::RemoveItem& _removeItem;
  const Items& _items;
  std::shared_ptr<world::Container> _current;
};

}  // namespace game::items
