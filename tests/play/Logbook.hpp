// What somebody at sea would write down: when a level, a workshop, an island or a quest was reached, and in
// the end what was waited for and what there is too much of.
#pragma once

#include <map>
#include <set>
#include <string>

namespace evening {

class Logbook {
 public:
  Logbook();

  /// Notes what is new since the last look.
  void Look();
  void Note(const std::string& what);
  void Doing(const std::string& errand);
  /// So many seconds went by for want of this.
  void AddWait(const std::string& thing, double seconds) { _waits[thing] += seconds; }
  void Close() const;

  double Minutes() const;  // since it was opened

 private:
  void NoteNew(const std::string& kind, const std::set<std::string>& now, std::set<std::string>& known);

  double _start;
  int _level = 0;
  std::string _errand;
  std::string _place = "home";
  std::set<std::string> _built, _quests, _ended;
  std::map<std::string, double> _waits;
};

}  // namespace evening
