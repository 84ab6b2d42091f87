// Lets scripts begin at any quest of the story.
#include "commands/GetService.hpp"
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Statistics.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/shop/StartOffersManager.hpp"
#include "game/story/DiaryExecutor.hpp"

namespace story_quests_scripts {

using namespace game;

/// Starts the game scene anew with all earlier quests of the story ended, and starts this quest.
engine::Routine BeginAt(std::string uid) {
  const quests::Quest* const quest = GetService<quests::QuestsDatabase>().Get(uid);
  if (!quest || quest->EventStart.empty()) throw engine::script::Failure("a quest of the story", uid);
  const std::string begin = quest->EventStart.front();
  for (const quests::Quest& each : GetService<quests::QuestsDatabase>().GetAll()) {
    if (each.Uid == uid) break;
    if (each.QuestLine != "Diary") continue;
    GetService<save::GameDataSaver>().Add(each.EventStart.front());  // an event that begins the quest
    GetService<save::GameDataSaver>().Add("quest.end." + each.Uid);
    for (const quests::QuestConditionEntry& condition : each.Conditions)
      if (condition.Visible && condition.Key.starts_with("repair."))
        GetService<save::GameDataSaver>().Add(condition.Key);
  }
  GetService<save::GameDataSaver>().Add(begin);
  GetService<quests::QuestManager>().Clear();  // or the running quests would go on
  GetService<core::IDataService>().Delete(story::DiaryExecutor::SAVE_KEY);
  GetService<core::AlertsHide>().Fire(core::AlertTypes::SecondPermanent);
  shop::StartOffersManager::FirstStart = false;
  engine::Scenes::Load("Game");
  co_await engine::script::WaitFor(
      "the life of " + uid, [] { return !engine::Scenes::IsLeaving() && quests::QuestManager::IsLoaded; },
      [] { return engine::Scenes::ActiveName(); });
  co_await engine::RealSeconds{1};
  GetService<core::StatisticsAdd>().Fire(begin, 1);
}
const engine::script::Command kTale("tale QUEST", BeginAt);

/// The executors of the story that are switched on.
const engine::script::Report kStory("story", [] {
  std::string all;
  for (const story::TypeDiaryExecutors type : GetService<story::DiaryExecutor>().Enabled())
    all += std::string(engine::NameOf(type)) + "\n";
  return all;
});

}  // namespace story_quests_scripts
