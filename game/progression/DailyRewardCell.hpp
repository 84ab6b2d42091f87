// A row of prizes that the player takes one after the other, such as one a day.
#pragma once

#include "game/items/HintStatus.hpp"
#include "game/items/Items.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/ui/List.hpp"

namespace game::progression {

struct DailyRewardCell {
  std::string Icon, Large, Count, Label;             // either Icon or Large is empty
  bool Taken = false, Ready = false, Later = false;  // all false: the next prize, not ready yet
  FIELDS(DailyRewardCell, Icon, Large, Count, Label, Taken, Ready, Later)
};

/// A row of prizes. A press on the ready prize takes it, a press on another prize describes that prize.
class DailyRewardCells : public engine::Component {
 public:
  void Inject(const items::Items& items, items::HintStatusManager& hints);

  /// Shows a prize for each label. The first `taken` prizes are marked as taken. `ready` is the index of the
  /// prize that can be taken, and `large` that of a prize with a larger icon. -1 stands for none.
  template <class Prize>
  void Show(const std::vector<Prize>& prizes, const std::vector<std::string>& labels, int taken, int ready,
            int large = -1) {
    _prizes.assign(prizes.begin(), prizes.end());
    ShowPrizes(labels, taken, ready, large);
  }
  /// The text in place of the button while there is nothing to take.
  void SetWait(const std::string& text) { _wait->SetText(text); }

  /// `onFrame` runs in each frame in which the prizes are seen.
  void Listen(const ui::Action& onTake, const ui::Action& onFrame = nullptr);
  void Unlisten();

 private:
  void OnFrame() override { ui::Do(_onFrame); }
  void ShowPrizes(const std::vector<std::string>& labels, int taken, int ready, int large);
  void OnCell(int place);

  engine::Ref<ui::List> _cells;
  engine::Ref<ui::UISimpleButton> _takeButton;  // none where prizes are only shown
  engine::Ref<engine::Label> _wait;
  FIELDS(DailyRewardCells, _cells, _takeButton, _wait)

  const items::Items* _items = nullptr;
  items::HintStatusManager* _hints = nullptr;
  std::vector<items::ItemForAdd> _prizes;
  int _ready = -1;
  ui::Action _onTake, _onFrame;
};

}  // namespace game::progression
