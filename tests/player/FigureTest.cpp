#include <gmock/gmock.h>

#include <set>

#include "engine/graphics/Model.hpp"
#include "engine/scene/World.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/save/SaveGameManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace figure_test {

using namespace game;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::UnorderedElementsAre;

struct Figure : testing::Test, PlayedGame {
  Figure() {
    Enter("Game");
    Play(0.2);
    Get<core::CharacteristicChanged>().Listen(this, &Figure::OnChanged);
  }
  void OnChanged(std::string text) {
    if (text.find("Palm") != text.npos || text.find("Leather") != text.npos) told.push_back(text);
  }
  void Wear(int place, const char* uid) {
    items::Cell& cell = *Equipment().Cells().at(place);
    if (*uid)
      cell.Set(&Get<items::Items>().Get(uid), 1, 10);
    else
      cell.Reset();
  }
  items::IStorage& Equipment() { return *Get<items::ContainersFactory>().Equipment(); }
  /// The names of all clothes and parts of the body that can be seen.
  std::set<std::string> Shown() {
    std::set<std::string> names;
    for (engine::Model* part : Get<player::Player3dView>().Owner().FindAllBelow<engine::Model>())
      names.insert(part->Owner().Name());
    return names;
  }
  /// The colour of the sleeves in the player's own view.
  static std::optional<engine::Color> Sleeve() {
    return engine::World::FindByName("Sleeve")->Find<engine::Model>()->Override();
  }
  int Armor() { return Get<player::ICharacteristicManager>().GetCharacteristic("Armor")->Value(); }

  std::vector<std::string> told;
};

TEST_F(Figure, WearsWhatThePlayerWears) {
  EXPECT_THAT(Shown(), UnorderedElementsAre("Arms", "Foots", "Hands", "Head", "Legs", "StrawHat", "TornShirt",
                                            "TornTrousers"));
  const int bare = Armor();
  const auto ownSleeve = Sleeve();
  EXPECT_TRUE(ownSleeve);
  Wear(1, "LeatherJacket");
  Play(0.1);
  EXPECT_NE(Sleeve(), ownSleeve);
  EXPECT_THAT(Shown(), UnorderedElementsAre("Foots", "Hands", "Head", "LeatherJacket", "Legs", "StrawHat",
                                            "TornTrousers"));
  EXPECT_GT(Armor(), bare);
  Wear(1, "PalmCape");
  Play(0.1);
  Wear(1, "");
  Play(0.1);
  EXPECT_THAT(Shown(), IsSupersetOf({"Arms", "TornShirt", "TornTrousers"}));
  EXPECT_THAT(told, ElementsAre("LeatherJacket.on", "LeatherJacket.off", "PalmCape.on", "PalmCape.off"));
  EXPECT_EQ(Armor(), bare);
  EXPECT_EQ(Sleeve(), ownSleeve);
}

TEST_F(Figure, ProtectsTheSameAfterEachStart) {
  Wear(1, "LeatherJacket");
  Play(0.1);
  const int armor = Armor();
  for (int start = 0; start < 2; ++start) {
    Get<save::SaveGameManager>().Save(false, "test");
    Enter("Game");
    Play(0.2);
    EXPECT_EQ(Armor(), armor);
  }
}

}  // namespace figure_test
