// The journal: quests, achievements, diary and rewards, each on pages of its own.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/ui/Tabs.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::progression {
class UltraModernDailyPrizeManager;
class UltraModernDailyPrizesPanelManager;
class UltraModernWeeklyPrizePanelManager;
}  // namespace game::progression
namespace game::quests {
class QuestsNewManager;
}

namespace game::story {

class UltraModernDiaryPanelManager;

enum class TabNames { Empty = -1, MainQuests, DailyQuests, Diary, Rewards, Achievements };
NAMES(TabNames, Empty, MainQuests, DailyQuests, Diary, Rewards, Achievements)

/// A page of the journal.
struct IQuest : ui::IPanel {};

struct OpenJournalPanelValue {
  ui::Action OnClose;
  TabNames Tab = TabNames::Empty;  // Empty: the tab that was open last
  std::string Value;               // the theme of the diary
  std::string Uid;                 // the record of the diary
};

/// A tab that rises while it is chosen.
class JournalTab : public ui::UISimpleButton {
 public:
  JournalTab() {
    PRESS_SCALE = 0.95f;
    PRESS_TIME = 0.07f;
  }

  void Highlight(bool isChosen);
  void SetMark(bool isMarked);

 private:
  void OnCreated() override;

  engine::Color _highlightColor;
  engine::Ref<engine::Image> _icon;  // these three may be null
  engine::Ref<engine::Label> _txt;
  engine::Ref<engine::Object> _mark;
  FIELDS(JournalTab, _highlightColor, _icon, _txt, _mark)

  float _startY = 0, _scaleUp = 1;
  engine::RunningTween _way;
};

class UltraModernJournalView : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const std::function<void(std::string)>& onTab);
  void AttachPage(ui::IPanel& panel) { panel.Attach(_quests); }
  void AttachTop(ui::IPanel& panel) { panel.Attach(_top); }
  void EnableTab(TabNames tab);
  void ShowTab(TabNames tab, bool isShow);
  /// Shows a dot at each tab for which `isMarked` holds.
  void SetMarks(const std::function<bool(TabNames)>& isMarked);
  hud::AdvancedLevelSetter& Level() const { return *_level; }

 private:
  engine::Ref<engine::Object> _quests, _top;
  engine::Ref<ui::UITabSwitchGroup> _tabs;
  engine::Ref<hud::AdvancedLevelSetter> _level;
  FIELDS(UltraModernJournalView, _quests, _top, _tabs, _level)
};

class UltraModernJournalManager : public ui::AbstractWindowManager<UltraModernJournalView>,
                                  public ui::IRootWindow,
                                  public ui::IPausesTime,
                                  public ui::IOpen<OpenJournalPanelValue>,
                                  public engine::ITickable {
 public:
  UltraModernJournalManager();

  void Open(OpenJournalPanelValue value) override;
  void Show() override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;
  void Tick() override;

 private:
  bool HasPrize(TabNames tab) const;
  void OnTab(TabNames tab);
  void DetachPages();
  void OnClose();
  void ShowLevel();
  void Tell(const std::string& statistic);

  quests::QuestsNewManager& _questPages = engine::Bound();
  UltraModernDiaryPanelManager& _diary = engine::Bound();
  progression::UltraModernWeeklyPrizePanelManager& _weeklyPrizes = engine::Bound();
  progression::UltraModernDailyPrizesPanelManager& _dailyPrizes = engine::Bound();
  progression::UltraModernDailyPrizeManager& _gifts = engine::Bound();
  hud::IStatusBar& _health = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
  TabNames _currentTab = TabNames::MainQuests;
  ui::Action _onClose;
  std::string _openUid;  // the diary page at which the journal was opened, or ""
};

}  // namespace game::story
