// The panel of something that wants items. The player may bring them over several visits, because the panel
// keeps what was put in.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/stations/ItemLocator.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Panels.hpp"
#include "game/world/InteractionManager.hpp"
#include "game/world/WantedPanel.hpp"

namespace game::world {

class DeliveryPanel : public ui::AbstractPanelManager<UIWantedPanel, ui::IBackpack> {
 public:
  void Listen() override;

 protected:
  using Wanted = std::vector<core::Ingredient>;

  /// Asks for `wanted`. What the player has put in is kept in the container called `storage`, and given back
  /// when it is no longer wanted.
  void Ask(const std::string& storage, Wanted wanted);
  bool IsDone() const;
  /// Takes the wanted items, which must all be in the panel, out of the game, and closes the window.
  void Use(const std::string& placement);
  virtual void Refresh();
  /// The panel's texts and pictures. `Refresh` adds the items.
  virtual UIWantedPanel::Content Describe() const = 0;
  virtual void OnDone() = 0;
  /// Tells about the slot's item when nothing more can be put in.
  virtual void Explain(int slot) { _view->Explain(slot); }
  /// What is neither in the panel nor in the player's pockets.
  Wanted Missing() const;

  ui::LocalizationManager& _localization = engine::Bound();

 private:
  /// Moves what the slot still wants out of `from`, a cell of the player's.
  void Deliver(items::Cell& from, int slot);
  void DeliverAll();
  void Answer();  // shows the result after each try to put something in
  void OnTap(int slot);
  void OnDrop(int slot);

  items::ContainersFactory& _containersFactory = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  const stations::ItemLocator& _itemLocator = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();

  Wanted _wanted;
  std::shared_ptr<items::IStorage> _storage;  // a cell for each wanted item
};

/// The panel for the items that the object used last wants. Nothing opens this panel yet.
class InteractionWithItemsManager : public DeliveryPanel {
 public:
  std::string Uid() const override { return "NpcBackpack"; }
  void Attach(engine::Object* parent) override;

 private:
  UIWantedPanel::Content Describe() const override;
  void OnDone() override;
  void Explain(int slot) override;

  ui::WindowsController& _windows = engine::Bound();
  InteractionManager& _interactionManager = engine::Bound();
};

}  // namespace game::world
