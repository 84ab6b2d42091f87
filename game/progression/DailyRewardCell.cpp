#include "game/progression/DailyRewardCell.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::progression {

COMPONENT(DailyRewardCells)

void DailyRewardCells::Inject(const items::Items& items, items::HintStatusManager& hints) {
  _items = &items;
  _hints = &hints;
}

void DailyRewardCells::ShowPrizes(const std::vector<std::string>& labels, int taken, int ready, int large) {
  _ready = ready;
  std::vector<DailyRewardCell> cells;
  for (int place = 0; place < std::ssize(labels); ++place) {
    const items::ItemForAdd& prize = _prizes[place];
    const items::Item& item = _items->Get(prize.Uid);
    // The icon of a skin shows a building in its colour.
    const std::string icon = item.Kind == items::ThingClass::Skin ? "Items/" + prize.Uid : item.Icon;
    cells.push_back({.Icon = place == large ? "" : icon,
                     .Large = place == large ? icon : "",
                     .Count = prize.Quantity > 1 ? std::to_string(prize.Quantity) : "",
                     .Label = labels[place],
                     .Taken = (place < taken),
                     .Ready = (place == ready),
                     .Later = (place > taken)});
  }
  _cells->Show(cells);
  if (_takeButton) _takeButton->Owner().SetActive(ready >= 0);
  if (_wait) _wait->Owner().SetActive(ready < 0);
}

void DailyRewardCells::Listen(const ui::Action& onTake, const ui::Action& onFrame) {
  _onTake = onTake;
  _onFrame = onFrame;
  _cells->Listen([this](int place) { OnCell(place); });
  if (_takeButton) _takeButton->Listen(onTake);
}

void DailyRewardCells::Unlisten() {
  _onTake = _onFrame = nullptr;
  _cells->Unlisten();
  if (_takeButton) _takeButton->Unlisten();
}

void DailyRewardCells::OnCell(int place) {
  if (place == _ready && _onTake) return ui::Action{_onTake}();
  _hints->Show(engine::Input::Pointer().position, _prizes[place].Uid, items::HintDirection::Above,
               items::HintType::Item, items::HintViewType::Base, nullptr, false);
}

}  // namespace game::progression
