// Daily prizes from a list of any length, with a panel for all of them and a window for newcomers. Nothing in
// the game shows these at present. The journal's daily rewards are in DailyPrizes.hpp.
#pragma once

#include "game/progression/DailyPrizes.hpp"

namespace game::progression {

/// Goes through the whole list, and then begins anew. Counts its days apart from the journal's gifts.
class DailyRewardsManager : public BaseRewardsManager {
 public:
  DailyRewardsManager()
      : BaseRewardsManager("daily.rewards.save",
                           engine::Bound<const RewardsData>().GetDailyRewards().size()) {}

 private:
  int DayAfter() const override { return GetActualDay() + 1 < Length() ? GetActualDay() + 1 : 0; }
};

class DailyRewardPanelView : public UltraModernDailyPrizePanel {
 public:
  struct Tab {
    std::string Name;
    bool Chosen = false;
    FIELDS(Tab, Name, Chosen)
  };

  void SetTabs(const std::vector<Tab>& tabs) { _tabs->Show(tabs); }
  void ListenTabs(const std::function<void(int)>& onTab) { ListenTo(_tabs, onTab); }

 private:
  engine::Ref<ui::List> _tabs;
  FIELDS_AFTER(UltraModernDailyPrizePanel, DailyRewardPanelView, _tabs)
};

/// Shows the list in pages of a week.
class DailyRewardsPanelManager : public DailyPrizesPage<DailyRewardPanelView, DailyRewardsManager> {
 public:
  std::string Uid() const override { return "DailyRewardPanel"; }
  void Attach(engine::Object* parent) override;

 private:
  void Refresh() override;

  int _currentTab = 0;
  int _shownDay = -1;  // the day whose page has opened by itself
};

class NewbieRewardWindowView : public ui::SlidingWindowPrefab {
 public:
  DailyRewardCells& Cells() const { return *_cells; }
  void ShowNoInet(bool isShow) { _noInet->SetActive(isShow); }
  void Listen(const ui::Action& onTake, const ui::Action& onFrame, const ui::Action& onRetry,
              const ui::Action& onClose);

 private:
  engine::Ref<DailyRewardCells> _cells;
  engine::Ref<engine::Object> _noInet;
  engine::Ref<ui::UISimpleButton> _retryButton;
  FIELDS(NewbieRewardWindowView, _cells, _noInet, _retryButton)
};

class NewbieRewardWindowManager : public ui::AbstractWindowManager<NewbieRewardWindowView>,
                                  public ui::IPopUp {
 public:
  void Listen() override;

 private:
  void Refresh();

  DailyRewardsManager& _rewardsManager = engine::Bound();
  const RewardsData& _rewardsData = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::progression
