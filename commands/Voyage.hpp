// What somebody who plays does away from home: chooses an island, sails there, takes what it has, defends
// himself, and brings it all back.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "commands/Logbook.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/map/IslandsSystem.hpp"

namespace evening {

using engine::Routine;

class Voyage {
 public:
  /// He may be out for the story alone.
  explicit Voyage(Logbook& log, bool isForStory = false) : _log(log), _isForStory(isForStory) {}

  /// Where it is most worth going now: to a lost bundle, to an island he hasn't seen, or back to one where he
  /// left what is wanted. The story's things come first.
  std::optional<game::core::MapPoint> Goal(const std::set<std::string>& wanted,
                                           const std::set<std::string>& forStory) const;
  bool IsNew(const game::core::MapPoint& place) const;
  /// Whoever fell somewhere goes back whole and armed, and each time after a longer while.
  bool Dares(const game::core::MapPoint& place) const;
  /// A dove whose owner is no stronger.
  std::optional<game::core::MapPoint> Strangers() const;
  bool HasBundle() const { return _bundle.Id > 0; }
  Routine SetOut(game::core::MapPoint place);
  /// Does the next thing there; what gives something wanted comes first. In the end it leads home.
  Routine GoOn(std::set<std::string> wanted = {}, std::set<std::string> forStory = {});
  void Die();

  /// "island 7 | 5.2 min | Log 12 Fern 4 | 0 deaths | 1 troubles"
  std::string Tell() const;

 private:
  struct Deed {
    std::string Name;
    engine::Ref<engine::Object> Thing;  // what it is about, if anything
    std::function<Routine()> Do;
  };

  struct Fall {
    int Times = 0;
    double Until = 0;  // he keeps away so long
  };

  /// What he has seen and left somewhere.
  struct Sight {
    std::set<std::string> Things;
    int Boxes = 0;
    double At = 0;        // minutes
    double Until = 0;     // he has searched it, and waits so long
    bool IsWild = false;  // somebody attacked him
  };

  const Sight* Knows(const game::core::MapPoint& place, double minutes) const;
  int Worth(const game::map::ModelIsland& island, const std::set<std::string>& wanted,
            const std::set<std::string>& forStory) const;
  std::set<std::string> Wishes(std::set<std::string> wanted) const;
  Deed Next(const std::set<std::string>& wanted) const;
  std::optional<Deed> Care() const;
  std::string WhyLeave() const;
  bool IsLeft(const engine::Object& thing) const;
  std::vector<engine::Object*> Boxes() const;
  engine::Object* Find(const std::set<std::string>& wanted) const;  // what to take next
  /// The owner of a dove whose chests are shut, or a beast that has what is wanted.
  engine::Object* Prey(const std::set<std::string>& wanted) const;
  bool IsOwnerAway() const;  // he comes back soon
  int Price(const std::string& thing, int number, const std::set<std::string>& wanted) const;
  std::string Junk(const engine::Object& box, const std::set<std::string>& wanted) const;
  bool Rests(const std::string& deed) const;  // it was in vain a moment ago
  void Remember();
  void Shut(engine::Object& box, const std::set<std::string>& wanted);
  void ComeHome(const std::string& why);

  Logbook& _log;
  const bool _isForStory;
  game::core::MapPoint _place, _bundle;  // where he is, and where everything was lost
  std::map<std::string, int> _before, _brought;
  std::vector<engine::Ref<engine::Object>> _left;    // done with, or given up
  std::map<std::string, double> _rests;              // deeds in vain, until this minute
  std::map<std::string, Sight> _seen;                // places
  std::map<std::string, Fall> _falls;                // where he died
  std::set<const engine::Object*> _opened;           // boxes
  std::set<std::string> _tried;                      // things of the story
  std::set<std::string> _forStory;                   // what it waits for
  double _landed = 0, _wasAshore = -1, _ashore = 0;  // minutes
  float _healthy = 1;                                // when he landed
  int _journeys = 0, _deaths = 0, _troubles = 0;
  int _blocked = 0;                       // ways that he hasn't found here
  bool _isAway = false, _isFull = false;  // something found no room
};

}  // namespace evening
