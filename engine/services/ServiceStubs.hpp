// The world outside the game: what a phone and other makers' services would do for it. The desktop has a
// stand-in for each, and tests and play scripts tell them how to behave:
//   stubs.Set(Service::Store, Conduct::Fail);
//   stubs.Set(Service::Video, Conduct::Agree, 2);  // two seconds late
// Answers never come inside the call but in a later tick, as long as whoever asked is there.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Ref.hpp"
#include "engine/container/LifeCycle.hpp"

namespace engine {

enum class Service { Store, Video, Interstitial, Ids, Social, Games, Analytics, Review, Permission };
NAMES(Service, Store, Video, Interstitial, Ids, Social, Games, Analytics, Review, Permission)

enum class Conduct {
  Ask,       // works; where a player has a say, a dialog asks
  Agree,     // works, and the player wants it
  Refuse,    // the player doesn't want it
  Postpone,  // somebody else has to approve a purchase first
  Fail,      // doesn't work
  Silent     // never answers
};
NAMES(Conduct, Ask, Agree, Refuse, Postpone, Fail, Silent)

/// A dialog in `data/resources/Services/`, and what fills the placeholders of its text.
struct Question {
  std::string Dialog;
  std::vector<std::string> Values = {};
};

class ServiceStubs : public ITickable {
 public:
  ~ServiceStubs() override;

  void Set(Service service, Conduct conduct, double delay = 0);
  Conduct Get(Service service) const;

  /// Answers Agree, Refuse, Postpone or Fail. Without a question, Ask means Agree.
  void Ask(Service service, Ref<Alive> owner, std::function<void(Conduct)> answer, Question question = {});
  /// Runs `call` after some seconds of real time.
  void Later(Ref<Alive> owner, double seconds, std::function<void()> call);

  /// Notes what reached the outside world. The player can read the notes in "services.log".
  void Note(const std::string& who, const std::string& what);
  /// The latest notes, the newest last, such as "Ads: consent".
  const std::deque<std::string>& Notes() const { return _notes; }

  void Tick() override;

 private:
  struct Manner {
    Conduct conduct = Conduct::Ask;
    double delay = 0;
  };
  struct Call {
    double due;
    Ref<Alive> owner;
    std::function<void()> run;
  };
  void WriteLog();

  std::map<Service, Manner> _manners;
  std::vector<Call> _calls;
  std::deque<std::string> _notes;
  std::string _unwritten;
};

}  // namespace engine
