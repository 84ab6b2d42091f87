// Something in the world wants several things. The player brings them, perhaps over several visits, and what
// was put in stays there.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/stations/Belongings.hpp"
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

  /// What was brought is kept under this name. The player gets back what is no longer wanted.
  void Ask(const std::string& storage, Wanted wanted);
  bool IsDone() const;
  /// Everything is there and leaves the game.
  void Use(const std::string& placement);
  virtual void Refresh();
  /// Its texts and pictures; what is there already comes by itself.
  virtual UIWantedPanel::Content Describe() const = 0;
  virtual void OnDone() = 0;
  /// Nothing more can be put in there.
  virtual void Explain(int slot) { _view->Explain(slot); }
  /// What is neither there nor in the player's pockets.
  Wanted Missing() const;

  ui::LocalizationManager& _localization = engine::Bound();
  core::OnBack& _back = engine::Bound();

 private:
  /// From one cell of the player's.
  void Deliver(items::Cell& from, int slot);
  void DeliverAll();
  void Answer();  // to what was put in, or wasn't
  void OnTap(int slot);
  void OnDrop(int slot);

  items::ContainersFactory& _containersFactory = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  const stations::Belongings& _belongings = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();

  Wanted _wanted;
  std::shared_ptr<items::IStorage> _storage;  // a cell for each wanted item
};

/// What the thing that the player talks to wants until its step is done.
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
