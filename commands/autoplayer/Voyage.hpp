// How the automatic player goes on journeys: chooses an island or a strangers' dove, sails there, takes what
// is of use, fights, and comes home.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "commands/autoplayer/Logbook.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/map/IslandsSystem.hpp"

namespace autoplayer {

using engine::Routine;

class Voyage {
 public:
  /// With `isForStory` the player goes ashore for the story alone.
  explicit Voyage(Logbook& log, bool isForStory = false) : _log(log), _isForStory(isForStory) {}

  /// The best place to go now: where the player has lost things by dying, a strangers' dove on every third
  /// journey, or the island that is worth most. An island is worth more if it is new or has `wanted` things,
  /// and most with things `forStory`.
  std::optional<game::core::MapPoint> Goal(const std::set<std::string>& wanted,
                                           const std::set<std::string>& forStory) const;
  bool IsNew(const game::core::MapPoint& place) const;
  /// Whether the player is fit and armed enough for the place. Where the player has died, it takes more
  /// health, food and water, and a longer wait each time.
  bool Dares(const game::core::MapPoint& place) const;
  /// A strangers' dove that isn't looted yet, and whose owner's level isn't above the player's.
  std::optional<game::core::MapPoint> Strangers() const;
  bool HasBundle() const { return _bundle.Id > 0; }
  Routine SetOut(game::core::MapPoint place);
  /// Does the next thing at this place, and in the end sails home. Prefers things that give something
  /// `wanted`.
  Routine GoOn(std::set<std::string> wanted = {}, std::set<std::string> forStory = {});
  void Die();

  /// "island 7 | 5.2 min | Log 12 Fern 4 | 0 deaths | 1 troubles"
  std::string Tell() const;

 private:
  struct Errand {
    std::string Name;
    engine::Ref<engine::Object> Thing;  // the thing that the errand is about, if any
    std::function<Routine()> Do;
  };

  struct Fall {
    int Times = 0;
    double Until = 0;  // minute until which the player stays away
  };

  /// What the player has seen and left at a place.
  struct Sight {
    std::set<std::string> Things;
    int Boxes = 0;
    double At = 0;        // minute of the last look
    double Until = 0;     // minute until which the place isn't worth a visit
    bool IsWild = false;  // an enemy has attacked at this place
  };

  const Sight* Knows(const game::core::MapPoint& place, double minutes) const;
  int Worth(const game::map::ModelIsland& island, const std::set<std::string>& wanted,
            const std::set<std::string>& forStory) const;
  std::set<std::string> Wishes(std::set<std::string> wanted) const;
  Errand Next(const std::set<std::string>& wanted) const;
  std::optional<Errand> Care() const;
  std::string WhyLeave() const;
  bool IsLeft(const engine::Object& thing) const;
  std::vector<engine::Object*> Boxes() const;
  engine::Object* Find(const std::set<std::string>& wanted) const;  // what to take next
  /// The nearest enemy to hunt: the owner of a dove, or on an island an enemy that has something `wanted` or
  /// that a quest counts.
  engine::Object* Prey(const std::set<std::string>& wanted) const;
  bool IsOwnerAway() const;  // the owner lives and may still come
  int Price(const std::string& thing, int number, const std::set<std::string>& wanted) const;
  std::string Junk(const engine::Object& box, const std::set<std::string>& wanted) const;
  bool Rests(const std::string& errand) const;  // the errand has just failed
  void Remember();
  void Shut(engine::Object& box, const std::set<std::string>& wanted);
  void ComeHome(const std::string& why);

  Logbook& _log;
  const bool _isForStory;
  game::core::MapPoint _place, _bundle;  // places of the last journey and of things lost by dying
  std::map<std::string, int> _before, _brought;
  std::vector<engine::Ref<engine::Object>> _left;    // things that are done with or given up
  std::map<std::string, double> _rests;              // failed errands, and the minute until which they wait
  std::map<std::string, Sight> _seen;                // by place
  std::map<std::string, Fall> _falls;                // deaths by place
  std::set<const engine::Object*> _opened;           // boxes
  std::set<std::string> _tried;                      // things of the story
  std::set<std::string> _forStory;                   // what the story waits for
  double _landed = 0, _wasAshore = -1, _ashore = 0;  // minutes: of landing, of the last errand, and in all
  float _healthy = 1;                                // health at the landing
  int _journeys = 0, _deaths = 0, _troubles = 0;
  int _blocked = 0;                       // how often no way was found here; a stalemate counts twice
  bool _isAway = false, _isFull = false;  // `_isFull`: something found no room
};

}  // namespace autoplayer
