/*
 * Taps through the journal, the mail, the gift window and a cast of the fishing line, with pauses
 * that give the windows time to follow. The plain functions tell from the game's state whether a
 * job is worth starting, and the routines then do it. Taking mail or a gift is judged by that same
 * state afterwards, and `Failure` is thrown if nothing has changed. `WelcomeMail` and `TakeMail`
 * share the set of costly boxes, so that the first passes over a box that the second couldn't open
 * for free.
 */
#include "commands/autoplayer/Rewards.hpp"

#include <set>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "commands/autoplayer/Stock.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "game/progression/TimeReward.hpp"
#include "game/shop/MailManager.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::RealSeconds;

namespace {

constexpr const char* kRod = "FishingRod";

/// Boxes in the mail that can't be opened for free.
std::set<std::string> costly;
bool IsBox(const std::string& item) { return item.ends_with("Box"); }

/// Taps on the button of this name as long as there is one, but 12 times at most.
Routine TakeAllOf(const char* prize) {
  constexpr int kMost = 12;
  glm::vec2 take;
  // The button is looked up again before each tap, since the list may move once a prize is taken.
  // The cap ends the loop even if a button stays after its tap.
  for (int prizes = 0; prizes < kMost && IsInReach(prize, &take); ++prizes) {
    co_await Tap(take);
    co_await RealSeconds{0.7};
  }
}

}  // namespace

Routine TakePrizes() {
  co_await Press("Journal");
  co_await RealSeconds{0.7};
  for (const char* const page : {"Tabs/DailyQuests", "Tabs/Achievements", "Tabs/Rewards"}) {
    co_await Press(page);
    co_await RealSeconds{0.5};
    for (const char* const prize : {"Prizes/Take", "Buttons/Take"}) co_await TakeAllOf(prize);
  }
  co_await CloseWindows();
}

std::optional<int> WelcomeMail(const std::map<std::string, int>& promised) {
  constexpr int kRoom = 2, kShown = 8;  // free cells; messages on the screen at once
  if (FreePockets() < kRoom) return std::nullopt;
  const Stock stock;
  const auto& messages = GetService<shop::MailManager>().GetMessages();
  // The first match wins. A box is judged by `costly` alone, even if it is promised. With an empty
  // mailbox the loop doesn't run.
  for (int place = 0; place < std::min<int>(kShown, int(messages.size())); ++place)
    if (const std::string& item = messages[place].Item;
        IsBox(item) ? !costly.contains(item) : stock.IsWelcome(item) || promised.contains(item))
      return place;
  return std::nullopt;
}

Routine TakeMail(int place) {
  constexpr double kRoll = 7;  // seconds
  const std::string item = GetService<shop::MailManager>().GetMessages()[place].Item;
  const auto count = [=] {  // only `item`, since the contents of a box may come by mail, too
    int sum = 0;
    for (const auto& message : GetService<shop::MailManager>().GetMessages())
      if (message.Item == item) sum += message.Quantity;
    return sum;
  };
  // With two messages of 3 and 2 pieces this is 5, and taking the first leaves 2.
  const int before = count();
  co_await Press("Shop/Open");
  co_await RealSeconds{0.7};
  co_await Press("Mail/Content/" + std::to_string(place + 1) + "/Button");
  co_await RealSeconds{0.7};
  if (IsBox(item)) {
    glm::vec2 point;
    const bool isFree = IsInReach("Buttons/Free", &point) || IsInReach("Main/Panel/Buttons/Open", &point);
    if (!isFree) {
      // Returns before the check at the end, because the mail is as full as before.
      costly.insert(item);
      co_return co_await CloseWindows();
    }
    co_await Tap(point);
    co_await RealSeconds{kRoll};
    co_await AnswerWindow();
  }
  co_await CloseWindows();
  if (count() >= before) throw Failure("less mail", "as much " + item + " as before");
}

bool IsInMail(const std::string& item) { return GetService<shop::MailManager>().CountOf(item) > 0; }

Routine TakeFromMail(std::string item) {
  GetService<shop::MailManager>().BringToTop(item);
  // `TakeMail` reads the message at this index without a test, so ask `IsInMail` first.
  co_await TakeMail(0);
}

bool HasGift() { return GetService<progression::TimeRewardManager>().IsTimeForPrize(); }

Routine TakeGift() {
  co_await Key("G", 0.7);
  co_await AnswerWindow();  // takes the gift
  if (HasGift()) throw Failure("the gift to be taken", "it there");
}

// A rod that lies in a chest needs one of the two free cells, which leaves one for the catch.
bool CanFish() { return (Owns(kRod) || Stored().contains(kRod)) && FreePockets() > 1; }

Routine Fish() {
  constexpr double kPatience = 12;  // seconds
  if (!Owns(kRod)) co_await Fetch(kRod, {});
  if (Count(kRod) > 0) co_await TakeInHand(kRod);
  const auto isOut = [] { return Find("FishingBobber(Clone)/Ring") != nullptr; };
  const auto bites = [] { return Find("FishingBobber(Clone)/Light") != nullptr; };
  for (const float right : {0, 0, 60, -60, 120, -120, 180}) {  // the first key may only take the rod in hand
    // The same key casts and pulls in, so it mustn't be pressed again once the line is out.
    if (isOut()) break;
    co_await LookAt([right] { return glm::vec2(right, -8); });
    co_await Key("2", 1.6);
  }
  if (!isOut()) throw Failure("the line out there", "none");
  for (double seconds = 0; !bites() && seconds < kPatience; seconds += 0.1) co_await RealSeconds{0.1};
  co_await Key("2", 2.5);
  co_await CloseWindows();
  if (const std::string weapon = BetterWeapon(); !weapon.empty()) co_await TakeInHand(weapon);
}

}  // namespace autoplayer
