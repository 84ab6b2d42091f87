// Plays quests through without their stories: what each waits for happens at once.
#include <cstdio>

#include "commands/GetService.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/InteractableTutorial.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace quest_scripts {

using namespace game;
using engine::script::Failure;
using quests::Quest;

/// Counts how often the journal has paid each quest's prize.
struct Purse {
  Purse() { GetService<core::AddItemGroup>().Listen(this, &Purse::OnAdd); }
  ~Purse() { GetService<core::AddItemGroup>().Leave(this, &Purse::OnAdd); }
  void OnAdd(const items::AddItemData& data) { _paid.push_back(data.Placement); }
  int Times(const Quest& quest) const {
    return static_cast<int>(std::ranges::count(_paid, quest.Uid + "-QuestDone"));
  }

 private:
  std::vector<std::string> _paid;
};

void Happen(const std::string& key, double times) { GetService<core::StatisticsAdd>().Fire(key, times); }

/// Fires the event that starts the quest. Daily quests have none and are started by their uids.
void Begin(const Quest& quest) {
  if (quest.EventStart.empty()) return GetService<quests::QuestAwake>().Fire(quest.Uid);
  const std::string& event = quest.EventStart.front();
  const size_t point = event.rfind('.');
  const auto number = engine::ToNumber<int>(event.substr(point + 1));
  Happen(number ? event.substr(0, point) : event, number.value_or(1));
}

void Fulfil(const Quest& quest) {
  GetService<items::PlayerBackpacksManager>().GetLargeBackpack()->Clear();  // or prizes would fill it
  for (const quests::QuestConditionEntry& condition : quest.Conditions) {
    const std::string thing = quests::PartOf(condition.Key, -1);
    if (condition.InInventory)
      GetService<core::AddItemGroup>().Fire({.Items = {{thing, static_cast<int>(condition.Value)}}});
    else
      Happen(condition.Key, condition.Value);
  }
}

/// Another running quest whose first condition is the same, or null.
const Quest* RivalOf(const Quest& quest) {
  const auto wish = [](const Quest& each) {
    return each.Conditions.empty() ? "" : each.Conditions.front().Key;
  };
  for (const Quest& other : GetService<quests::QuestsDatabase>().GetAll())
    if (other.Uid != quest.Uid && wish(other) == wish(quest) &&
        GetService<quests::QuestManager>().IsActualQuest(other.Uid))
      return &other;
  return nullptr;
}

engine::Routine PlayQuest(const Quest& quest, const Purse& purse) {
  auto& manager = GetService<quests::QuestManager>();
  const auto await = [&](const char* what, const std::function<bool()>& holds) {
    return engine::script::WaitFor(quest.Uid + what, holds, [] { return "nothing of it"; });
  };
  const auto hasBegun = [&] {
    return manager.Has(quest.Uid) || GetService<quests::EventQuestStarter>().IsAlreadyStart(quest.Uid);
  };
  while (!hasBegun()) {
    Begin(quest);
    const Quest* const rival = hasBegun() ? nullptr : RivalOf(quest);
    if (!rival) break;
    co_await PlayQuest(*rival, purse);  // quests with the same condition take turns
  }
  co_await await(" to begin", hasBegun);
  const auto* const row = std::as_const(GetService<quests::QuestsNewManager>()).Find(quest.Uid);
  if (!quest.Quiet && manager.Has(quest.Uid) && !row) throw Failure(quest.Uid + " in the journal", "no row");
  Fulfil(quest);
  if (quest.IsNeedTakePrize) GetService<quests::QuestFinish>().Fire(quest.Uid);
  co_await await(" to end", [&] {
    GetService<ui::WindowsController>().CloseAllWindows();  // a quest ends only while no window is open
    return !manager.Has(quest.Uid);
  });
  if (!quest.Quiet && purse.Times(quest) != 1)
    throw Failure("one prize for " + quest.Uid, std::to_string(purse.Times(quest)));
}

/// Plays all quests but those of the story.
engine::Routine PlayQuests() {
  const Purse purse;
  for (const Quest& quest : GetService<quests::QuestsDatabase>().GetAll()) {
    if (quest.QuestLine == "Diary")
      std::printf("%s waits for the story\n", quest.Uid.c_str());
    else
      co_await PlayQuest(quest, purse);
  }
}
const engine::script::Command kQuests("quests", PlayQuests);

const engine::script::Command kQuest("quest UID", [](std::string uid) -> engine::Routine {
  const Quest* const quest = GetService<quests::QuestsDatabase>().Get(uid);
  if (!quest) throw Failure("a quest", uid);
  const Purse purse;
  co_await PlayQuest(*quest, purse);
});

/// Begins a tutorial that leads to a control. The game itself begins none yet.
const engine::script::Command kLead("lead WINDOW NAME", [](std::string window, std::string name) {
  GetService<quests::RegisterTutorialStep>().Fire("Tutorial", {{.MainSteps = {{"Main." + window, name}}}});
});

/// The control that the hand points at.
const engine::script::Report kHand("hand", []() -> std::string {
  for (auto* const hand : engine::World::FindAll<quests::InteractableSelecter>())
    if (hand->Target()) return hand->Target()->ComponentUid();
  return "";
});

bool IsFulfilled(const quests::QuestEntry& quest) {
  bool isWhole = true;
  for (size_t place = 0; place < quest.Conditions.size(); ++place) {
    const quests::QuestConditionEntry& wanted = quest.Row->Conditions[place];
    const bool isMet = quest.Conditions[place].Count >= wanted.Value;
    if (isMet && wanted.IsBaseStep) return true;
    isWhole = isWhole && isMet;
  }
  return isWhole;
}

/// What a fulfilled quest still waits for before it ends.
std::string Delay(const quests::QuestEntry& quest) {
  if (!quests::QuestManager::IsLoaded) return "until the quests are counted again";
  if (quest.State == quests::QuestState::Done) return "until its prize is taken";
  const int open = GetService<ui::WindowsController>().OpenWindows() - 1;  // without the play screen
  return open > 0 ? "until " + std::to_string(open) + " open windows are closed" : "a moment";
}

const engine::script::Report kRunning("quests", [] {
  std::string running;
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started()) {
    running += quest.Uid + '\n';
    for (size_t place = 0; place < quest.Conditions.size(); ++place) {
      const quests::QuestConditionEntry& wanted = quest.Row->Conditions[place];
      running += engine::Format("  {0} {1} of {2}{3}\n", wanted.Key, quest.Conditions[place].Count,
                                wanted.Value, wanted.IsBaseStep ? ", enough by itself" : "");
    }
    if (IsFulfilled(quest)) running += "  waits " + Delay(quest) + '\n';
  }
  return running;
});

}  // namespace quest_scripts
