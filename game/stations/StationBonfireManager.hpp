// The panel of a bonfire. Food that is put on the fire cooks in one of four places.
#pragma once

#include <array>

#include "game/core/DublonSignals.hpp"
#include "game/stations/OpenStation.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationSlots.hpp"

namespace game::stations {

class UIStationBonfirePanel : public UIOpenStationPanel {
 public:
  using OnSlot = UIBonfireProgressContainerDisplay::OnSlot;

  void ListenPlaces(const OnSlot& onTake, const OnSlot& onOpen, const OnSlot& onSpeedUp);
  void ListenRecipe(const ui::Action& onBack, const ui::Action& onCook) {
    ListenTo(_resultDisplay, onBack, onCook);
  }
  void ListenDrop(const ui::Action& onDrop) { ListenTo(_dropZone, onDrop); }
  void SetRecipe(const StationRecipe* recipe);  // null: nothing lies on the fire
  UIBonfireProgressContainerDisplay& Places() { return *_progressDisplay; }

 private:
  engine::Ref<items::ItemDropZone> _dropZone;  // the whole fire
  engine::Ref<UIBonfireResultDisplay> _resultDisplay;
  engine::Ref<UIBonfireProgressContainerDisplay> _progressDisplay;
  engine::Ref<engine::Label> _duration, _hint;
  FIELDS_AFTER(UIOpenStationPanel, UIStationBonfirePanel, _dropZone, _resultDisplay, _progressDisplay,
               _duration, _hint)
};

class StationBonfireManager : public OpenStationManager {
 public:
  std::string Uid() const override { return "StationBonfire"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Step() override;
  void OnClosed() override { _inventory.ResetAvailable(); }

 private:
  UIOpenStationPanel& View() const override { return *_view; }
  bool Takes(const items::Item& item, int /*place*/) const override { return RecipeOf(&item); }
  bool GivesBack() const override { return true; }
  void Refresh() override;
  void RefreshSlot(int place);
  /// The recipe that needs this item, or null.
  const StationRecipe* RecipeOf(const items::Item* item) const;
  items::Cell& Input() const { return *_instance->StorageInput->Cells().front(); }

  void OnCook();
  void OnBack();
  void OnCollect(int place);
  void OnFirstBuy(int place);
  void OnSpeedUp(int place);

  engine::Ref<UIStationBonfirePanel> _view = engine::Bound();
  ProcessesWindowsStarter& _processesStarter = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  std::unique_ptr<Production> _production;  // none while the panel is closed
  std::array<CellState, Production::kPlaces> _shown{};
};

}  // namespace game::stations
