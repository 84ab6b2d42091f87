#include "game/windows/PrizeBoxes.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::windows {

COMPONENT(UIMainBoxOpenView)
COMPONENT(UIArmyBoxOpenView)

std::vector<items::CellRef> MainBoxOpenManager::Prizes() const {
  std::vector<items::CellRef> prizes;
  for (const items::CellRef& cell : _box->ItemsToDrop->Cells())
    if (cell->Thing() && static_cast<int>(prizes.size()) < _setting.Length()) prizes.push_back(cell);
  return prizes;
}

int MainBoxOpenManager::Step() const { return _setting.Length() - static_cast<int>(Prizes().size()); }

void MainBoxOpenManager::Listen() {
  std::vector<core::Ingredient> prizes;
  for (const items::CellRef& cell : Prizes())
    prizes.push_back({{cell->Thing()->GetUid()}, cell->Thing(), cell->Quantity()});
  _view->SetPrizes(prizes);
  prizes.empty() ? _view->HideButton() : _view->SetCost(_setting.Get(Step()));
  _view->Listen([this] { OnClose(); }, [this] { OnOpen(); });
}

void MainBoxOpenManager::OnOpen() {
  const int cost = _setting.Get(Step());
  _opening.Pay(cost, cost > 0 ? "open_mainbox" : "box", [this] { Give(); });
}

void MainBoxOpenManager::Give() {
  const std::vector<items::CellRef> prizes = Prizes();
  if (prizes.empty()) return;
  if (Step() == 0) _statisticsAdd.Fire("player.loot." + _box->Uid, 1);
  const bool isMain = Step() == 1 && engine::Chance().Int(0, 100) < _box->ProbalityMainPrize;
  const auto cost = [](const items::CellRef& each) { return each->Thing()->Cost; };
  const items::CellRef cell =
      isMain ? *std::ranges::max_element(prizes, {}, cost) : engine::Chance().Any(prizes);
  const PrizeForMainBox prize{
      .Item = cell->Thing(), .Count = cell->Quantity(), .HasMore = prizes.size() > 1, .OnClose = [this] {
        OnClose();
      }};
  cell->Reset();
  _containers.SaveCurrentContainer();  // the given prize must not stay in the saved box
  _statisticsAdd.Fire("item.collect." + prize.Item->GetUid(), prize.Count);
  _opening.Give(prize, "MainBox");
}

void MainBoxOpenManager::OnClose() {
  if (Prizes().empty()) _containers.Destroy(*_box);
  Close();
}

void UIArmyBoxOpenView::SetWon(const std::vector<core::Ingredient>& won, int steps) {
  SetPrizes(won);
  for (size_t slot = won.size(); slot < _slots.size(); ++slot) {
    ui::SceneObjectHelpers::SetActive(_slots[slot], static_cast<int>(slot) < steps);
    _slots[slot]->IconsSet("unknown_cell_02", "");
  }
}

void ArmyBoxOpenManager::Listen() {
  if (std::exchange(_box, _containers.Current) != _containers.Current) _won.clear();
  const int step = static_cast<int>(_won.size());
  _view->SetWon(_won, _setting.Length());
  step < _setting.Length() ? _view->SetCost(_setting.Get(step)) : _view->HideButton();
  _view->Listen(OnBack(), [this] { OnOpen(); });
}

void ArmyBoxOpenManager::OnOpen() {
  const int cost = _setting.Get(static_cast<int>(_won.size()));
  _opening.Pay(cost, cost > 0 ? "open_close2box" : "box", [this] { Give(); });
}

void ArmyBoxOpenManager::Give() {
  const auto entries = _dropContainers.Get(world::TypeDropContainers::ArmyBox).Content.Open();
  if (entries.empty()) return;
  if (_won.empty()) _statisticsAdd.Fire("player.open." + _box->Uid, 1);
  const std::string uid = engine::Chance().Any(entries).Name;
  _won.push_back({{uid}, &_items.Get(uid), 1});
  // The first prize already removes the box, so that no later visit can begin anew with it.
  _box->ItemsToDrop->Clear(true);
  _containers.Break(*_box);
  _containers.SaveCurrentContainer();
  _containers.Destroy(*_box);
  _opening.Give({.Item = _won.back().Item,
                 .HasMore = static_cast<int>(_won.size()) < _setting.Length(),
                 .OnClose = OnBack()},
                "ArmyBox");
}

}  // namespace game::windows
