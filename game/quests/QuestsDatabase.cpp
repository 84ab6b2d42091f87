#include "game/quests/QuestsDatabase.hpp"

#include <algorithm>
#include <set>
#include <string_view>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/QuestNames.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/items/Items.hpp"
#include "game/world/IslandTables.hpp"

namespace game::quests {
namespace {

/// A quest can wait for statistics that begin with one of these, or that contain ".Take." or ".Cook.".
constexpr std::string_view kCounted[] = {"Canopy.Cure",
                                         "CloseComp.",
                                         "CloseNote.",
                                         "Collector.TakeAll",
                                         "Enter.Right.Code",
                                         "EnterArea.",
                                         "EnemyTutorialAnchor",
                                         "Give.",
                                         "Island.",
                                         "Lighthouse.Knock",
                                         "PlaneNewspaper.take",
                                         "ResBunker.addQuests",
                                         "SkillLearning",
                                         "Story.",
                                         "Take.",
                                         "Talk.",
                                         "Upgrade.",
                                         "bunker.",
                                         "close.",
                                         "container.",
                                         "craft.item.",
                                         "day.",
                                         "enter.",
                                         "exit.on.map",
                                         "home.arrived",
                                         "island.arrived.",
                                         "item.",
                                         "kill.",
                                         "level.up",
                                         "no.space.inventory",
                                         "open.",
                                         "plane.video.",
                                         "player.",
                                         "quest.",
                                         "record.get.",
                                         "repair.",
                                         "resource.collected.",
                                         "show.",
                                         "skill.buy.",
                                         "start.",
                                         "story.end",
                                         "use.eat.button.click"};

void CheckIsland(const std::string& number, const std::string& place) {
  const int island = engine::ToNumber<int>(number).value_or(-1);  // 0 is home
  if (island != 0 && !engine::Asset<world::Islands>("Islands").Contains(island))
    engine::LogError(engine::Format("{0} waits for island {1}, which isn't there", place, number));
}

/// Logs an error when nothing would ever count the key, such as one with an unknown item or quest.
void CheckKey(const std::string& key, const std::string& place, const std::set<std::string>& quests,
              const items::Items& items) {
  constexpr std::string_view kEnd = "quest.end.";
  if (key.starts_with(kEnd) && !quests.contains(key.substr(kEnd.size())))
    engine::LogError(place + " waits for " + key + ", but there is no such quest");
  for (const char* const thing :
       {"craft.item.", "item.add.", "item.own.", "item.use.", "item.throw.", "resource.collected."})
    if (key.starts_with(thing)) items.Expect(PartOf(key, -1), place + ", " + key);
  for (const char* const landing : {"enter.island.", "island.arrived."})
    if (key.starts_with(landing)) CheckIsland(key.substr(key.find_last_of("._") + 1), place);
  // "kill.all.bots" and "kill.BunkerBot" count several kinds of enemies.
  const std::string killed = key.starts_with("kill.") ? PartOf(key, 1) : "all";
  if (killed != "all" && killed != "BunkerBot" &&
      !engine::Asset<enemies::Managers>("Managers").Contains(killed))
    engine::LogError(place + " waits for " + key + ", but there is no such creature");
  bool isCounted =
      std::ranges::any_of(kCounted, [&](std::string_view name) { return key.starts_with(name); });
  for (const char* const work : {".Take.", ".Cook."})
    if (engine::Contains(key, work)) {
      isCounted = true;
      items.Expect(PartOf(key, -1), place + ", " + key);
    }
  if (!isCounted) engine::LogError(place + " waits for " + key + ", which nobody counts");
}

}  // namespace

std::vector<const Quest*> QuestsDatabase::GetEventQuests() const {
  std::vector<const Quest*> quests;
  for (const Quest& quest : _quests)
    if (!quest.EventStart.empty()) quests.push_back(&quest);
  return quests;
}

std::vector<const Quest*> QuestsDatabase::GetDailyQuests() const {
  std::vector<const Quest*> quests;
  for (const Quest& quest : _quests)
    if (quest.Tab == QuestTabType::Daily) quests.push_back(&quest);
  return quests;
}

bool QuestsDatabase::IsEarning(const std::string& key) const {
  return std::ranges::any_of(_quests, [&](const Quest& quest) {
    return std::ranges::find(quest.Conditions, key, &QuestConditionEntry::Key) != quest.Conditions.end();
  });
}

void QuestsDatabase::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::set<std::string> known;
  std::erase_if(_quests, [&](const Quest& quest) {
    if (known.insert(quest.Uid).second) return false;
    engine::LogError("quests.tsv: " + quest.Uid + " is there twice; the second row is left out");
    return true;
  });
  for (const std::string quest : kNamedQuests)
    if (!known.contains(quest))
      engine::LogError("quests.tsv: there is no quest " + quest + ", which the code names");
  for (const Quest& quest : _quests) {
    const std::string place = "quests.tsv: " + quest.Uid;
    for (const QuestType& type : quest.QuestTypes)
      if (type.Type == QuestType::Kind::Island) CheckIsland(type.Parameter, place);
    for (const QuestConditionEntry& condition : quest.Conditions)
      CheckKey(condition.Key, place, known, items);
    for (const std::string& event : quest.EventStart) CheckKey(event, place, known, items);
  }
  for (const QuestsDublonValue& pay : _abTestDublons)
    if (!known.contains(pay.Uid)) engine::LogError("quest-dublons.tsv: there is no quest " + pay.Uid);
  for (Quest& quest : _quests)
    for (auto* const things : {&quest.Rewards, &quest.ItemsStarts})
      std::erase_if(*things, [&](core::Ingredient& thing) {
        thing.Item = items.Contains(thing.Thing.Uid) ? items.Get(thing.Thing) : nullptr;
        return !thing.Item;
      });
}

}  // namespace game::quests
