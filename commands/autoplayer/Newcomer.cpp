// A newcomer, who does only what the lessons tell: presses what the hand points at, goes to what is marked in
// the world, and hooks what the text asks for. Fails where that leads nowhere. In a play script:
//   newcomer PreEndTutorial   # plays until this lesson has ended
#include <algorithm>
#include <array>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/World.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Caster.hpp"
#include "game/core/Lessons.hpp"
#include "game/hud/MarkerHints.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/TutorialArrows.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/Doors.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::Object, engine::RealSeconds, engine::Ref;

namespace {

template <class Component>
const Component* Nearest(const std::vector<Component*>& all) {
  const auto away = [](const Component* each) { return Flat(each->Owner().Position() - Here()); };
  const auto nearest = std::ranges::min_element(all, {}, away);
  return nearest == all.end() ? nullptr : *nearest;
}

/// The workshop, box or plant that is marked in the world, or null.
Object* Marked() {
  const int root = GetService<hud::SceneMarkerInteractionHint>().SelectedRoot();
  if (Object* const thing = engine::World::FindById(root)) return thing;
  auto arrows = engine::World::FindAll<quests::TutorialObject>();
  std::erase_if(arrows, [](const auto* each) { return !each->Owner().Child("Arrow")->IsActive(); });
  if (const auto* const arrow = Nearest(arrows)) return arrow->Owner().Parent();
  auto plants = engine::World::FindAll<quests::TutorialLog>();
  std::erase_if(plants, [](const auto* each) { return !each->IsWanted() || each->Owner().Layer() == 0; });
  const auto* const plant = Place() == "home" ? nullptr : Nearest(plants);
  return plant ? &plant->Owner() : nullptr;
}

/// What drifts by and is asked for, or null. The first lesson is about a box, but anything else counts, too.
Object* Drifting() {
  if (Object* const box = Find("TutorialBox")) return box;
  const std::string& wanted = *core::Lessons::LessonItem;
  return Afloat([&](const std::string& thing) { return wanted.empty() || thing == wanted ? 1.f : 0.f; });
}

/// Walks up to the door, then through it as far as the room goes.
Routine GoThrough(const world::DoorController& door) {
  constexpr float kNear = 0.3f, kPace = 4;  // metres, metres a second
  constexpr int kMostSteps = 6;
  std::array sides{door.Beside({-1.5f, 0, 0.42f}), door.Beside({1.5f, 0, 0.42f})};
  std::ranges::sort(sides, {}, [](const glm::vec3& side) { return Flat(side - Here()); });
  for (const glm::vec3& side : sides)
    for (int steps = 0; steps < kMostSteps && Flat(side - Here()) > kNear; ++steps) {
      co_await LookAtPlace([=] { return glm::vec3(side.x, Eyes().y, side.z); });
      co_await Hold("W", Flat(side - Here()) / kPace);
    }
}

/// The running quests with the counts of their conditions: "Quest14 1, SkillLearning 0 0".
std::string Progress() {
  std::string progress;
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started()) {
    if (quest.Row->Quiet) continue;
    progress += (progress.empty() ? "" : ", ") + quest.Uid;
    for (const quests::ConditionEntry& condition : quest.Conditions)
      progress += " " + std::to_string(int(condition.Count));
  }
  return progress;
}

/// A quest that goes on though all has been done that the player is told of, or "".
std::string Overdue() {
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started()) {
    bool isDone = !quest.Row->Quiet && quest.State == quests::QuestState::Awake;
    for (size_t place = 0; place < quest.Conditions.size(); ++place)
      if (const quests::QuestConditionEntry& told = quest.Row->Conditions[place]; told.Visible)
        isDone = isDone && quest.Conditions[place].Count >= told.Value;
    if (isDone) return quest.Uid;
  }
  return "";
}

/// The control that the hand points at. "" also while the hand shows a click at what is ahead.
std::string Pointed() {
  const std::string hand = Hand();
  return hand == "Controll.Action" ? "" : hand;
}

class Newcomer {
 public:
  Newcomer() { GetService<core::TutorialAlertsShow>().Listen(this, &Newcomer::OnText); }
  ~Newcomer() { engine::AnySignal::Forget(this, sizeof *this); }
  Newcomer(const Newcomer&) = delete;

  Routine Learn(std::string last);

 private:
  void OnText(const std::string& text) { _text = text; }
  void Look();
  bool IsTold() const;
  Routine Judge();
  Routine Obey();
  Routine GoTo(Ref<Object> thing);

  std::string _place, _progress;  // when last looked
  double _since = 0;              // when a quest got on last
  int _journeys = 0;              // since then
  std::string _text;              // what the screen has told since then
};

void Newcomer::Look() {
  if (const std::string now = Progress(); std::exchange(_progress, now) != now) {
    _since = engine::clock::Real();
    _journeys = 0;
    _text.clear();
  }
  if (const std::string now = Place(); std::exchange(_place, now) != now) _journeys += now == "sea";
}

bool Newcomer::IsTold() const {
  if (!Pointed().empty() || IsWindowOpen() || IsBuilding() || Place() == "sea") return true;
  const bool isToHook = !core::Lessons::LessonItem->empty() || IsAskedFor("container.collected.");
  return !_text.empty() && (isToHook || Marked());
}

/// Fails when the lessons leave the newcomer alone, lead him astray or hold a prize back.
Routine Newcomer::Judge() {
  constexpr double kPatience = 180;  // seconds
  const auto tell = [this] {
    return _progress + ", the hand at \"" + Hand() + "\", the text \"" + _text + '"';
  };
  if (_journeys > 1) throw Failure("the journey to lead where a lesson goes on", tell());
  if (engine::clock::Real() > _since + kPatience) throw Failure("a lesson to go on", tell());
  if (const std::string done = IsWindowOpen() ? "" : Overdue(); !done.empty())
    co_await WaitFor(
        "the prize for " + done, [=] { return Overdue() != done; }, tell);
  co_await WaitFor(
      "a hand, a mark or a text", [this] { return IsTold(); }, tell);
  const auto canPress = [] { return Pointed().empty() || IsWindowOpen() || Control(Pointed()); };
  co_await WaitFor("the hand at something that can be pressed", canPress, tell);
}

/// Looks all around, as far as the hand stays where it is: a mark in sight may draw it away.
Routine LookRound() {
  const std::string hand = Hand();
  const float ahead = Heading().x;
  for (int turn = 60; turn <= 360 && Hand() == hand; turn += 60) {
    co_await LookAt([=] { return glm::vec2(ahead + float(turn), 0); });
    co_await Frames(3);
  }
}

Routine Newcomer::GoTo(Ref<Object> thing) {
  const auto* const door = Nearest(engine::World::FindAll<world::DoorController>());
  if (door && !core::IsVisibleFrom(*thing, Eyes())) co_await GoThrough(*door);
  if (thing->Find<world::DropContainerComponent>()) co_return co_await Open(thing);
  if (!thing->Find<stations::UIStationComponent>()) co_return co_await Gather(thing);
  co_await Use(thing, [this] { return IsWindowOpen() || Progress() != _progress; });
}

Routine Newcomer::Obey() {
  if (Place() == "sea") co_return;
  if (IsBuilding()) co_return co_await Build();
  if (IsWindowOpen()) {
    co_await RealSeconds{0.6};  // until it has slid in
    if (!Control(Pointed())) co_return co_await AnswerWindow();
  }
  if (!Pointed().empty()) {
    if (!IsWindowOpen()) co_await LookRound();
    if (Control(Pointed())) co_await TapControl(Pointed());
    co_return co_await RealSeconds{0.6};
  }
  if (Object* const thing = Marked()) co_return co_await GoTo(thing);
  if (Object* const thing = Drifting()) co_await Hook(thing);
}

Routine Newcomer::Learn(std::string last) {
  if (Progress().empty()) co_await BeginLessons();
  while (!GetService<save::GameDataSaver>().Contain("quest.end." + last)) {
    Look();
    co_await Judge();
    co_await Obey();
    co_await RealSeconds{0.2};
  }
}

const Command kNewcomer("newcomer LAST_LESSON", [](std::string last) -> Routine {
  Newcomer newcomer;
  co_await newcomer.Learn(last);
});

}  // namespace

}  // namespace autoplayer
