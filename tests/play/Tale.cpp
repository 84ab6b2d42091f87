// Brings the player to a place of the story.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/Statistics.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/DiaryExecutor.hpp"

namespace tale_scripts {

using namespace game;

template <class T>
T& The() {
  return engine::Scenes::Services().Get<T>();
}

/// All that stands before it in the table has happened, and it begins.
const engine::script::Command kTale("tale QUEST", [](std::string uid) {
  const quests::Quest* const quest = The<quests::QuestsDatabase>().Get(uid);
  if (!quest || quest->EventStart.empty()) throw engine::script::Failure("a quest of the story", uid);
  const std::string begin = quest->EventStart.front();
  for (const quests::Quest& each : The<quests::QuestsDatabase>().GetAll()) {
    if (each.Uid == uid) break;
    if (each.QuestLine != "Diary") continue;
    The<save::GameDataSaver>().Add("quest.end." + each.Uid);
    for (const quests::QuestConditionEntry& condition : each.Conditions)
      if (condition.Key.starts_with("repair.")) The<save::GameDataSaver>().Add(condition.Key);
  }
  if (!The<save::GameDataSaver>().Contain(begin)) The<save::GameDataSaver>().Add(begin);
  The<core::StatisticsAdd>().Fire(begin, 1);
});

/// What the story has switched on.
const engine::script::Report kStory("story", [] {
  std::string all;
  for (const story::TypeDiaryExecutors type : The<story::DiaryExecutor>().Enabled())
    all += std::string(engine::NameOf(type)) + "\n";
  return all;
});

}  // namespace tale_scripts
