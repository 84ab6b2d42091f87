#include "game/quests/QuestsNewManager.hpp"

#include <ranges>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/AbTestQuestsDublonExecutor.hpp"
#include "game/quests/DailyQuests.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsProhibited.hpp"
#include "game/quests/ShowQuest.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/RequiredItems.hpp"

namespace game::quests {
namespace {

using Kind = QuestType::Kind;
using store::AdvertiseShow;
using story::TabNames;

bool IsTale(const QuestEntry& entry) { return entry.QuestLine == "Swim" || entry.QuestLine == "Diary"; }

/// The key under which a film for twice the prize is remembered until the prize is taken.
std::string FilmOf(const std::string& quest) { return "Quest." + quest + ".Double"; }

/// Whether one key is about getting an item and the other about owning the same one.
bool IsSameItem(const std::string& added, const std::string& owned) {
  return added.starts_with("item.add.") && owned.starts_with("item.own.") &&
         PartOf(added, -1) == PartOf(owned, -1);
}

const QuestType* MainOf(const QuestEntry& entry) {
  const auto found = std::ranges::find(entry.QuestTypes, Kind::Main, &QuestType::Type);
  return found == entry.QuestTypes.end() ? nullptr : &*found;
}

}  // namespace

COMPONENT(UltraModernQuestPanelView)

void UltraModernQuestPanelView::ShowProhibited(const std::string& text) {
  _prohibited->Owner().SetActive(!text.empty());
  _prohibited->SetText(text);
  _list->Owner().SetActive(text.empty());
}

void UltraModernQuestPanelView::ShowSequencePrize(bool show) {
  _sequencePrize->Owner().SetActive(show);
  auto& list = *_list->Owner().Find<engine::Rect>();
  _roomForPrize = std::min(_roomForPrize, list.GetSize().y);
  list.SetSize({list.GetSize().x, show ? _roomForPrize : 0});
}

QuestsNewManager::QuestsNewManager() {
  _achievementsUpdate.Listen(this, &QuestsNewManager::OnAchievements);
  engine::Bound<core::ScreenMessage>().Listen(this, &QuestsNewManager::OnScreenMessage);
}

void QuestsNewManager::Listen() {
  _view->List().Listen({.OnShow = [this](const std::string& uid) { OnShow(uid); },
                        .OnTake = [this](const std::string& uid) { OnTake(uid); },
                        .OnDouble = [this](const std::string& uid) { OnDouble(uid); }});
}

void QuestsNewManager::Unlisten() {
  AbstractPanelManager::Unlisten();
  for (QuestJson& quest : _quests)
    if (quest.State == State::New) quest.State = State::None;
}

auto QuestsNewManager::Find(const std::string& uid) const -> const QuestJson* {
  const auto found = std::ranges::find(_quests, uid, &QuestJson::Uid);
  return found == _quests.end() ? nullptr : &*found;
}
auto QuestsNewManager::Find(const std::string& uid) -> QuestJson* {
  return const_cast<QuestJson*>(std::as_const(*this).Find(uid));
}

/// The quest's index in the journal. First come the quests of the story and of journeys, the newest on top.
/// Then come the main quests in their order, and then all others, the newest first.
size_t QuestsNewManager::PlaceFor(const QuestEntry& entry) const {
  if (IsTale(entry)) return 0;
  const QuestType* const main = MainOf(entry);
  return static_cast<size_t>(std::ranges::count_if(_entries, [&](const QuestEntry& each) {
    const QuestType* const other = MainOf(each);
    return IsTale(each) || (other && (!main || other->GetIntParameter() < main->GetIntParameter()));
  }));
}

void QuestsNewManager::StartQuest(const QuestEntry& entry) {
  const Quest* const quest = _database.Get(entry.Uid);
  if (!quest || Find(entry.Uid)) return;
  QuestJson row{.Uid = entry.Uid,
                .Icon = entry.Icon,
                .Rewards = _rewards.GetAbTestRewards(*quest),
                .IsDoubled = _watched.GetWatchCount(FilmOf(entry.Uid)) > 0,
                .Tab = entry.Tab,
                .IsStory = quest->HasType(Kind::Diary)};
  for (const QuestConditionEntry& condition : quest->Conditions)
    if (condition.Visible) row.Conditions.push_back({condition.KeyIcon, condition.Key, 0, condition.Value});
  const auto place = static_cast<std::ptrdiff_t>(PlaceFor(entry));
  _quests.insert(_quests.begin() + place, std::move(row));
  _entries.insert(_entries.begin() + place, entry);
  RefreshQuest(entry);
}

void QuestsNewManager::RefreshQuest(const QuestEntry& entry) {
  QuestJson* const row = Find(entry.Uid);
  if (!row) return;
  if (entry.State == QuestState::Done && row->State != State::Done) {
    row->State = State::Done;
    _analytics.FinishQuest(*_database.Get(entry.Uid));
  }
  for (Condition& condition : row->Conditions)
    for (const ConditionEntry& counted : entry.Conditions)
      if (condition.Key == counted.Key || IsSameItem(condition.Key, counted.Key))
        condition.Count = std::max(condition.Count, std::clamp(counted.Count, 0., condition.Max));
  if (row->State == State::Done) row->Fulfil();
}

void QuestsNewManager::DoneQuest(const QuestEntry& entry, bool withPrize) {
  QuestJson* const row = Find(entry.Uid);
  if (!row) return engine::LogError("[QuestsNewManager] can't find done quest " + entry.Uid + ". Index = -1");
  row->State = State::Done;
  row->Fulfil();
  withPrize ? TakePrize(*row) : Remove(entry.Uid);
}

void QuestsNewManager::TakePrize(QuestJson& row) {
  items::AddItemData prize{.OnSpaceEnough = [this, uid = row.Uid](bool) { Remove(uid); },
                           .Placement = row.Uid + "-QuestDone",
                           .IfNotEnoughPlaceThenSendToMail = true};
  const int times = row.IsDoubled ? 2 : 1;
  for (const items::CellRef& reward : row.Rewards) {
    if (!reward->Thing() || reward->Contains("Experience")) continue;
    const int quantity = reward->Quantity() * times;
    if (reward->Contains("SuperBox"))
      _mail.PutMessage({"QuestBox", quantity});  // without a message, since the first chest opens at once
    else
      prize.Items.Items.push_back({reward->Thing()->GetUid(), quantity});
  }
  _addItems.Fire(prize);
  for (int time = 0; time < times; ++time) _addExperience.Fire(core::ExpType::Quest);
}

void QuestsNewManager::Remove(const std::string& uid) {
  if (!Find(uid)) return engine::LogError("[QuestsNewManager] can't find quest = '" + uid + "'");
  const auto onDone = _onDone;
  const Quest* const quest = _database.Get(uid);
  if (onDone && quest) onDone(*quest, Find(uid)->IsDoubled);
  _watched.Remove(FilmOf(uid));
  std::erase_if(_quests, [&](const QuestJson& each) { return each.Uid == uid; });
  std::erase_if(_entries, [&](const QuestEntry& each) { return each.Uid == uid; });
  Refresh();
  // Stops the player from placing more of what the quest gave for free.
  if (!core::Lessons::TutorialDone && quest && quest->IsFreeBuild) _resetReplace.Fire();
}

void QuestsNewManager::Clear() {
  _quests.clear();
  _entries.clear();
}

void QuestsNewManager::OnTab(TabNames tab) {
  _currentTab = tab;
  const bool withPrize = tab != TabNames::Achievements;
  _view->ShowSequencePrize(withPrize);
  if (withPrize)
    _sequencePrize.InitView(_view->SequencePrize(), tab == TabNames::DailyQuests
                                                        ? TypeQuestSequencePrize::DailyQuests
                                                        : TypeQuestSequencePrize::OrdinaryQuests);
  Refresh();
}

std::string QuestsNewManager::ProhibitedText() const {
  if (_currentTab == TabNames::Achievements)
    return _prohibited.IsLevelProhibitedForAchievements() ? _localization.Get("Label.DeedsLater") : "";
  const auto has = [this](QuestTabType tab) {
    return std::ranges::find(_quests, tab, &QuestJson::Tab) != _quests.end();
  };
  if (_currentTab != TabNames::DailyQuests)
    return has(QuestTabType::Normal) ? "" : _localization.Get("Label.NoQuests");
  if (_prohibited.IsLevelProhibitedForDailyQuests()) return _localization.Get("Label.DailyLater");
  if (has(QuestTabType::Daily)) return "";
  return _localization.Get("Label.DailyWait") + " " +
         core::TimeUtil::GetHMS(std::max(0, DailyQuestsStarter::SecondsToNext()));
}

void QuestsNewManager::Tick() {
  if (_view && _view->Owner().IsActive() && _currentTab == TabNames::DailyQuests)
    _view->ShowProhibited(ProhibitedText());
}

void QuestsNewManager::Refresh() {
  if (!_view || _currentTab == TabNames::Empty) return;
  _view->ShowProhibited(ProhibitedText());
  std::vector<QuestRow> rows;
  if (_currentTab != TabNames::Achievements) {
    const QuestTabType tab =
        _currentTab == TabNames::DailyQuests ? QuestTabType::Daily : QuestTabType::Normal;
    for (const QuestJson& quest : _quests)
      if (quest.Tab == tab) rows.push_back(RowOf(quest));
    std::ranges::stable_partition(rows, &QuestRow::CanTake);
    if (std::string pause = tab == QuestTabType::Normal ? StoryPause() : ""; !pause.empty())
      rows.push_back({.Icon = "hourglass", .Description = std::move(pause), .IsStory = true});
  } else if (_achievements) {
    for (const PoldraAchievement& each : *_achievements) rows.push_back(RowOf(each));
    std::ranges::stable_sort(rows, {}, [](const QuestRow& row) {
      return row.IsCompleted ? 2 : row.CanTake ? 0 : 1;
    });
  }
  _view->List().Show(std::move(rows));
}

/// Between two chapters of the story, what the next one waits for, else "".
std::string QuestsNewManager::StoryPause() const {
  const auto isTold = [this](const QuestJson& quest) {
    const Quest* const row = _database.Get(quest.Uid);
    return row && row->QuestLine == "Diary" && quest.State != State::Done;
  };
  if (!_story || std::ranges::any_of(_quests, isTold)) return "";
  for (const Quest& quest : _database.GetAll() | std::views::reverse) {  // older saves lack ends of chapters
    if (!quest.Uid.starts_with("Chapter.")) continue;
    if (_story->Contain("quest.end." + quest.Uid)) return "";
    if (!_story->Contain(quest.Conditions.front().Key)) continue;
    const auto isOpen = [this](const QuestConditionEntry& each) {
      return _counter.Count(each, 0) < each.Value;
    };
    const auto open = std::ranges::find_if(quest.Conditions, isOpen);
    if (open == quest.Conditions.end()) return "";
    const char* const text = open->Key.starts_with("day.")                      ? "Label.StoryDay"
                             : _story->Contain("quest.end.BunkerDiary47"_quest) ? "Label.StoryAfter"
                                                                                : "Label.StoryLater";
    return engine::Format(_localization.Get(text),
                          open->Key.substr(open->Key.find_last_not_of("0123456789") + 1));
  }
  return "";
}

QuestRow QuestsNewManager::RowOf(const QuestJson& quest) const {
  const bool isSingle = quest.Conditions.size() == 1;
  const auto met =
      std::ranges::count_if(quest.Conditions, [](const Condition& each) { return each.Count >= each.Max; });
  const int done = static_cast<int>(isSingle ? quest.Conditions.front().Count : static_cast<double>(met));
  const int all = static_cast<int>(isSingle ? quest.Conditions.front().Max
                                            : static_cast<double>(quest.Conditions.size()));
  const int times = quest.IsDoubled ? 2 : 1;
  const bool isDone = quest.State == State::Done;
  QuestRow row{.Uid = quest.Uid,
               .Icon = quest.Icon,
               .Description = DescriptionOf(quest.Uid),
               .Progress = engine::Format(_localization.Get("Quest.Progress"), done, all),
               .IsStory = quest.IsStory,
               .CanShow = !isDone && _showQuest.IsButtonShowForQuest(quest),
               .CanTake = isDone,
               .CanDouble = isDone && !quest.IsDoubled};
  for (const items::CellRef& reward : quest.Rewards)
    if (reward->Thing()) row.Rewards.push_back({reward->Thing()->Icon, reward->Quantity() * times});
  if (const int experience = _experience.GetExpForQuests(); experience > 0)
    row.Rewards.push_back({_items.Get("Experience").Icon, experience * times});
  return row;
}

/// What the quest is about, and what to take along as long as that is needed.
std::string QuestsNewManager::DescriptionOf(const std::string& quest) const {
  const std::string description = _localization.Get("Quest.Description." + quest);
  const std::string luggage = "Quest.Luggage." + quest;
  if (!_localization.Has(luggage)) return description;
  const bool isNeeded = !_scene.Get<story::RequiredItemFinder>().For(_showQuest.IslandOf(quest)).empty();
  return isNeeded ? description + " " + _localization.Get(luggage) : description;
}

QuestRow QuestsNewManager::RowOf(const PoldraAchievement& achievement) const {
  const bool isDone = achievement.Done();
  const bool isWorthDoubling =
      !_experience.IsAtLastLevel() ||
      std::ranges::any_of(achievement.Rewards, [](const auto& each) { return each.Uid != "Experience"; });
  QuestRow row{.Uid = achievement.Uid,
               .Icon = achievement.Icon,
               .Description = _localization.Get("Achi." + achievement.Uid),
               .Progress = engine::Format(_localization.Get("Quest.Progress"), achievement.CurrentQuantity,
                                          achievement.TaskQuantity),
               .CanShow = !isDone && _showQuest.IsButtonShowForAchi(achievement),
               .CanTake = isDone && !achievement.IsRewardsTake,
               .CanDouble = isDone && achievement.IsCanDoubleReward && !achievement.IsRewardsDoubled &&
                            isWorthDoubling,
               .IsCompleted = achievement.IsRewardsTake};
  for (const items::ItemForAdd& reward : achievement.Rewards)
    row.Rewards.push_back(
        {_items.Get(reward.Uid).Icon, reward.Quantity * (achievement.IsRewardsDoubled ? 2 : 1)});
  return row;
}

PoldraAchievement* QuestsNewManager::Achievement(const std::string& uid) const {
  if (!_achievements || _currentTab != TabNames::Achievements) return nullptr;
  const auto found = std::ranges::find(*_achievements, uid, &PoldraAchievement::Uid);
  return found == _achievements->end() ? nullptr : &*found;
}

void QuestsNewManager::OnShow(const std::string& uid) {
  if (const PoldraAchievement* const achievement = Achievement(uid))
    _showQuest.OnShowAchievement(*achievement);
  else if (const QuestJson* const quest = Find(uid))
    _showQuest.OnShow(*quest);
}

void QuestsNewManager::OnTake(const std::string& uid) {
  if (PoldraAchievement* const achievement = Achievement(uid)) return OnTakeAchievement(*achievement);
  const Quest* const quest = _database.Get(uid);
  if (!quest || !Find(uid)) return;
  _signals.Finish.Fire(uid);
  _analytics.RewardQuest(*quest);
  Refresh();
}

void QuestsNewManager::OnTakeAchievement(PoldraAchievement& achievement) {
  if (!achievement.Done() || std::exchange(achievement.IsRewardsTake, true)) return;
  items::AddItemData reward{.Placement = "reward_achiv", .IfNotEnoughPlaceThenSendToMail = true};
  for (const items::ItemForAdd& each : achievement.Rewards)
    reward.Items.Items.push_back({each.Uid, each.Quantity * (achievement.IsRewardsDoubled ? 2 : 1)});
  achievement.IsChanged = true;
  _addItems.Fire(reward);
  _achievementsUpdate.Fire(_achievements, true);
}

void QuestsNewManager::OnDouble(const std::string& uid) {
  const bool isAchievement = Achievement(uid);
  _advertise.ShowVideo(isAchievement ? "double_achiev" : "quest_double",
                       [=, this](AdvertiseShow::Result result) {
                         if (result != AdvertiseShow::Result::Success) return;
                         if (isAchievement) {
                           const auto found = std::ranges::find(*_achievements, uid, &PoldraAchievement::Uid);
                           if (found == _achievements->end() || found->IsRewardsTake) return;
                           found->IsRewardsDoubled = found->IsChanged = true;
                           return _achievementsUpdate.Fire(_achievements, true);
                         }
                         if (QuestJson* const quest = Find(uid)) {
                           quest->IsDoubled = true;
                           _watched.AddWatch(FilmOf(uid));
                         }
                         Refresh();
                       });
}

void QuestsNewManager::OnAchievements(Achievements* list, bool rebuild) {
  _achievements = list;
  if (rebuild && _currentTab == TabNames::Achievements && _view && _view->Owner().IsActive()) Refresh();
}

TabNames QuestsNewManager::TabWithPrize() const {
  const auto done = std::ranges::find(_quests, State::Done, &QuestJson::State);
  if (done != _quests.end())
    return done->Tab == QuestTabType::Daily ? TabNames::DailyQuests : TabNames::MainQuests;
  return HasDoneAchievements() ? TabNames::Achievements : TabNames::MainQuests;
}

bool QuestsNewManager::HasPrize(TabNames tab) const {
  if (tab == TabNames::Achievements) return HasDoneAchievements();
  if (tab != TabNames::MainQuests && tab != TabNames::DailyQuests) return false;
  const bool isDaily = tab == TabNames::DailyQuests;
  const auto waits = [=](const QuestJson& quest) {
    return quest.State == State::Done && (quest.Tab == QuestTabType::Daily) == isDaily;
  };
  return std::ranges::any_of(_quests, waits) ||
         _sequencePrize.IsReady(isDaily ? TypeQuestSequencePrize::DailyQuests
                                        : TypeQuestSequencePrize::OrdinaryQuests);
}

bool QuestsNewManager::HasDoneAchievements() const {
  return _achievements && std::ranges::any_of(*_achievements, [](const PoldraAchievement& each) {
           return each.Done() && !each.IsRewardsTake;
         });
}

void QuestsNewManager::OnScreenMessage(const hud::ItemAdd& message) {
  if (_view && _view->Owner().IsActive()) _view->PrizeAnimation().ShowItemGet(message);
}

}  // namespace game::quests
