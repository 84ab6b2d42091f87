// Stoves from older saves, in which they had four places side by side.
#include "game/stations/OlderStations.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using stations::CellState;

/// `Convert` builds a stove from such a save, by the state and the product of each place.
struct OlderStove : Homestead {
  void Convert(const std::array<int, 4>& states, const std::array<const char*, 4>& products) {
    const std::string uid = ".old" + std::to_string(++count);
    auto& factory = Get<items::ContainersFactory>();
    const auto output = factory.Container("Output" + uid, 4);
    for (int place = 0; place < 4; ++place) {
      for (const auto& [key, value] : {std::pair("Cell", states[place]), {"Timestamp", 5}, {"Duration", 5}}) {
        const std::string name = key + std::to_string(place);
        factory.Entry(name + uid, {name, value});
      }
      if (*products[place]) Put(*output, place, products[place], 1);
    }
    factory.Entry("Recipie" + uid, {"Recipie", 1});
    factory.Entry("Level" + uid, {"Level", 2});
    Get<construction::INewBuild>().Build(
        {.Uid = "Stove", .Position = {1.5f, 0, 1.5f}, .Unique = uid.substr(1)});
    stove = Stations().FindInstance(uid);
  }
  std::string Places() const {
    std::string told;
    const auto production = stations::ProductionOf(*stove);
    for (int place = 0; place < 4; ++place)
      told += (place ? " " : "") + std::string(engine::NameOf(production->State(place))) +
              production->Product(place).Thing.Uid;
    return told;
  }

  int count = 0;
  stations::StationInstance* stove = nullptr;
};

TEST_F(OlderStove, GivesWhatWasOnItsFires) {
  auto expected = Owned();
  Convert({3, 2, 2, 0}, {"Bread", "Stew", "FishSoup", ""});
  EXPECT_EQ(Places(), "ReadyBread ReadyStew ReadyFishSoup Locked");
  EXPECT_EQ(stove->GetLevel(), 2);
  SaveAndBegin();
  EXPECT_EQ(Owned(), expected);

  Convert({3, 1, 1, 0}, {"Bread", "", "", ""});
  EXPECT_EQ(Places(), "Empty ReadyBread Empty Locked") << "the next dish can begin";
  Convert({1, 3, 0, 0}, {"", "Gear", "", ""});
  EXPECT_EQ(Places(), "Empty Empty Locked Locked");
  ++expected["Gear"];  // a gear, which no stove makes
  EXPECT_EQ(Owned(), expected);
}

}  // namespace
