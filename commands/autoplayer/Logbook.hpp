// The automatic player's log: when levels, workshops, islands and quests were reached, and how long nothing
// new happened. Ends with what the player lacked or had too much of, and with a table of the main events.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Routine.hpp"

namespace autoplayer {

class Logbook {
 public:
  using Names = std::set<std::string>;

  /// `pictures` names a folder in `build/shots`. With a name the log also tells each errand, and takes a
  /// picture of each trouble.
  explicit Logbook(std::string pictures = "");

  /// Notes what is new since the last look. A lull ends with a level, an upgraded workshop, a thing made
  /// for the first time, an island or a quest of the story.
  void Look();
  void Note(const std::string& what);
  engine::Routine NoteTrouble(std::string errand, std::string trouble);
  void Begin(const std::string& errand);  // notes that the errand begins, if the log takes pictures
  /// Takes pictures until the scene ends: of windows other than the backpack and the map, and every few
  /// seconds away from home.
  engine::Routine Film();
  bool HasPictures() const { return !_pictures.empty(); }
  /// Adds the time that an errand took. Hooking counts as waiting for `aim` and for the `wanted` things.
  void AddTime(const std::string& errand, const std::string& aim, const Names& wanted, double seconds);
  void Close();

  double Minutes() const;  // since the log was opened

 private:
  struct Lull {  // a time without news, or without an aim
    double Minutes, Start;
    std::string Went;        // what the time went into
    std::string Ahead = {};  // the next level and the running quests
  };

  engine::Routine Shoot(std::string what) const;
  void News(const std::string& what);
  void NoteNew(const std::string& kind, const Names& now, Names* known);
  void EndLull();
  void EndIdle(double busy = 0);  // `busy`: minutes with an aim that have just passed
  void PrintLulls(const char* heading, std::vector<Lull> lulls) const;
  /// Adds `what` and the current minute to the table's line with this heading.
  void Reach(const std::string& heading, const std::string& what);
  void PrintTable() const;

  double _start, _last = 0;  // start in seconds; minute of the last news
  bool _hasLooked = false;   // the first look brings no news
  std::string _pictures;
  int _level = 0;
  std::string _place = "home", _errand, _offer;
  Names _workshops, _made, _owned, _islands, _quests, _ended, _begunOfStory, _endedOfStory;
  std::vector<std::pair<std::string, std::string>> _reached;      // the table's headings and lines
  std::vector<Lull> _lulls, _idle;                                // times without news; without an aim
  double _busy = 0;                                               // the last minute with a quest or an aim
  std::map<std::string, double> _waits, _lacked, _times, _since;  // minutes; `_since`: since the last news
};

}  // namespace autoplayer
