// The festive palm. A full set of toys brings gifts: one for free, the others for films.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/RecordNames.hpp"
#include "game/stations/OpenStation.hpp"

namespace game::stations {

/// The items that can be gifts.
struct ChristmasGifts {
  std::vector<core::ItemName> Gifts;
  FIELDS(ChristmasGifts, Gifts)
};

/// Shows on the palm those toys that have been put into the station.
class ChristmasTreeView : public engine::Component {
 public:
  void Watch(StationInstance& station);

 private:
  void Refresh();

  std::vector<engine::Ref<engine::Object>> _toys;  // in the order of the recipe's ingredients
  FIELDS(ChristmasTreeView, _toys)
  engine::Ref<StationInstance> _station;
};

class UIChristmasPanel : public UIOpenStationPanel {
 public:
  void ListenGifts(const ui::Action& onTake, const std::function<void(int)>& onOpenCell);
  void OpenCraftWindow(bool isWhole);  // `isWhole`: all toys are there
  void OpenTakeGiftsWindow(const std::vector<items::CellRef>& gifts, int dublons);
  /// Hides the button of a film that was watched. `now` skips the animation.
  void Deactivate(int button, bool now);
  bool IsVideoButtonEnable(int button) const { return _videoButtons[button]->Owner().IsActiveItself(); }

 private:
  engine::Ref<engine::Object> _makeGiftsPanel, _takeGiftsPanel;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _gifts;  // the free gift first
  engine::Ref<ui::UISimpleButton> _takeGiftsAndClose;
  std::vector<engine::Ref<ui::UISimpleButton>> _videoButtons;  // for the dublons and for the second gift
  engine::Ref<engine::Label> _dublonsCount;
  FIELDS_AFTER(UIOpenStationPanel, UIChristmasPanel, _makeGiftsPanel, _takeGiftsPanel, _gifts,
               _takeGiftsAndClose, _videoButtons, _dublonsCount)
};

class ChristmasManager : public OpenStationManager {
 public:
  std::string Uid() const override { return "Christmas"; }
  void Listen() override;
  void Step() override {}

 private:
  UIOpenStationPanel& View() const override { return *_view; }
  void Refresh() override;
  bool IsWhole() const;
  /// The saved mark of a button: 1 once its film was watched.
  std::int64_t& IsOpened(int button) const { return _instance->Find("Cell" + std::to_string(button))->Value; }
  items::Cell& Gift(int which) const { return *_instance->StorageOutput->Cells()[which]; }

  void OnCollect();
  void GenerateGifts();
  void OnOpenCell(int button);
  void OnTakeGiftAndClose();

  engine::Ref<UIChristmasPanel> _view = engine::Bound();
  const ChristmasGifts& _gifts = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
};

}  // namespace game::stations
