// The journal's pages of quests and achievements: what is to do, in which order, and what is paid for it. It
// is filled anew in each scene by the quests that run.
#pragma once

#include "game/core/ExpType.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/hud/SplashView.hpp"
#include "game/items/Storage.hpp"
#include "game/quests/Achievements.hpp"
#include "game/quests/QuestCounter.hpp"
#include "game/quests/QuestEntry.hpp"
#include "game/quests/QuestRows.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/quests/SequencePrize.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/story/Journal.hpp"
#include "game/ui/Localization.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::construction {
struct ResetReplace;
}
namespace game::progression {
class ExpirienceManager;
}

namespace game::save {
class GameDataSaver;
}

namespace game::quests {

class AbTestQuestsDublonExecutor;
class QuestsDatabase;
class QuestsProhibited;
class ShowQuest;

/// The view of these pages: a list, a text that can take its place, and the prize for several quests.
class UltraModernQuestPanelView : public ui::AbstractPanel {
 public:
  hud::SplashView& PrizeAnimation() const { return *_questPrizeAnimation; }
  UltraModernQuestsList& List() const { return *_list; }
  UltraModernPrizeForSequence& SequencePrize() const { return *_sequencePrize; }
  /// A text in place of the list; "" shows the list.
  void ShowProhibited(const std::string& text);
  void ShowSequencePrize(bool show);  // without the prize the list is longer

 private:
  engine::Ref<hud::SplashView> _questPrizeAnimation;
  engine::Ref<UltraModernQuestsList> _list;
  engine::Ref<UltraModernPrizeForSequence> _sequencePrize;
  engine::Ref<engine::Label> _prohibited;
  float _roomForPrize = 0;
  FIELDS(UltraModernQuestPanelView, _questPrizeAnimation, _list, _sequencePrize, _prohibited)
};

class QuestsNewManager : public ui::AbstractPanelManager<UltraModernQuestPanelView, story::IQuest>,
                         public engine::ITickable {
 public:
  struct Condition {
    std::string Icon, Key;
    double Count = 0, Max = 0;
  };
  enum class State {
    Done,  // the quest's prize waits
    None,
    New  // since the journal was last closed
  };
  struct QuestJson {
    std::string Uid, Icon;
    std::vector<Condition> Conditions;  // only visible conditions
    std::vector<items::CellRef> Rewards;
    State State = State::New;
    bool IsDoubled = false;
    QuestTabType Tab = QuestTabType::Normal;
    bool IsStory = false;

    /// Shows all conditions as met, also when one of them was enough.
    void Fulfil() {
      for (Condition& condition : Conditions) condition.Count = condition.Max;
    }
  };
  /// Called for each quest that leaves the journal. True: its prize was doubled.
  using OnDoneAction = std::function<void(const Quest&, bool)>;

  /// Which island the map points at when it opens; 0 is none.
  static inline engine::OfScene<int> ShowIslandNow{0};

  QuestsNewManager();

  std::string Uid() const override { return "QuestsNew"; }
  void Listen() override;
  void Unlisten() override;
  void Tick() override;  // counts down the wait for new daily quests

  void OnTab(story::TabNames tab);
  void Refresh();
  void StartQuest(const QuestEntry& entry);
  void RefreshQuest(const QuestEntry& entry);  // a count never goes down
  void DoneQuest(const QuestEntry& entry, bool withPrize);
  void ListenDone(OnDoneAction onDone) { _onDone = std::move(onDone); }
  void UnlistenDone() { _onDone = nullptr; }

  int Count() const { return static_cast<int>(_quests.size()); }
  const QuestEntry* FirstQuest() const { return _entries.empty() ? nullptr : &_entries.front(); }
  const QuestJson* Find(const std::string& uid) const;
  bool Contains(const std::string& uid) const { return Find(uid); }
  const std::vector<QuestJson>& Quests() const { return _quests; }
  story::TabNames TabWithPrize() const;      // the tab where a prize waits, or the usual one
  bool HasPrize(story::TabNames tab) const;  // also the prize for several quests
  /// Empties the pages, for a new game.
  void Clear();

 private:
  bool HasDoneAchievements() const;
  size_t PlaceFor(const QuestEntry& entry) const;
  QuestJson* Find(const std::string& uid);
  void TakePrize(QuestJson& row);
  void Remove(const std::string& uid);

  std::string StoryPause() const;
  QuestRow RowOf(const QuestJson& quest) const;
  std::string DescriptionOf(const std::string& quest) const;
  QuestRow RowOf(const PoldraAchievement& achievement) const;
  std::string ProhibitedText() const;
  void OnShow(const std::string& uid);
  void OnTake(const std::string& uid);
  void OnDouble(const std::string& uid);
  void OnTakeAchievement(PoldraAchievement& achievement);
  void OnAchievements(Achievements* list, bool rebuild);
  void OnScreenMessage(const hud::ItemAdd& message);
  PoldraAchievement* Achievement(const std::string& uid) const;

  const QuestsDatabase& _database = engine::Bound();
  const QuestCounter& _counter = engine::Bound();
  QuestSignals& _signals = engine::Bound();
  const QuestsProhibited& _prohibited = engine::Bound();
  const save::GameDataSaver* _story = engine::Bound();
  engine::Container& _scene = engine::Bound();  // to get `story::RequiredItemFinder` late: it needs quests
  ShowQuest& _showQuest = engine::Bound();
  UltraModernPrizeForSequenceManager& _sequencePrize = engine::Bound();
  AchievementsUpdate& _achievementsUpdate = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  const AbTestQuestsDublonExecutor& _rewards = engine::Bound();
  const items::Items& _items = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  store::VideoWatchSaver& _watched = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::AddExpirience& _addExperience = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();

  std::vector<QuestJson> _quests;
  std::vector<QuestEntry> _entries;  // the quests of `_quests`, in the same order
  Achievements* _achievements = nullptr;
  OnDoneAction _onDone;
  story::TabNames _currentTab = story::TabNames::Empty;
};

}  // namespace game::quests
