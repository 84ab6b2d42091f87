// What somebody at sea would write down: when a level, a workshop, an island or a quest was reached, how long
// nothing new happened or nothing was to be done, and in the end a table of it, what was waited for and what
// there is too much of.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Routine.hpp"

namespace evening {

class Logbook {
 public:
  using Names = std::set<std::string>;

  /// Tells everything, and takes pictures of all trouble into that folder of `build/shots`, if it has a name.
  explicit Logbook(std::string pictures = "");

  /// Notes what is new since the last look. What counts is a level, a workshop, an improvement, a thing made
  /// for the first time, an island or a step of the story.
  void Look();
  void Note(const std::string& what);
  engine::Routine NoteTrouble(std::string errand, std::string trouble);
  void Begin(const std::string& errand);  // that he begins, if he is talkative
  /// Pictures of every window and of what he sees ashore, as long as the scene lasts.
  engine::Routine Film();
  bool HasPictures() const { return !_pictures.empty(); }
  /// So many seconds went into this errand. Hooking is waiting, for what it is meant to give.
  void AddTime(const std::string& errand, const std::string& aim, const Names& wanted, double seconds);
  void Close();

  double Minutes() const;  // since it was opened

 private:
  struct Lull {  // nothing that counts for so long
    double Minutes, Start;
    std::string Went;        // what the time went into
    std::string Ahead = {};  // what there was to look forward to
  };

  engine::Routine Shoot(std::string what) const;
  void News(const std::string& what);
  void NoteNew(const std::string& kind, const Names& now, Names* known);
  void EndLull();
  void EndIdle(double busy = 0);  // after so many minutes with something to do
  void PrintLulls(const char* heading, std::vector<Lull> lulls) const;
  /// The minute of each, under one heading.
  void Reach(const std::string& heading, const std::string& what);
  void PrintTable() const;

  double _start, _last = 0;  // the minute of the last news
  bool _hasLooked = false;   // what was there before is no news
  std::string _pictures;
  int _level = 0;
  std::string _place = "home", _errand, _offer;
  Names _workshops, _made, _owned, _islands, _quests, _ended, _begunOfStory, _endedOfStory;
  std::vector<std::pair<std::string, std::string>> _reached;      // each heading with its line
  std::vector<Lull> _lulls, _idle;                                // nothing new; and nothing to do either
  double _busy = 0;                                               // the last minute with a quest or an aim
  std::map<std::string, double> _waits, _lacked, _times, _since;  // since the last news
};

}  // namespace evening
