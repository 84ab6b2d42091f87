/*
 * Finds where the story goes on and acts there, led by the started quest of the "Diary" line.
 * NextOfStory gives its island and what a repair takes, Curious picks the nearest untried thing on
 * that island, and TryOut walks to it, taps and answers what opens. Names from TrialOf hold the
 * quest as well, so a thing tried for one quest may be tried again for the next.
 */
#include "tests/play/Story.hpp"

#include <algorithm>

#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/Sight.hpp"
#include "engine/scene/World.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/world/InteractionObjectComponent.hpp"
#include "game/world/LongUnlockManager.hpp"
#include "tests/play/Errands.hpp"
#include "tests/play/Forage.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

using namespace game;
using namespace engine::script;
using engine::Object, engine::Ref, engine::RealSeconds;
using quests::QuestType;

namespace {

const quests::Quest* StoryQuest() {
  for (const quests::QuestEntry& quest : The<quests::QuestManager>().Started())
    if (quest.Row->QuestLine == "Diary" && quest.State != quests::QuestState::Done) return quest.Row;
  return nullptr;
}

// A quest without an island gives -1, which NextOfStory turns into no step.
int IslandOf(const quests::Quest& quest) {
  const QuestType* const type = quest.FindType(QuestType::Kind::Island);
  return type ? type->GetIntParameter() : -1;
}

}  // namespace

std::optional<StoryStep> NextOfStory() {
  constexpr std::string_view kRepair = "repair.";
  const quests::Quest* const quest = StoryQuest();
  if (!quest) return std::nullopt;
  StoryStep step{quest->Uid, {core::MapPointType::Island, IslandOf(*quest)}, {}};
  // Only visible conditions count. The rest of the key names the lock: "repair.bridge" would look
  // up "bridge".
  for (const quests::QuestConditionEntry& condition : quest->Conditions)
    if (condition.Visible && condition.Key.starts_with(kRepair))
      if (const auto* const lock = The<world::LongUnlockData>().Get(condition.Key.substr(kRepair.size())))
        step.Needed = lock->Items;
  return step.Island.Id > 0 ? std::optional(step) : std::nullopt;
}

std::string TrialOf(const Object& thing) {
  const quests::Quest* const quest = StoryQuest();
  return thing.Name() + " for " + (quest ? quest->Uid : "");
}

Object* Curious(const std::set<std::string>& tried) {
  constexpr float kFarthest = 150, kStorey = 30;  // metres
  const quests::Quest* const quest = StoryQuest();
  const std::string here = Place();
  if (!quest || here != "Island " + std::to_string(IslandOf(*quest))) return nullptr;
  Object* nearest = nullptr;
  // Starts at the limit, so one comparison checks both the range and whether a thing is nearer
  // than the best so far.
  float least = kFarthest;
  for (const auto* const each : engine::World::FindAll<world::InteractionObjectComponent>()) {
    Object& thing = each->Owner();
    const glm::vec3 way = thing.Position() - Here();
    if (!thing.IsActive() || std::abs(way.y) > kStorey || Flat(way) >= least ||
        tried.contains(TrialOf(thing)))
      continue;
    least = Flat(way);
    nearest = &thing;
  }
  return nearest;
}

namespace {

/// Puts in all that he has, and presses the button when that is enough.
Routine Bring() {
  // Slots that are inactive, have no point to tap or are covered by something are passed over.
  for (const auto* const slot : engine::World::FindAll<world::WantedSlot>()) {
    const auto point = slot->Owner().IsActive() ? PointOf(slot->Owner()) : std::nullopt;
    if (!point || CoverOf(slot->Owner(), *point)) continue;
    co_await Tap(*point);
    co_await RealSeconds{0.3};
  }
  glm::vec2 button;
  if (IsInReach("WantedPanel(Clone)/Button", &button)) co_await Tap(button);
  co_await RealSeconds{1.5};
}

}  // namespace

Routine TryOut(Ref<Object> thing) {
  constexpr float kArm = 1.4f, kStorey = 30;   // metres
  constexpr double kMark = 1, kLongest = 4.5;  // seconds until its mark shows, and until something happens
  // Without a marker position there is nothing to tap: arriving is all, and he walks closer for
  // it.
  const bool isArea = !thing->Find<world::InteractionObjectComponent>()->MarkerPosition;
  // Kept as text from the start, to notice when the quest moves on; the thing itself may be gone
  // by then.
  const std::string trial = TrialOf(*thing);
  const auto hasHappened = [&] {
    return IsWindowOpen() || !thing || !thing->IsActive() || TrialOf(*thing) != trial ||
           std::abs(thing->Position().y - Here().y) > kStorey;
  };
  // Up to three tries, each walking back to the thing first, since the step aside below moves him.
  for (int tries = 0; tries < 3 && !hasHappened(); ++tries) {
    co_await Walk(thing, isArea ? 0.8f : kArm);
    if (isArea || Attacker() || !thing) co_return;
    co_await Face(thing);
    co_await RealSeconds{kMark};
    co_await Tap(PointAt(540, 360));
    // Looks every tenth of a second, so the wait ends soon after something happens.
    for (double seconds = 0; seconds < kLongest && !hasHappened() && !Attacker(); seconds += 0.1)
      co_await RealSeconds{0.1};
    // To the left after the first try and to the right after the others, so the next one comes
    // from another side.
    if (!hasHappened()) co_await Hold(tries == 0 ? "A" : "D", 0.4);
  }
  if (engine::World::Find<world::UIWantedPanel>()) co_await Bring();
  // At most six, so a window that keeps coming back can't hold him here for ever.
  for (int windows = 0; windows < 6 && IsWindowOpen(); ++windows) co_await AnswerWindow();
  co_await RealSeconds{2};
}

}  // namespace evening
