// Two boxes of the islands that are opened step by step. The captain's strongbox shows its prizes and gives
// one at each step. An army box doesn't show what it may give.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/windows/BoxOpening.hpp"
#include "game/windows/BoxSettings.hpp"
#include "game/windows/LotteryBox.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::windows {

class UIMainBoxOpenView : public UILotteryBoxWindow {};

class MainBoxOpenManager : public ui::AbstractWindowManager<UIMainBoxOpenView>,
                           public ui::IPopUp,
                           public ui::IOpen<world::ContainerRef> {
 public:
  void Open(world::ContainerRef box) override { _box = std::move(box); }
  void Listen() override;

 private:
  std::vector<items::CellRef> Prizes() const;
  int Step() const;  // how many prizes were taken
  void OnOpen();
  void Give();
  void OnClose();

  const BoxSetting& _setting = engine::Bound<BoxSettings>().Get("MainBox");
  world::DropContainerManager& _containers = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  BoxOpening _opening;
  world::ContainerRef _box;
};

class UIArmyBoxOpenView : public UILotteryBoxWindow {
 public:
  /// Shows the prizes so far, and a closed cell for each step that is left.
  void SetWon(const std::vector<core::Ingredient>& won, int steps);
};

class ArmyBoxOpenManager : public ui::AbstractWindowManager<UIArmyBoxOpenView>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  void OnOpen();
  void Give();

  const BoxSetting& _setting = engine::Bound<BoxSettings>().Get("ArmyBox");
  world::DropContainerManager& _containers = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  BoxOpening _opening;
  world::ContainerRef _box;
  std::vector<core::Ingredient> _won;
};

}  // namespace game::windows
