#include <gmock/gmock.h>

#include "game/startup/Online.hpp"
#include "game/store/CrossPromoWindow.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/startup/GameFixture.hpp"

namespace cross_promo_test {

using namespace game;
using store::CrossPromoManager;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using ui::Language;

std::string Game(const std::string& name, const std::string& picture, const std::string& link = "") {
  return R"({"Impressions": 2, "Package": ")" + name + R"(", "Link": ")" + link +
         R"(", "AppItems": [{"Language": "en", "Picture": ")" + picture + R"(", "Title": ")" + name +
         R"("}, {"Language": "Russian", "Picture": ")" + picture + R"(_ru", "Title": "Игра"}]})";
}

std::string List(const std::string& games, int frequency = 3) {
  return R"({"Ver": "2", "Frequency": )" + std::to_string(frequency) + R"(, "Apps": [)" + games + "]}";
}

struct OtherGames : GameFixture {
  OtherGames() { Write("settings/Links.json", R"({"Store": "https://store.example"})"); }
  void WritePicture(const std::string& name, int width) {
    Write("online/crosspromo/" + name + ".png",
          engine::Bitmap{width, 1, std::vector<std::uint8_t>(4 * width, 255)}.Png());
  }
  void WriteList(const std::string& list) { Write("online/crosspromo/manifest2.json", list); }
  /// Starts the game anew.
  static engine::Owned<CrossPromoManager> Start() {
    auto promo = MadeIn<CrossPromoManager>(engine::Scenes::RunServices());
    Play(0.1);
    return promo;
  }
  static size_t CountRequests() { return Get<startup::Online>().Server()->GetRequests().size(); }
};

TEST_F(OtherGames, AreShownInThePlayersLanguage) {
  std::string games = Game("Reef", "reef");
  for (int more = 0; more < 11; ++more) games += "," + Game("More", "reef");
  WriteList(List(games));
  WritePicture("reef", 3);
  WritePicture("reef_ru", 5);
  Enter("Map");
  Play(0.1);
  auto& promo = Get<CrossPromoManager>();
  ASSERT_TRUE(promo.IsLoaded());
  EXPECT_EQ(promo.GetCount(), 10);
  EXPECT_EQ(promo.GetAllCount(), 20);

  const auto seen = [&](Language language) {
    Get<ui::ILocalizationLanguage>().SetCurrentLanguage(language);
    return std::pair(promo.GetTitle(0), promo.GetPicture(0)->size.x);
  };
  EXPECT_EQ(seen(Language::Russian), std::pair(std::string("Игра"), 5.f));
  EXPECT_EQ(seen(Language::English), std::pair(std::string("Reef"), 3.f));

  const size_t asked = CountRequests();
  EXPECT_TRUE(Start()->IsLoaded());
  EXPECT_EQ(CountRequests(), asked + 1) << "the pictures lie on the disk";
}

TEST_F(OtherGames, WaitForTheirPictures) {
  WriteList(List(Game("Reef", "reef")));
  WritePicture("reef", 3);
  WritePicture("reef_ru", 3);
  Enter("Map");
  auto& server = *Get<startup::Online>().Server();
  server.SetFault({.Status = 500}, "/crosspromo/reef_ru.png");
  Play(0.1);
  EXPECT_FALSE(Get<CrossPromoManager>().IsLoaded());
  EXPECT_FALSE(Start()->IsLoaded());
  server.SetFault({}, "/crosspromo/reef_ru.png");
  EXPECT_TRUE(Start()->IsLoaded());
}

TEST_F(OtherGames, AreLeftOutWithoutAPage) {
  Write("settings/Links.json", "{}");
  WriteList(List(Game("Reef", "reef") + "," + Game("Tide", "reef", "https://tide.example")));
  WritePicture("reef", 3);
  WritePicture("reef_ru", 3);
  Enter("Map");
  Play(0.1);
  ASSERT_TRUE(Get<CrossPromoManager>().IsLoaded());
  EXPECT_EQ(Get<CrossPromoManager>().GetCount(), 1);
  EXPECT_EQ(Get<CrossPromoManager>().GetPackage(0), "Tide");
}

TEST_F(OtherGames, OpenTheirWindowWhenItIsDue) {
  WriteList(List(Game("Reef", "reef"), 3));
  WritePicture("reef", 3);
  WritePicture("reef_ru", 3);
  engine::Container& scene = Enter("Game");
  scene.Get<CrossPromoManager>();
  Play(0.1);
  std::vector<int> shows;
  for (int time = 0; time < 8; ++time) {
    MadeIn<store::CrossPromoWindowStarter>(scene)->Start();
    shows.push_back(Get<CrossPromoManager>().GetShows("Reef"));
  }
  EXPECT_THAT(shows, ElementsAre(1, 1, 1, 2, 2, 2, 2, 2)) << "twice at most";
}

TEST_F(OtherGames, AreRefusedWhenTheirListIsWrong) {
  std::string thousands = Game("Reef", "reef");
  for (int more = 0; more < 2000; ++more) thousands += "," + Game("More", "reef");
  const std::string wrong[] = {
      "<html>",
      "[]",
      List("3"),
      List(thousands),
      List(R"({"Package": "Reef"})"),
      List(Game("Reef", "../settings")),
      List(Game("Reef", "/etc/passwd")),
      List(Game("Reef", "")),
      List(Game("Reef", "reef", "file:///etc/passwd")),
      List(Game("Reef", "reef", "reef.example")),
  };
  for (const std::string& list : wrong) {
    log.clear();
    store::JsonParser parser;
    EXPECT_FALSE(parser.TryParseJson(list)) << list.substr(0, 200);
    EXPECT_THAT(log, Contains(HasSubstr("refused"))) << list.substr(0, 200);
  }
  EXPECT_FALSE(store::JsonParser().TryParseJson(List(Game("Reef", "reef"), 0)));
  EXPECT_TRUE(store::JsonParser().TryParseJson(List(Game("Reef", "reef", "https://reef.example"))));
}

TEST(OtherGamesLanguages, GoByTheirFirstLetters) {
  const std::pair<const char*, Language> cases[] = {{"en", Language::English},
                                                    {"German", Language::German},
                                                    {"Deutsch", Language::English},
                                                    {"chinese", Language::ChineseSimplified},
                                                    {"", Language::English}};
  for (const auto& [name, language] : cases)
    EXPECT_EQ(CrossPromoManager::GetLanguageFromLanguageName(name), language) << name;
}

}  // namespace cross_promo_test
