// How many of each thing the automatic player needs, and how many are too many.
#pragma once

#include <map>
#include <set>
#include <string>

namespace autoplayer {

/// The ingredients of things that the player should make, of the stations' next levels, and of the stations'
/// products.
std::map<std::string, int> Needs();
int Owned(const std::string& thing);  // in the backpack and the chests
/// Whether the player has the thing or can get it by now: from the sea, from an island, or by making it.
bool IsWithinReach(const std::string& thing);

class Stock {
 public:
  Stock();

  /// How many more the player has than needed; below 0 when some are missing.
  int Surplus(const std::string& thing) const;
  /// Whether the player needs more of the thing.
  bool IsWelcome(const std::string& thing) const { return Surplus(thing) < 0; }
  /// The thing in the backpack with the largest surplus, if a whole cell of it can go; "" for none.
  std::string Superfluous() const;
  /// The thing in the backpack whose loss does the least harm, but for `kept`; "" for none.
  std::string Cheapest(const std::set<std::string>& kept) const;

 private:
  std::map<std::string, int> _needs, _owned;
};

}  // namespace autoplayer
