// The panels for things that take and give items: one for gifts, one for things that take items, perhaps in
// exchange for others.
#pragma once

#include "game/items/DropContainerPanel.hpp"
#include "game/items/InventoryObserver.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/ui/Panels.hpp"
#include "game/world/InteractionManager.hpp"
#include "game/world/WantedPanel.hpp"

namespace game::world {

class SomebodyGiveYouItemManager
    : public ui::AbstractPanelManager<items::UIDropContainerPanel, ui::IBackpack> {
 public:
  std::string Uid() const override { return "ItemGiver"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;

 private:
  void OnGiveAll();

  InteractionManager& _interactionManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  std::shared_ptr<items::IStorage> _storage;
};

class UnknownContainerManager : public ui::AbstractPanelManager<UIWantedPanel, ui::IBackpack> {
 public:
  std::string Uid() const override { return "Exchange"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;

 private:
  void OnTakeAll();
  void OnEnoughIngredients();

  InteractionManager& _interactionManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::world
