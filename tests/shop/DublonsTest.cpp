#include "game/items/TryRemoveItems.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace dublons_test {

using namespace game;
using testing::ElementsAre;

class Dublons : public ItemsFixture {
 protected:
  Dublons() {
    Game().Load();
    Player().Dublon = 10;
    signals.Refresh.Listen(this, &Dublons::OnRefresh);
  }
  auto Note(const char* note) {
    return [this, note] { notes.push_back(note); };
  }
  void Subtract(int value) {
    signals.DublonSubtract.Fire({value, Note("enough"), Note("not enough"), "test"});
  }

  core::DublonSignals& signals = Get<core::DublonSignals>();
  std::vector<std::string> notes;

 private:
  void OnRefresh(int before, int after) {
    notes.push_back(std::to_string(before) + " to " + std::to_string(after));
  }
};

TEST_F(Dublons, AreSpentAsFarAsTheyGo) {
  Subtract(11);
  Subtract(-1);
  EXPECT_THAT(notes, ElementsAre("not enough"));
  Subtract(0);
  Subtract(10);
  Get<core::AddItemGroup>().Fire({.Items = {{"Dublon", 5}}});
  EXPECT_THAT(notes, ElementsAre("not enough", "enough", "enough", "10 to 0", "0 to 5"));
  EXPECT_EQ(Stored().GetObject<save::PlayerJson>(save::PlayerJson::KEY)->Dublon, 5);
}

TEST_F(Dublons, AreToldAsTheyAreWhenABoxHoldsSome) {
  signals.DublonSubtract.Fire({3, [&] { signals.DublonAdd.Fire(4, "test"); }, nullptr, "test"});
  EXPECT_THAT(notes, ElementsAre("7 to 11", "10 to 11"));
}

TEST_F(Dublons, ArePaidLateOrNever) {
  std::function<void()> pay;
  signals.DublonDelayedSubtract.Fire(
      8, [&](std::function<void()> way) { pay = std::move(way); }, Note("yes"), "test");
  EXPECT_EQ(Player().Dublon, 10);
  signals.DublonAdd.Fire(3, "test");
  pay();
  EXPECT_THAT(notes, ElementsAre("10 to 13", "yes", "13 to 5"));
  scene.reset();
  pay();  // does nothing without its scene
}

TEST_F(Dublons, IngredientsAreTakenOnlyWhenAllAreThere) {
  const std::vector<core::Ingredient> wanted = {{{"Log"}, nullptr, 2, 0}, {{"Rope"}, nullptr, 1, 0}};
  const auto ask = [&] {
    Get<items::TryRemoveItems>().Fire({.Ingredients = wanted, .OnEnough = Note("enough")});
  };
  Get<core::AddItemGroup>().Fire({.Items = {{"Log", 2}}});
  ask();
  EXPECT_THAT(notes, ElementsAre());
  Get<core::AddItemGroup>().Fire({.Items = {{"Rope", 1}}});
  ask();
  EXPECT_THAT(notes, ElementsAre("enough"));
}

}  // namespace dublons_test
