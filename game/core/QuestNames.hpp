// The quests that the code names. It writes them with the suffix `_quest`, also within a statistic's key:
//   if (key == "start.quest.BunkerDiary28"_quest) Wake();
// A name that isn't listed here doesn't compile. A listed one that the table lacks is told in the log.
#pragma once

#include <algorithm>
#include <string_view>

namespace game {  // rather than `core`, so that all folders have the suffix at hand

inline constexpr const char* kNamedQuests[] = {
    "BuildChest",
    "BunkerDiary1",
    "BunkerDiary10",
    "BunkerDiary15",
    "BunkerDiary16",
    "BunkerDiary18",
    "BunkerDiary2",
    "BunkerDiary25",
    "BunkerDiary28",
    "BunkerDiary3",
    "BunkerDiary33",
    "BunkerDiary34",
    "BunkerDiary37",
    "BunkerDiary38",
    "BunkerDiary39",
    "BunkerDiary4",
    "BunkerDiary40",
    "BunkerDiary44",
    "BunkerDiary47",
    "BunkerDiary5",
    "BunkerDiary9",
    "CampfireUpgrade",
    "CollectorTake",
    "CreateArmsWorkbench",
    "EventQuest.BuildCampfire",
    "EventQuest.Campfire",
    "EventQuest.Workshop2",
    "IslandDrop",
    "IslandReturn",
    "IslandRun",
    "LakePage",
    "LootDove",
    "PreEndTutorial",
    "Quest1",
    "Quest12",
    "Quest13",
    "Quest14",
    "Quest18",
    "Quest22",
    "Quest2_2",
    "Quest30",
    "Quest39",
    "Quest5_2",
    "Quest8",
    "Quest_Swim_3",
    "Quest_Swim_4",
    "Quest_Swim_5",
    "Quest_Swim_6",
    "Quest_Swim_7",
    "RemoteDoveRun",
    "ResBunker",
    "SkillLearning",
    "StartBackpack",
    "Swim.WorldsEdge",
    "UseEatButton",
};

/// The text as it stands: a quest, or the statistic that counts its start or end.
consteval const char* operator""_quest(const char* text, size_t length) {
  std::string_view quest(text, length);
  for (const std::string_view key : {"start.quest.", "quest.end."})
    if (quest.starts_with(key)) quest.remove_prefix(key.size());
  if (std::ranges::count(kNamedQuests, quest) == 0) throw "kNamedQuests lacks this quest";
  return text;
}

}  // namespace game
