/*
 * Turns the running quest of the "Diary" line into things for the player to do. NextOfStory tells
 * where to go and what to take along. Ashore, Curious picks the next object to try, and TryOut
 * walks there and uses, opens or fights it, then leaves the windows that appear to Attend. The
 * names from TrialOf tie these together: the caller collects them and hands them back to Curious,
 * which skips them. The quest is looked up afresh at each call, so the answers change as soon as
 * the quest does.
 */
#include "commands/autoplayer/Story.hpp"

#include <algorithm>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Computer.hpp"
#include "game/ui/Localization.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/InteractionObjectComponent.hpp"
#include "game/world/InteractionObjects.hpp"
#include "game/world/LongUnlockManager.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::Object, engine::Ref, engine::RealSeconds;
using quests::QuestType;

namespace {

// The first started quest of the line that isn't done, or null between quests and after the last
// one.
const quests::Quest* StoryQuest() {
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started())
    if (quest.Row->QuestLine == "Diary" && quest.State != quests::QuestState::Done) return quest.Row;
  return nullptr;
}

// Gives 0 for a quest without an island, which Curious takes as "anywhere".
int IslandOf(const quests::Quest& quest) {
  const QuestType* const type = quest.FindType(QuestType::Kind::Island);
  return type ? type->GetIntParameter() : 0;
}

/// What the lock still asks for, without what the player has put in already.
std::vector<core::Ingredient> LeftOf(const world::LongUnlock& lock) {
  const auto there = GetService<items::ContainersFactory>().GetSavedContainer(lock.Uid);
  std::vector<core::Ingredient> left = lock.Items;
  if (!there) return left;
  // Subtracts cell by cell: if the lock asks for 10 and two cells hold 4 and 3, 3 are left.
  // Ingredients that are paid in full drop out, so an empty list means that nothing more is to be
  // brought.
  for (core::Ingredient& need : left)
    for (const items::CellRef& cell : there->Cells())
      if (cell->Contains(need.Thing)) need.Amount -= cell->Quantity();
  std::erase_if(left, [](const core::Ingredient& need) { return need.Amount <= 0; });
  return left;
}

/// What the player needs for this condition of a quest.
std::vector<core::Ingredient> NeededFor(const quests::QuestConditionEntry& condition) {
  using world::InteractionObjectsModel;
  // The part after the last dot: "item.collect.Wood" gives "Wood". Without a dot, rfind returns
  // npos, npos + 1 wraps to 0, and the whole key remains.
  const std::string thing = condition.Key.substr(condition.Key.rfind('.') + 1);
  if (condition.Key == "kill.IslandShark")
    return {{.Thing = {"Bow"}, .Amount = 1}, {.Thing = {"Arrow"}, .Amount = 24}};
  if (condition.Key.starts_with("repair."))
    if (const auto* const lock = GetService<world::LongUnlockData>().Get(thing)) return LeftOf(*lock);
  if (condition.Key.starts_with("item.collect.")) return {{.Thing = {thing}, .Amount = int(condition.Value)}};
  const bool isGift = condition.Key.starts_with("Give.");
  if (!isGift && !condition.Key.starts_with("Take.")) return {};
  const auto* const row = GetService<const InteractionObjectsModel>().Get(thing);
  // Only the first event of the row counts. A gift needs what the event asks the player to have, a
  // "Take." condition what its other side names.
  const world::EventsByRules& trade = row->Events.front();
  return InteractionObjectsModel::ItemsOf(isGift ? trade.Have : trade.Event);
}

// `has` judges a quest by its uid. One that accepts everything yields the whole line, which
// IsStoryOver uses as the total.
template <class Has>
std::set<std::string> QuestsOfStory(const Has& has) {
  std::set<std::string> found;
  for (const quests::Quest& quest : GetService<quests::QuestsDatabase>().GetAll())
    if (quest.QuestLine == "Diary" && has(quest.Uid)) found.insert(quest.Uid);
  return found;
}

}  // namespace

std::set<std::string> BegunOfStory() {
  return QuestsOfStory(
      [](const std::string& quest) { return GetService<quests::EventQuestStarter>().IsAlreadyStart(quest); });
}

std::set<std::string> EndedOfStory() {
  return QuestsOfStory([](const std::string& quest) {
    return GetService<save::GameDataSaver>().Contain("quest.end." + quest);
  });
}

bool IsStoryOver() {
  // Having no running quest is not enough, as that is also so between two quests. The ended quests
  // are a subset of the whole line, so equal sizes mean that none is missing.
  return !StoryQuest() &&
         EndedOfStory().size() == QuestsOfStory([](const std::string&) { return true; }).size();
}

std::optional<StoryStep> NextOfStory() {
  const quests::Quest* const quest = StoryQuest();
  if (!quest) return std::nullopt;
  StoryStep step{quest->Uid, {core::MapPointType::Island, IslandOf(*quest)}, {}};
  // Takes the first visible condition that still needs something. A lock that is paid in full
  // yields an empty list, so the next condition gets its turn.
  for (const quests::QuestConditionEntry& condition : quest->Conditions)
    if (const auto needed = NeededFor(condition); condition.Visible && step.Needed.empty())
      step.Needed = needed;
  return step;
}

/// Boxes have their places in their names, since many look the same.
std::string TrialOf(const Object& thing) {
  const quests::Quest* const quest = StoryQuest();
  const bool isBox = GetService<world::DropContainerManager>().Get(thing) != nullptr;
  // The casts cut off the fraction: a box at x 12.8 and z -7.3 gets " 12 -7". Other things go by
  // name alone, so those with the same name share one trial.
  const std::string place =
      isBox ? " " + std::to_string(int(thing.Position().x)) + " " + std::to_string(int(thing.Position().z))
            : "";
  return thing.Name() + place + " for " + (quest ? quest->Uid : "");
}

namespace {

constexpr float kStorey = 30;  // metres up or down; farther lies a bunker, or the ground above it

/// The box at this place, or the place itself.
Object* BoxAt(Object& place) {
  // The first box within two metres is taken, without a search for the nearest.
  constexpr float kNear = 2;  // metres
  for (const auto& [id, lootable] : GetService<world::DropContainerManager>().All())
    if (lootable.Root && glm::distance(lootable.Root->Position(), place.Position()) < kNear)
      return lootable.Root.Get();
  return &place;
}

/// The things under the story's icons. An icon is hidden when the player is near, but still counts.
std::vector<Object*> Leads() {
  constexpr std::string_view kMark = "Story";
  std::vector<Object*> leads;
  // The digits after "Story" in a mark's uid are the id of the object, so "Story57" leads to
  // object 57; stoi throws if no number follows. An object that can't be used itself only marks a
  // spot, and BoxAt looks for the box there.
  for (const auto* const panel : engine::World::FindAll<hud::UIMarkerPanel>(engine::Search::InactiveToo))
    if (const auto& mark = panel->Source(); mark && mark->Uid.starts_with(kMark))
      if (Object* const thing = engine::World::FindById(std::stoi(mark->Uid.substr(kMark.size()))))
        leads.push_back(thing->Find<world::InteractionObjectComponent>() ? thing : BoxAt(*thing));
  return leads;
}

/// Boxes that have a dot.
std::vector<Object*> DottedBoxes() {
  std::vector<Object*> boxes;
  for (const auto& [id, lootable] : GetService<world::DropContainerManager>().All()) {
    const auto* const mark =
        lootable.Root ? GetService<hud::SceneMarkerSystem>().Get(*lootable.Root) : nullptr;
    if (mark && mark->DotListen && mark->IsOn) boxes.push_back(lootable.Root.Get());
  }
  return boxes;
}

/// The living enemies that the story's quest asks to kill.
std::vector<Object*> Hunted() {
  constexpr std::string_view kKill = "kill.";
  std::vector<Object*> hunted;
  // StoryQuest() can't be null here, because Curious returns before this call when no quest runs.
  for (const quests::QuestConditionEntry& condition : StoryQuest()->Conditions)
    for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers())
      if (condition.Key == std::string(kKill) + enemy->GetModel().Index.Uid && enemy->IsAlive() &&
          enemy->GetObject())
        hunted.push_back(enemy->GetObject());
  return hunted;
}

std::vector<Object*> Usable() {
  std::vector<Object*> usable;
  for (const auto* const each : engine::World::FindAll<world::InteractionObjectComponent>())
    usable.push_back(&each->Owner());
  return usable;
}

}  // namespace

Object* Curious(const std::set<std::string>& tried) {
  constexpr float kFarthest = 150;  // metres
  const quests::Quest* const quest = StoryQuest();
  const std::string here = Place();
  const int island = quest ? IslandOf(*quest) : 0;
  // A quest with an island is followed only on that island. Elsewhere nothing is curious, whatever
  // icons are in sight.
  if (!quest || (island > 0 && here != "Island " + std::to_string(island))) return nullptr;
  // The order of the lists is their rank: the nearest thing of the first list that has a fitting
  // one wins. An icon 100 m away goes before a dotted box at 5 m, and things that can merely be
  // used come last.
  for (const auto& things : {Leads(), DottedBoxes(), Hunted(), Usable()}) {
    Object* nearest = nullptr;
    // Serves both as the range limit and as the best distance so far.
    float least = kFarthest;
    for (Object* const thing : things) {
      const glm::vec3 way = thing->Position() - Here();
      if (!thing->IsActive() || std::abs(way.y) > kStorey || Flat(way) >= least ||
          tried.contains(TrialOf(*thing)))
        continue;
      least = Flat(way);
      nearest = thing;
    }
    if (nearest) return nearest;
  }
  return nullptr;
}

namespace {

/// Taps on all slots for wanted things, and then on the button, if it can be pressed.
Routine Bring() {
  for (const auto* const slot : engine::World::FindAll<world::WantedSlot>()) {
    const auto point = slot->Owner().IsActive() ? PointOf(slot->Owner()) : std::nullopt;
    // Slots that are off the screen or covered by something else are passed over, since a tap
    // there would hit the wrong thing.
    if (!point || CoverOf(slot->Owner(), *point)) continue;
    co_await Tap(*point);
    co_await RealSeconds{0.3};
  }
  glm::vec2 button;
  if (IsInReach("WantedPanel(Clone)/Button", &button)) co_await Tap(button);
  co_await RealSeconds{1.5};
}

/// The code that a computer asks for: the longest number in the quest's description.
std::string Code() {
  const quests::Quest* const quest = StoryQuest();
  const std::string text =
      quest ? GetService<ui::LocalizationManager>().Get("Quest.Description." + quest->Uid) : "";
  std::string longest, number;
  for (const char letter : text + ' ') {
    // Anything but a digit starts the number anew. "Room 12, code 4071" gives "4071"; of two
    // equally long numbers the first stays, and a text without digits gives "".
    number = letter >= '0' && letter <= '9' ? number + letter : "";
    if (number.size() > longest.size()) longest = number;
  }
  return longest;
}

// Presses one key per digit, such as "Keys/Key4", and closes the window whether or not the code
// was accepted, so that Attend doesn't meet it again.
Routine TypeCode() {
  for (const char digit : Code()) co_await Press(std::string("Keys/Key") + digit);
  co_await Press("Keys/Open");
  co_await RealSeconds{1};
  co_await CloseWindows();
}

}  // namespace

Routine Attend() {
  constexpr int kMost = 12;  // windows
  bool hasBrought = false;
  for (int windows = 0; windows < kMost && IsWindowOpen(); ++windows) {
    if (engine::World::Find<world::UIWantedPanel>()) {
      // The first such window gets its goods from Bring. A second one means that they were not
      // enough, and trying again would only repeat the same taps, so the windows are closed.
      if (std::exchange(hasBrought, true)) co_return co_await CloseWindows();  // the window asks for more
      co_await Bring();
    }
    if (engine::World::Find<story::ComputerWindowView>())
      co_await TypeCode();
    else
      co_await AnswerWindow();
  }
}

Routine TryOut(Ref<Object> thing) {
  constexpr float kArm = 1.4f, kSight = 4, kWater = 0;  // metres
  constexpr double kMark = 1, kLongest = 4.5;  // seconds until a mark shows, and until the thing reacts
  const auto* const use = thing->Find<world::InteractionObjectComponent>();
  const bool isBox = GetService<world::DropContainerManager>().Get(*thing) != nullptr;
  // Something without a marker position of its own is treated as an area: the player walks up
  // closer and doesn't tap, as entering it is what counts.
  const bool isArea = !isBox && !(use && use->MarkerPosition);
  const std::string trial = TrialOf(*thing);
  // Signs that the thing has reacted: a window, its disappearance, a new quest, which changes the
  // trial's name, or a move to another storey. The test for a lost reference must stay ahead of
  // those that use the thing.
  const auto hasHappened = [&] {
    return IsWindowOpen() || !thing || !thing->IsActive() || TrialOf(*thing) != trial ||
           std::abs(thing->Position().y - Here().y) > kStorey;
  };
  // An enemy below the water line can't be reached on foot, so it is shot from the shore.
  if (AiOf(*thing) && AiOf(*thing)->IsAlive())
    co_return co_await (thing->Position().y < kWater ? ShootFromShore(thing) : Fight(thing));
  if (isBox) co_return co_await Open(thing);
  if (!use) co_return co_await Walk(thing, kSight);
  // The first try goes straight to the thing. The next three walk round it first, with 0, 1 and 2,
  // to reach it from other sides. The thing may vanish or an enemy attack during each wait, hence
  // the repeated tests.
  for (int tries = 0; tries < 4 && !hasHappened(); ++tries) {
    co_await Walk(thing, isArea ? 0.8f : kArm);
    if (isArea || Attacker() || !thing) break;
    if (tries > 0) co_await WalkRound(thing, tries - 1);
    if (Attacker() || !thing) break;
    co_await Face(thing);
    co_await RealSeconds{kMark};
    co_await Tap(PointAt(540, 360));
    for (double seconds = 0; seconds < kLongest && !hasHappened() && !Attacker(); seconds += 0.1)
      co_await RealSeconds{0.1};
  }
  // Leaves without a failure so that the caller can deal with the enemy. Voyage::GoOn then doesn't
  // count the thing as tried, and it comes up again after the fight.
  if (Attacker()) co_return;
  // hasHappened() is true once the thing is gone, so its name can still be read here.
  if (!isArea && !hasHappened()) throw Failure(thing->Name() + " to do something", "it silent");
  co_await RealSeconds{1};
  co_await Attend();
  co_await RealSeconds{2};
}

}  // namespace autoplayer
