// What somebody who plays ought to have of each thing, and what is too much of it.
#pragma once

#include <map>
#include <set>
#include <string>

namespace evening {

/// For what he can make now or soon, for his workshops, and to eat.
std::map<std::string, int> Needs();
int Owned(const std::string& thing);  // with him and in his chests
/// He knows by now where to get it, or how to make it.
bool IsWithinReach(const std::string& thing);

class Stock {
 public:
  Stock();

  /// How many more than he needs, below 0 when he could use some.
  int Surplus(const std::string& thing) const;
  /// He would keep it.
  bool IsWelcome(const std::string& thing) const { return Surplus(thing) < 0; }
  /// Of what he carries: a whole cell more than he needs, or none.
  std::string Superfluous() const;
  /// What is lost with the least harm, when all has its use.
  std::string Cheapest(const std::set<std::string>& kept) const;

 private:
  std::map<std::string, int> _needs, _owned;
};

}  // namespace evening
