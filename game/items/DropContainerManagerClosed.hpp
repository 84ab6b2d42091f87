// A locked box beside the inventory: its things can be seen, and the lock broken.
#pragma once

#include "engine/container/Bound.hpp"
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
  DropContainerManagerClosed();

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

  engine::Ref<world::UIDropContainerClosedPanel> _view = engine::Bound();
  world::DropContainerManager& _containerManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  const ui::OpenSignal<windows::BackpackManager, std::string> _backpack;
  store::AdvertiseShow& _advertise = engine::Bound();
  shop::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  const Items& _items = engine::Bound();
  std::shared_ptr<world::Container> _current;
};

}  // namespace game::items
