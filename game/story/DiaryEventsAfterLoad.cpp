#include "game/story/DiaryEventsAfterLoad.hpp"

#include <algorithm>

#include "engine/scene/Tween.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/shop/MailManager.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/ContainersSaver.hpp"

namespace game::story {
namespace {

struct Missed {
  const char *When, *Quest;  // the statistic, and the quest that has to run
  const char *Page, *Item;   // what the player gets; the other one is null
};
constexpr Missed kMissed[] = {
    {"home.arrived", "BunkerDiary15"_quest, "Container.InBot", nullptr},
    {"enter.island.13", "BunkerDiary15"_quest, "Container.InBot", nullptr},  // the body with the page is gone
    {"start.quest.Swim.WorldsEdge"_quest, "Swim.WorldsEdge"_quest, "C5.Evening", nullptr},
    {"start.quest.BunkerDiary38"_quest, "BunkerDiary38"_quest, nullptr, "ElectronicsScheme"},
    {"island.arrived.1_6", "BunkerDiary38"_quest, nullptr, "ElectronicsScheme"},
    {"island.arrived.1_14", "BunkerDiary44"_quest, nullptr, "Cargo5"},
};

/// Pages that lie ashore until their quest ends. The quest also ends for a player who insists on leaving.
struct LeftBehind {
  const char *Quest, *Page;
};
constexpr LeftBehind kLeftBehind[] = {{"quest.end.BunkerDiary18"_quest, "Unknown.Paper"},
                                      {"quest.end.BunkerDiary33"_quest, "Hangar.Letter"}};

/// The bunkers that the player can go back to, once they are open.
constexpr const char* kBunkers[] = {"Bunker1", "LakeBunker", "TraderNewBunker"};

constexpr double kMoment = 1;  // seconds, in which other listeners finish

}  // namespace

DiaryEventsAfterLoad::DiaryEventsAfterLoad() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &DiaryEventsAfterLoad::OnStatistics);
  engine::Later(kMoment, [this] { BringWhatWasLeftBehind(); });
}

void DiaryEventsAfterLoad::BringWhatWasLeftBehind() {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const auto& [quest, page] : kLeftBehind)
    if (_gameData.Contain(quest)) _diary.ActivateAndUseDiaryRecord(page);
}

void DiaryEventsAfterLoad::OnStatistics(const std::string& key, int) {
  if (key == "home.arrived") engine::Later(kMoment, [this] { BringWhatWasLeftBehind(); });
  for (const Missed& missed : kMissed)
    if (key == missed.When)
      engine::Later(kMoment, [this, missed] {
        if (!_quests.IsActualQuest(missed.Quest) || _quests.IsComplete(missed.Quest)) return;
        if (missed.Page) return _diary.ActivateAndUseDiaryRecord(missed.Page);
        if (IsLost(missed.Item))
          _addItems.Fire({.Items = {{missed.Item, 1}}, .IfNotEnoughPlaceThenSendToMail = true});
      });
}

/// Whether the item lies in no mail, box, chest or pocket.
bool DiaryEventsAfterLoad::IsLost(const std::string& item) const {
  const bool isInMail = std::ranges::any_of(
      _mail.GetMessages(), [&](const shop::MailMessage& message) { return message.Item == item; });
  return !isInMail && !IsInBox(item) &&
         std::ranges::none_of(_containers.Storages(),
                              [&](const auto& storage) { return storage.second->Find(item); });
}

bool DiaryEventsAfterLoad::IsInBox(const std::string& item) const {
  const auto holds = [&](const world::ContainersSaver::Box& box) {
    return std::ranges::count(box.Own, item, &items::ItemForAdd::Uid) > 0;
  };
  const auto isIn = [&](const std::string& place) { return std::ranges::any_of(_boxes.Load(place), holds); };
  const auto isOn = [&](const map::ModelIsland& each) {
    const std::string island = each.Island().GetUid();
    return isIn(island) || isIn(world::ContainersSaver::StandingOn(island));
  };
  return std::ranges::any_of(kBunkers, isIn) || std::ranges::any_of(_islands.Islands(), isOn);
}

}  // namespace game::story
