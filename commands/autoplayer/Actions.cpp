#include "commands/autoplayer/Actions.hpp"

#include <algorithm>

#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/OnDove.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Random.hpp"
#include "engine/interface/Controls.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/core/Lessons.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/player/Movement.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::RealSeconds;
using engine::Ref;

Routine Key(std::string key, double seconds) {
  co_await Hold(key, 0);
  co_await RealSeconds{seconds};
}

bool IsInReach(const std::string& button, glm::vec2* point) {
  const engine::Object* const object = Find(button);
  const auto place = object ? PointOf(*object) : std::nullopt;
  if (place) *point = *place;
  return place && !CoverOf(*object, *place);
}

Routine CloseWindows() {
  for (int tries = 0; IsWindowOpen() && tries < 4; ++tries) co_await Key("Escape", 0.7);
}

namespace {

/// Looks towards the middle of the dove or island where the player is.
Routine FaceTheMiddle() {
  return LookAtPlace([] {
    const bool isAway = Place().starts_with("EnemyAnchor");
    const glm::vec3 middle =
        isAway ? GetService<map::RemoteDoveBuilder>().GetCenter() : MiddleOfIsland().value_or(glm::vec3(0));
    return glm::vec3(middle.x, Eyes().y, middle.z);
  });
}

}  // namespace

Routine TapControl(std::string uid) {
  const auto point = Control(uid);
  if (!point) throw Failure("the control " + uid, "none in reach");
  co_await Tap(*point);
  co_await RealSeconds{0.4};
}

Routine Seek(std::string control) {
  constexpr int kPages = 10;
  for (int pages = 0; pages < kPages * 2; ++pages) {
    if (Control(control)) co_return co_await TapControl(control);
    const glm::vec2 low = PointAt(250, 560), high = PointAt(250, 330);
    co_await (pages < kPages ? Slide(low, high) : Slide(high, low));
    co_await RealSeconds{0.4};
  }
  throw Failure(control + " in the list", "none");
}

Routine BeginLessons() {
  co_await RealSeconds{2};
  co_await Hold("W", 0.4);
  co_await RealSeconds{2.5};
  const glm::vec2 goal = Heading() + glm::vec2(40, -5);
  co_await LookAt([=] { return goal; });
  co_await RealSeconds{2.5};
}

/// Looks for a button for some seconds, since a wheel of prizes may still be turning. Closes the shop,
/// workshops and chests, since only stray taps open them here.
Routine AnswerWindow() {
  glm::vec2 point;
  for (int looks = 0; looks < 6 && IsWindowOpen(); ++looks) {
    co_await RealSeconds{0.7};
    if (OpenWindow().starts_with("Bank")) co_return co_await CloseWindows();
    for (const char* const workshop : {"Put all in", "What It Can Do", "What It Fills"})
      if (IsInReach(workshop, &point)) co_return co_await CloseWindows();
    for (const char* const answer :
         {"Take", "Take all", "Put it here", "Answer", "Continue", "Next", "Ok", "All right", "Cancel"}) {
      const engine::Object* const found = Find(answer);  // the button has to show this text
      const auto* const label = found ? found->Find<engine::Label>() : nullptr;
      if (!label || label->GetText() != answer || !IsInReach(answer, &point)) continue;
      co_await Tap(point);
      co_await RealSeconds{0.7};
      if (answer == std::string("Take all")) co_await CloseWindows();  // what is left has no room
      co_return;
    }
  }
  if (IsWindowOpen()) co_await Key("Escape", 0.5);
  if (IsWindowOpen() && IsInReach("Open", &point)) co_await Tap(point);  // Escape doesn't close a prize
}

Routine FollowHand(std::string control) {
  co_await RealSeconds{0.4};
  if (control == "Action") co_return co_await Build();
  co_await TapControl(control);
  co_await RealSeconds{0.6};
  if (Hand() == control) throw Failure("the hand to go on from " + control, "it there");
}

Routine WakeUp() {
  glm::vec2 point;
  for (int tries = 0; !IsInReach("Wake up at home", &point) && tries < 40; ++tries)
    co_await Tap(PointAt(540, 360), 0.5);
  co_await Press("Wake up at home");
  co_await RealSeconds{3};
}

/// Swims to the island's shore if it is near, else towards the middle of the island or dove.
Routine ClimbAboard() {
  try {
    const glm::vec3 place = Here(), shore = MiddleOfIsland() ? NearestShore(place) : place;
    if (shore == place)
      co_await FaceTheMiddle();
    else
      co_await LookAtPlace([=] { return glm::vec3(shore.x, Eyes().y, shore.z); });
  } catch (const std::exception&) {  // swims anyway, since waves may keep turning the player
  }
  co_await Hold("W", 1.5);
  if (GetService<player::Movement>().IsSwimming())
    co_await Hold("W+D", 3);  // along a shore that is too steep
}

Routine Handle(std::string thing, std::string button) {
  const int before = Carried()[thing];  // in the backpack alone, without worn things
  co_await Key("B", 0.5);
  co_await TapControl(Control(thing) ? thing : "Backpack." + thing);
  co_await RealSeconds{0.4};
  glm::vec2 yes;
  co_await Press(IsInReach(button, &yes) ? button : "Use");
  co_await RealSeconds{0.4};
  if (IsInReach("Yes", &yes)) co_await Tap(yes);
  co_await CloseWindows();
  if (Carried()[thing] >= before) throw Failure("less " + thing, "as much as before");
}

Routine Learn(std::string skill) {
  co_await Key("B", 0.7);
  co_await TapControl("Skills");
  co_await RealSeconds{0.5};
  co_await TapControl("Skill." + skill);
  co_await RealSeconds{0.4};
  co_await Press("Offer/Buy");
  co_await RealSeconds{0.7};
  co_await CloseWindows();
}

Routine Make(const items::Recipe* recipe) {
  const std::string& thing = recipe->Result.Thing.Uid;
  const auto count = [&] {
    return GetService<items::PlayerBackpacksManager>().Count({thing});
  };  // counts worn things, too
  const int before = count();
  co_await Key("C", 0.5);
  co_await Press("Tabs/" + recipe->Type);
  co_await Seek("Craft." + recipe->Uid);
  co_await TapControl("Make." + recipe->Uid);
  if (recipe->Kind != items::RecipeClass::Items) co_return co_await Build();
  co_await RealSeconds{2};
  co_await CloseWindows();
  if (count() <= before) throw Failure("one more " + thing, "none");
}

namespace {

/// View directions in which to look for a place to build, in degrees. The first ones look away from the
/// side on which the player hooks things.
std::vector<glm::vec2> AllAround() {
  std::vector<glm::vec2> ways;
  for (const float right : {180, 150, 210, 120, 240, 90, 270, 60, 300, 30, 330, 0})
    for (const float up : {-28, -45}) ways.emplace_back(right, up);
  return ways;
}

}  // namespace

/// Looks all around for a place, first away from where the player hooks things. Fails after trying from six
/// parts of the dove.
Routine Build() {
  constexpr int kPlaces = 6, kRoomy = 4;
  auto& preview = GetService<construction::INewBuildPreview>();
  co_await RealSeconds{0.4};
  if (!IsBuilding()) throw Failure("something to place", "nothing");
  const bool isTaught = core::Lessons::TutorialDone;  // until then the piece may block the player's way
  bool isInTheWay = false;
  std::vector<glm::vec3> roomy;
  for (int places = 0; places < kPlaces; ++places) {
    const Lanes lanes;
    for (const glm::vec2& way : AllAround()) {
      co_await LookAt([=] { return way; });
      co_await Frames(3);
      if (!IsBuilding()) co_return;
      if (!preview.IsPreviewRight()) continue;
      if ((isTaught || places < 2) && !lanes.Stay(preview.GetPreview())) {
        isInTheWay = true;
        continue;
      }
      co_await Key("E", 1.5);
      if (IsWindowOpen()) co_await AnswerWindow();  // a sea chest asks before it is placed
      if (!IsBuilding()) co_return;
    }
    co_await (places < kRoomy ? WalkTo(roomy.emplace_back(lanes.Widest(roomy))) : Stroll());
  }
  const std::string uid = preview.GetPreview().Uid,
                    why = isInTheWay ? "only where it is in the way" : preview.WhyNot();
  co_await Key("Escape", 0.7);
  throw Failure("a place for " + uid, why);
}

Routine Hook(Ref<engine::Object> thing) {
  const auto& hook = GetService<player::HookDrawer>();
  co_await LookAtPlace([=] { return thing ? thing->Position() : glm::vec3(0, 0, 9); });
  co_await Tap(PointAt(540, 360));
  co_await RealSeconds{1};
  if (IsWindowOpen()) {  // a workshop stood in the way
    co_await CloseWindows();
    co_await FaceTheMiddle();  // so that the player doesn't walk into the sea
    co_return co_await Hold("W", 0.4);
  }
  for (int frames = 0; hook.IsFlying() && frames < 900; ++frames) co_await engine::NextFrame();
  co_await RealSeconds{0.7};
}

engine::Object* HuntingEnemy() {
  if (!GetService<hud::PlayerSituation>().IsAttacked()) return nullptr;
  for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers())
    if (enemy->IsAlive() && enemy->IsAggressiveNow() && enemy->GetObject()) return enemy->GetObject();
  return nullptr;
}

Routine DriveOff(Ref<engine::Object> shark) {
  co_await GoToEdge(shark);
  co_await Strike(shark);
}

Routine Strike(Ref<engine::Object> enemy) {
  for (int strokes = 0; strokes < 8 && enemy && enemy->IsActive(); ++strokes) {
    try {
      co_await LookAtPlace([=] { return enemy ? MiddleOf(*enemy) : glm::vec3(0, 0, 9); });
    } catch (const Failure&) {  // strikes anyway, since the enemy may have moved on
    }
    co_await Key("2", 0.6);
  }
}

namespace {

Routine TakeDown(Ref<engine::Object> wall) {
  glm::vec2 yes;
  co_await WalkTo(wall->Position());
  co_await Key("R", 0.5);
  co_await LookAtPlace([=] { return wall ? MiddleOf(*wall) : Eyes(); });
  co_await Key("E", 0.4);
  co_await Key("X", 0.7);
  if (IsInReach("Yes", &yes)) co_await Tap(yes);
  co_await RealSeconds{0.5};
  for (int tries = 0; IsBuilding() && tries < 3; ++tries) co_await Key("Escape", 0.5);
  if (wall) throw Failure("the wall " + wall->Name() + " to be gone", "it there");
}

}  // namespace

/// Taps on the workshop's middle and on other points that aren't hidden, then tries other sides. In the end
/// takes down a wall that hides the workshop, and fails all the same.
Routine Use(Ref<engine::Object> thing, std::function<bool()> isUsed) {
  constexpr int kSides = 4, kStrokes = 10;
  const std::string uid = thing ? thing->Find<stations::UIStationComponent>()->Uid : "";
  const auto isOpen = [&] {
    const auto* const opened = GetService<stations::StationManager>().Current;
    return isUsed ? isUsed() : IsWindowOpen() && opened && opened->Uid == uid;
  };
  std::vector<glm::vec3> tried;
  for (int sides = 0; sides < kSides && thing; ++sides) {
    co_await GoBefore(thing, &tried);
    if (sides > 0 && tried.back() == tried[sides - 1]) break;  // there is no other side
    const auto corners = thing ? CornersInSight(*thing) : std::vector<glm::vec3>();
    for (const glm::vec3& aside : corners) {
      if (!thing) co_return;
      co_await LookAtPlace([=] { return thing ? MiddleOf(*thing) + aside : Eyes(); });
      const bool isTree = isUsed && sides == 0 && &aside == &corners.front();  // a tree takes some strokes
      for (int strokes = 0; strokes < (isTree ? kStrokes : 1) && !isOpen(); ++strokes) {
        co_await Tap(PointAt(540, 360));
        for (int tenths = 0; tenths < 17 && !isOpen(); ++tenths) co_await RealSeconds{0.1};
      }
      if (isOpen()) co_return co_await RealSeconds{0.6};
      co_await CloseWindows();
      if (GetService<hud::PlayerSituation>().IsAttacked())
        throw Failure("the workshop to open", "a shark at the dove");
      if (const auto* const one = Attacker(); one && IsOnDeck(*one))
        throw Failure("the workshop to open", one->Name() + " aboard");
    }
  }
  if (!thing) co_return;
  const std::string why = WhyShut(*thing);
  if (const Ref<engine::Object> wall = WallBefore(*thing)) co_await TakeDown(wall);
  throw Failure("the workshop " + thing->Name() + " to open", why);
}

}  // namespace autoplayer
