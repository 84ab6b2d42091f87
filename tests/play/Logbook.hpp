// What somebody at sea would write down: when a level, a workshop, an island or a quest was reached, how long
// nothing new happened, and in the end what was waited for and what there is too much of.
#pragma once

#include <map>
#include <set>
#include <string>

namespace evening {

class Logbook {
 public:
  explicit Logbook(bool isTalkative = false);

  /// Notes what is new since the last look.
  void Look();
  void Note(const std::string& what);
  /// So many seconds went into this errand. Hooking is waiting, for what it is meant to give.
  void AddTime(const std::string& errand, const std::string& aim, double seconds);
  void Close();

  double Minutes() const;  // since it was opened

 private:
  using Names = std::set<std::string>;

  void News(const std::string& what);
  void NoteNew(const std::string& kind, const Names& now, Names* known);
  void NoteLongest();

  double _start, _last = 0;  // the minute of the last news
  bool _isTalkative;
  int _level = 0;
  std::string _place = "home", _errand;
  Names _workshops, _built, _owned, _quests, _ended;
  std::map<std::string, double> _waits, _times, _since;  // since the last news
};

}  // namespace evening
