// The player on the boards of the whole game.
#include "engine/storage/SettingsStore.hpp"
#include "game/construction/BuilderJson.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/leaderboards/GeneralSender.hpp"
#include "game/leaderboards/LeadersBoardStation.hpp"
#include "game/leaderboards/LeadersBoardWindow.hpp"
#include "game/leaderboards/RatingDoveSender.hpp"
#include "game/startup/Online.hpp"
#include "tests/stations/Homestead.hpp"

namespace player_on_board_test {

using namespace game;
using namespace game::leaderboards;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

struct PlayerOnBoard : Homestead {
  static server::LocalServer& Server() {
    return *engine::Scenes::RunServices().Get<startup::Online>().Server();
  }
  static engine::Http& Http() { return engine::Scenes::RunServices().Get<engine::Http>(); }

  /// Asks for everything that the window of the boards asks for.
  void Look() {
    Get<LeadersBoardManager>().Init(
        [this](TopTableIOResult) {
          Get<LeadersBoardManager>().GetGlobal([this](const TopTableRows& rows, const auto& my, auto) {
            all = rows;
            place = my;
          });
          const int number = Get<TournamentsManager>().CurrentTournament();
          Get<LeadersBoardManager>().GetTournament(
              number, [this](const TopTableRows&, const auto& my, auto) { gained = my; });
        },
        true);
    Play(0.1);
  }
  static void Pass(int seconds) {
    for (int second = 0; second < seconds; ++second) {
      engine::clock::Advance(1);
      Play(0.02);
    }
  }
  /// What the server was told since the last call.
  std::vector<std::string> Sent() {
    std::vector<std::string> sent;
    const auto requests = Server().GetRequests();
    for (; heard < requests.size(); ++heard)
      if (requests[heard].starts_with("POST /poldra/"))
        sent.push_back(requests[heard].substr(requests[heard].find('&') + 1));
    return sent;
  }
  static void Rename(const std::string& name) {
    Get<player::PlayerManager>().GetPlayerJson()->Name = name;
    Get<SendSignal>().Fire(TypeSenders::Name, name);
  }

  TopTableRows all;
  std::optional<TopTableValue> place, gained;
  size_t heard = 0;
};

TEST_F(PlayerOnBoard, IsFoundThereWithWhatTheDoveIsWorth) {
  Build("Bonfire");
  Get<LeadersBoardManager>().Init(nullptr, false);  // as a window that is closed at once
  const int worth = Get<RatingDoveManager>().GetRatingForBuildings();
  EXPECT_GT(worth, 0);
  Look();
  ASSERT_TRUE(place);
  EXPECT_EQ(place->Score, worth);
  EXPECT_EQ(all[place->Place - 1].Name, "Player");
  EXPECT_FALSE(gained) << "the tournament's table waits for him";
  EXPECT_THAT(Sent(), ElementsAre("score=" + std::to_string(worth)));

  Pass(31);
  ASSERT_TRUE(gained);
  EXPECT_NE(gained->Place, 0);
  EXPECT_THAT(Sent(), ElementsAre("tournament=1&hours=122", "score=" + std::to_string(worth)));

  // A minute without building sends nothing, one of building two scores at most.
  Pass(60);
  EXPECT_THAT(Sent(), IsEmpty());
  for (int second = 0; second < 60; ++second) {
    Build("ThatchFoundation", 3.f + static_cast<float>(second));
    Pass(1);
  }
  EXPECT_LE(Sent().size(), 2);
  Look();
  EXPECT_EQ(gained->Place, 1);
  EXPECT_GT(gained->Score, 0);

  const std::string secret = engine::files::ReadSecret(LeadersBoardManager::SAVE_KEY).value();
  const std::string password = engine::FromText<UserData>(secret)->Password;
  auto& settings = engine::Scenes::RunServices().Get<engine::SettingsStore>();
  for (const std::string& key : settings.Keys())
    EXPECT_THAT(settings.GetText(key), Not(HasSubstr(password))) << key;
}

TEST_F(PlayerOnBoard, KeepsANameThatIsChosenBeforeTheServerAnswers) {
  Get<LeadersBoardManager>().Init(nullptr, false);
  Rename("Ada");
  Pass(35);
  Look();
  ASSERT_TRUE(place);
  EXPECT_EQ(all[place->Place - 1].Name, "Ada");
  EXPECT_THAT(Sent(), testing::Contains("name=Ada"));
}

TEST_F(PlayerOnBoard, HearsOfAPrizeThatATournamentHasLeft) {
  struct Ear : engine::Alive {
    Ear() { Get<core::AlertsShow>().Listen(this, &Ear::OnAlert); }
    void OnAlert(std::string uid) { told += uid == "TournamentPrize"; }
    int told = 0;
  };
  Get<LeadersBoardStationDefineViewManager>().SetOrdinaryView();
  Look();
  Pass(31);
  for (int floor = 0; floor < 60; ++floor) Build("ThatchFoundation", 3.f + static_cast<float>(floor));
  Pass(61);
  SaveAndBegin();
  engine::clock::Advance(7 * 24 * 3600);
  Ear ear;
  Pass(20);
  EXPECT_EQ(ear.told, 1);
  Pass(700);
  EXPECT_EQ(ear.told, 1);
}

TEST_F(PlayerOnBoard, EarnsPrizesUntilTheServerHasClosedTheTournamentToo) {
  const auto open = [] {
    engine::clock::Advance(31);
    Get<core::OnBackFull>().Fire();
    Get<ui::WindowsController>().Window<LeadersBoardOrdinaryWindowManager>().Fire();
    Play(0.5);
  };
  Look();
  Pass(31);
  engine::clock::Advance(121.8 * 3600);  // the game has ended it, and the server will after 122 hours
  open();
  EXPECT_FALSE(Get<TournamentsManager>().IsTournamentNow());
  for (int floor = 0; floor < 30; ++floor) Build("ThatchFoundation", 3.f + static_cast<float>(floor));
  Pass(61);
  open();
  const engine::Object& window = Get<LeadersBoardOrdinaryView>().Owner();
  window.At("Panel/Tournament/Side/Prizes/Take")->Find<ui::UISimpleButton>()->Click();
  EXPECT_EQ(Owned()["Rope"], 20);

  const auto kept = [] {
    return Get<core::IDataService>().GetString(LeadersBoardOrdinaryWindowManager::SAVE_KEY);
  };
  const std::string before = kept();
  const std::string top = "/poldra/tournament/top", place = "/poldra/tournament/position";
  for (const auto& [path, fault] : {std::pair(top, server::Fault{.Status = 500}),
                                    std::pair(place, server::Fault{.BrokenAnswer = R"({"position":0})"})}) {
    Server().SetFault(fault, path);
    open();
    EXPECT_FALSE(window.At("Panel/Tournament/Table/Error")->IsActive()) << path;
    EXPECT_EQ(kept(), before) << "what the server doesn't know any more is still known here";
    Server().SetFault({}, path);
  }

  const auto asked = [] {
    return std::ranges::count_if(Server().GetRequests(), [](const std::string& request) {
      return request.starts_with("GET /poldra/tournament/top");
    });
  };
  engine::clock::Advance(3600);
  open();
  const auto last = asked();
  open();
  EXPECT_EQ(asked(), last) << "the table is final by now";
}

TEST_F(PlayerOnBoard, IsToldToTheServerSoonerOrLater) {
  Look();
  Pass(3);
  Sent();
  Http().SetReachability(engine::Reachability::None);
  Rename("Ada");
  Rename("Bea");
  Rename("Ada");
  Pass(3);
  SaveAndBegin();
  Pass(3);
  EXPECT_THAT(Sent(), IsEmpty());
  Http().SetReachability(engine::Reachability::Local);
  Pass(31);
  EXPECT_THAT(Sent(), testing::AnyOf(ElementsAre("name=Ada"), ElementsAre("name=Bea", "name=Ada")));
  SaveAndBegin();
  Pass(3);
  EXPECT_THAT(Sent(), IsEmpty());

  Server().SetFault({.Status = 500}, "/poldra/player/save");
  Rename("Cleo");
  Pass(3);
  Server().SetFault({}, "/poldra/player/save");
  Rename("Dora");
  Pass(60);
  EXPECT_EQ(Sent().back(), "name=Dora");
}

TEST_F(PlayerOnBoard, EntersTheTournamentOfASaveFromElsewhere) {
  Look();
  Pass(3);
  const engine::clock::Ticks end = engine::clock::Utc() + 50 * 3600 * engine::clock::kTicksPerSecond;
  Get<core::IDataService>().SetObject(TournamentsManager::SAVE_KEY,
                                      InfoTournaments{.Current = 2, .EndTimeCurrent = end});
  Begin();
  Look();
  EXPECT_EQ(gained->Place, 0);
  Sent();
  Pass(3);
  EXPECT_THAT(Sent(), ElementsAre("tournament=2&hours=50"));
  Look();
  EXPECT_NE(gained->Place, 0);
}

TEST_F(PlayerOnBoard, IsSomebodyNewWhenNobodyKnowsWhoHeWas) {
  Look();
  const auto id = place->Id;
  for (const char* secret : {"{\"Id\":", "{}", R"({"Id":-4,"Password":"a"})",
                             R"({"Id":4,"Password":"a","Server":"https://elsewhere.example/"})"}) {
    engine::files::WriteSecret(LeadersBoardManager::SAVE_KEY, secret);
    Look();
    ASSERT_TRUE(place) << secret;
    EXPECT_GT(place->Id, id) << secret;
  }
  // An earlier version kept the account in the saved game.
  const std::string kept = engine::files::ReadSecret(LeadersBoardManager::SAVE_KEY).value();
  const auto last = place->Id;
  engine::files::DeleteSecret(LeadersBoardManager::SAVE_KEY);
  Get<core::IDataService>().SetString(LeadersBoardManager::SAVE_KEY, kept);
  Look();
  EXPECT_EQ(place->Id, last);
  EXPECT_FALSE(Get<core::IDataService>().Has(LeadersBoardManager::SAVE_KEY));
}

TEST_F(PlayerOnBoard, IsNotJudgedByTheSandbox) {
  Look();
  Pass(1);
  Sent();
  core::SaveSwitches::SandboxEnabled = true;
  Begin();
  Build("Bonfire");
  Pass(61);
  EXPECT_THAT(Sent(), Not(testing::Contains(HasSubstr("score="))));
}

/// Each stranger on the board is worth what his dove is, and has a name from the list of nicknames.
TEST_F(Authoring, StrangersAreWorthWhatTheyLiveOn) {
  const auto& items = engine::Asset<items::Items>("Items");
  const std::string names = engine::files::Read(engine::files::Authored("settings/Nicks.json")).value();
  engine::JsonReader strangers(engine::files::Read(engine::files::Authored("online/strangers.json")).value());
  const auto field = [&](const char* name, auto value) {
    strangers(name, value);
    return value;
  };
  ASSERT_GT(strangers.Size(), 5);
  for (size_t index = 0; index < strangers.Size(); ++index) {
    strangers.Enter(index);
    const std::string dove = field("Dove", std::string()), name = field("Name", std::string());
    const std::string folder = dove == "0.1" ? "doves/" : "bundles/rafts/";
    const auto layout = engine::FromText<construction::BuilderJson>(
        engine::files::Read(engine::files::Authored(folder + dove + ".json")).value());
    int worth = -9 * items.GetRecipeWithResultItem("ThatchFoundation")->Rating;
    for (const construction::Section& section : layout->Sections)
      if (const items::Recipe* const recipe = items.GetRecipeWithResultItem(section.Element))
        worth += recipe->Rating;
    EXPECT_EQ(field("Worth", 0), worth) << name << " lives on the dove " << dove;
    EXPECT_THAT(names, HasSubstr('"' + name + '"'));
    strangers.Leave();
  }
}

}  // namespace player_on_board_test
