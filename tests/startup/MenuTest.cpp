// The main menu, its windows and links, and the player's options.
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sched.h>
#include <unistd.h>

#include "engine/app/Device.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/input/Input.hpp"
#include "engine/services/Dialog.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/InfoText.hpp"
#include "game/startup/MainScreen.hpp"
#include "game/startup/MapStarter.hpp"
#include "game/startup/OlderMainScreen.hpp"
#include "game/startup/Online.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/windows/NewGameManager.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace engine;
using namespace game;
using startup::Geo;
using testing::ElementsAre;

struct Menu : GameFixture {
  static bool IsShown(const std::string& window) {
    const Object* const view = World::FindByName(window + "(Clone)");
    if (!view || !view->IsActive()) return false;
    const Object* const popup = view->Child("Main");
    return !popup || popup->Find<Group>()->Alpha == 1;
  }
  static void Strike(Key key) {
    Input::PressKey(key, true);
    Play(0.1);
    Input::PressKey(key, false);
    Play(0.5);
  }
  /// Gives all pages on the web this address.
  void GivePages(const std::string& address) {
    std::string networks;
    for (const char* const id : {"Discord", "Facebook", "Vk", "Instagram"})
      networks += (networks.empty() ? R"({"Id": ")" : R"(, {"Id": ")") + std::string(id) + R"(", "Url": ")" +
                  address + R"("})";
    Write("settings/SocialButtonSettings.json", R"({"SocialButtons": [)" + networks + "]}");
    Write("online/Social.json", R"({"List": [)" + networks + "]}");
    Write("settings/Links.json", R"({"Store": ")" + address + R"(", "Terms": ")" + address +
                                     R"(", "Privacy": ")" + address + R"("})");
  }
  static void Press(const std::string& path) {
    const size_t slash = path.find('/');
    Object* const window = World::FindByName(path.substr(0, slash) + "(Clone)");
    window->At(path.substr(slash + 1))->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
};

TEST_F(Menu, TheGameAnswersWhateverHasNoAddress) {
  Write("settings/OnlineSettings.json", R"({"GeoUrl": "http://127.0.0.1:9/geo"})");
  Enter("Map");
  startup::Online& online = Get<startup::Online>();
  EXPECT_EQ(online.Settings().GeoUrl, "http://127.0.0.1:9/geo");
  const server::Addresses& own = online.Server()->GetAddresses();
  EXPECT_EQ(online.Leaderboards(), own.Leaderboards);
  EXPECT_EQ(online.Settings().CloudSave.Prod.SaveUrl, own.SaveUrl);
}

TEST_F(Menu, TheGameIsPlayedWithoutItsServerWhereItCantReachIt) {
  const int usual = open("/proc/thread-self/ns/net", O_RDONLY | O_CLOEXEC);
  if (unshare(CLONE_NEWNET) != 0) GTEST_SKIP() << "only an administrator can take the network away";
  Enter("Map");
  EXPECT_EQ(Get<Http>().GetReachability(), Reachability::None);
  EXPECT_EQ(setns(usual, CLONE_NEWNET), 0);
  close(usual);
}

TEST_F(Menu, EscapeRefusesAQuestionBeforeItClosesAWindow) {
  Enter("Map");
  Play(0.1);
  Strike("Escape");
  ASSERT_TRUE(IsShown("ExitFromGame"));
  std::optional<Conduct> answer;
  Dialog::Show({.Dialog = "Login"}, [&](Conduct given) { answer = given; });
  Strike("Escape");
  EXPECT_EQ(answer, Conduct::Refuse);
  EXPECT_TRUE(IsShown("ExitFromGame"));
}

TEST_F(Menu, OpensAlsoForWhoWaitsForAnAdvertisement) {
  engine::Container& scene = Enter("Map");
  Play(0.5);
  World::FindByName("MainScreen2(Clone)")->SetActive(false);
  MadeIn<startup::MapStarter>(scene)->ShowInterstitial();
  EXPECT_TRUE(IsShown("MainScreen2"));
}

TEST_F(Menu, ShowsEachInvitationOnce) {
  GivePages("https://poldra.example");
  Write("online/geo.json", R"({"tier": 2, "gdpr": true, "fs": "eu-1"})");
  Enter("Map");
  Play(0.5);
  EXPECT_TRUE(IsShown("PrivacyUpdateWindow"));
  EXPECT_EQ(*Geo::Tier, core::TierType::Tier2);
  EXPECT_EQ(*Geo::Prefix, "eu-1");

  for (int launch = 0; launch < 3; ++launch) Get<core::StatisticsInc>().Fire("player.gameLaunch");
  Enter("Map");
  Play(0.5);
  EXPECT_TRUE(IsShown("DiscordWindow"));
  EXPECT_FALSE(IsShown("PrivacyUpdateWindow"));
  Press("DiscordWindow/Main/Panel/Buttons/Join");
  EXPECT_FALSE(IsShown("DiscordWindow"));
  EXPECT_TRUE(IsShown("PrivacyUpdateWindow"));
  Press("PrivacyUpdateWindow/Main/Panel/Buttons/Accept");
  EXPECT_TRUE(IsShown("MainScreen2"));

  Enter("Map");
  Play(0.5);
  EXPECT_FALSE(IsShown("DiscordWindow") || IsShown("PrivacyUpdateWindow"));
}

TEST_F(Menu, TellsOnceWhereADamagedSaveIsKept) {
  Enter("Map");
  Get<core::IDataService>().SetString(save::SaveDataManager::DAMAGED_KEY, "/home/ann/settings.db.old");
  Enter("Map");
  Play(0.5);
  EXPECT_THAT(World::FindByName("AlertPopup(Clone)")->At("Main/Panel/Text")->Find<Label>()->GetText(),
              testing::HasSubstr("settings.db.old\nin /home/ann"));
  Press("AlertPopup/Main/Panel/Buttons/Ok");
  Enter("Map");
  Play(0.5);
  EXPECT_FALSE(IsShown("AlertPopup"));
}

TEST_F(Menu, TakesNothingUnsoundFromTheGeolocation) {
  Write("online/geo.json", R"({"tier": 9, "gdpr": false, "fs": "evil.example/"})");
  Enter("Map");
  Play(0.5);
  EXPECT_FALSE(IsShown("PrivacyUpdateWindow"));
  EXPECT_EQ(*Geo::Tier, core::TierType::Tier1);
  EXPECT_EQ(*Geo::Prefix, "fs");
}

/// Links to pages on the web are shown only if the pages have an address.
struct Pages : Menu, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Addresses, Pages, testing::Values("", "https://poldra.example"));

TEST_P(Pages, AreOfferedWhereTheyExist) {
  const bool areThere = *GetParam();
  GivePages(GetParam());
  Write("online/geo.json", R"({"gdpr": true})");
  Enter("Map");
  EXPECT_EQ(World::FindByName("SidePanel(Clone)")->Children().size(), areThere ? 3u : 0u);
  for (int launch = 0; launch < 3; ++launch) Get<core::StatisticsInc>().Fire("player.gameLaunch");
  Enter("Map");
  Play(0.5);
  EXPECT_EQ(IsShown("DiscordWindow"), areThere);
  if (areThere) Press("DiscordWindow/Main/Panel/Close");
  ASSERT_TRUE(IsShown("PrivacyUpdateWindow"));
  const Object& privacy = *World::FindByName("PrivacyUpdateWindow(Clone)")->At("Main/Panel");
  EXPECT_EQ(privacy.At("Buttons/More")->IsActive(), areThere);
  EXPECT_EQ(privacy.At("Text")->Find<startup::InfoText>()->Bounds().size(), areThere ? 2u : 0u);

  Enter("Game");
  Get<ui::WindowsController>().Window<startup::PauseManager>().Fire();
  const Object& pages = *World::FindByName("Pause(Clone)")->At("Panel/Content/More/Networks");
  EXPECT_EQ(pages.IsActive(), areThere);
  EXPECT_EQ(pages.At("Rate")->IsActive(), areThere);
  EXPECT_FALSE(pages.At("Vk")->IsActive());
}

TEST_F(Menu, LinksFollowTheFileServer) {
  GivePages("https://poldra.example/vk");
  Write("online/Social.json", R"({"List": [{"Id": "Discord", "Url": "https://new.example"}]})");
  Enter("Map");
  auto& social = Get<startup::SocialManager>();
  EXPECT_EQ(social.GetUrl("Vk"), "https://poldra.example/vk") << "the game's own, until the list is there";
  Play(0.5);
  EXPECT_EQ(social.GetUrl("Discord"), "https://new.example");
  EXPECT_EQ(social.GetUrl("Vk"), "");
  EXPECT_TRUE(device::OpenUrl(social.GetUrl("Discord")));
  for (const char* address : {"", "file:///etc/passwd", "$(reboot)"})
    EXPECT_FALSE(device::OpenUrl(address)) << address;
}

TEST_F(Menu, OffersTheNetworksOfTheLanguage) {
  GivePages("https://poldra.example");
  const auto icons = [] {
    Enter("Map");
    std::vector<std::string> names;
    for (const auto* button : World::FindByName("SidePanel(Clone)")->FindAllBelow<startup::SocialButton>())
      names.push_back(button->GetSettings().Id);
    return names;
  };
  EXPECT_THAT(icons(), ElementsAre("Discord", "Facebook", "Instagram"));
  Get<startup::GameSettings>().NextLanguage();
  Get<startup::GameSettings>().Save();
  EXPECT_THAT(icons(), ElementsAre("Discord", "Vk", "Instagram"));
}

TEST_F(Menu, FollowsTheLanguageWhileItIsOpen) {
  Enter("Map");
  Play(0.1);
  const Label& play = *World::FindByName("MainScreen2(Clone)")->At("Cards/Play/Button/Label")->Find<Label>();
  EXPECT_EQ(play.GetText(), "NEW LIFE");
  Get<startup::GameSettings>().NextLanguage();
  EXPECT_EQ(play.GetText(), "НОВАЯ ЖИЗНЬ");
}

TEST_F(Menu, TheFilmOpensTheFirstGameAlone) {
  Enter("Map");
  Play(0.1);
  Press("MainScreen2/Cards/Play");
  EXPECT_TRUE(World::FindByName("Film")->IsActive());
  World::FindByName("Skip")->Find<ui::UISimpleButton>()->Click();
  EXPECT_EQ(Get<core::IDataService>().GetInt("my.video.showed"), 1);
  Play(0.1);
  EXPECT_EQ(Scenes::ActiveName(), "Game");

  Enter("Map");
  Play(0.1);
  Press("MainScreen2/Cards/Play");
  EXPECT_EQ(Scenes::ActiveName(), "Game");
  EXPECT_EQ(Get<core::IDataService>().GetInt("my.video.showed"), 1);
}

TEST_F(Menu, TheSandboxBeginsWithoutTheFilm) {
  Enter("Map");
  Play(0.1);
  Get<startup::MainScreenWindow2>().EnableSandboxButton(false);
  Press("MainScreen2/Cards/Sandbox");
  EXPECT_EQ(Scenes::ActiveName(), "Map");
  Get<startup::MainScreenWindow2>().EnableSandboxButton(true);
  Press("MainScreen2/Cards/Sandbox");
  EXPECT_EQ(Scenes::ActiveName(), "Game");
  EXPECT_TRUE(*core::SaveSwitches::SandboxEnabled);
  EXPECT_FALSE(Get<core::IDataService>().Has("my.video.showed"));
}

TEST_F(Menu, AlsoHasAPlainForm) {
  Enter("Map");
  ui::BindWindow<startup::MainScreenWindow, startup::MainScreenWindowManager>(Scenes::Services(),
                                                                              "MainScreen");
  Get<core::UnloadLevel>().Fire();  // no other window lies below
  Get<ui::WindowsController>().Window<startup::MainScreenWindowManager>().Fire();
  Play(0.1);
  Strike("Escape");
  EXPECT_TRUE(IsShown("ExitFromGame"));
  Strike("Escape");
  Press("MainScreen/Cards/Sandbox");
  EXPECT_EQ(Scenes::ActiveName(), "Game");
  EXPECT_TRUE(*core::SaveSwitches::SandboxEnabled);
}

TEST_F(Menu, ANewLifeKeepsNameCurrencyAndOptions) {
  Enter("Game");
  Play(0.1);
  save::PlayerJson& player = *Get<player::PlayerManager>().GetPlayerJson();
  player.Name = "Ada";
  player.Dublon = 70;
  player.Level = 4;
  Get<core::IDataService>().SetInt("of.the.old.life", 1);
  files::WriteSecret(leaderboards::LeadersBoardManager::SAVE_KEY, "of the old life");
  Get<startup::GameSettings>().SetSensitivity(6);
  Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
  Play(0.5);
  Press("YesNoPopup/Main/Panel/Buttons/Yes");
  const save::PlayerJson& fresh = *Get<player::PlayerManager>().GetPlayerJson();
  EXPECT_EQ(fresh.Name, "Ada");
  EXPECT_EQ(fresh.Dublon, 70);
  EXPECT_EQ(fresh.Level, 0);
  EXPECT_FALSE(fresh.IsDie);
  EXPECT_FALSE(Get<core::IDataService>().Has("of.the.old.life"));
  EXPECT_FALSE(files::ReadSecret(leaderboards::LeadersBoardManager::SAVE_KEY));
  EXPECT_EQ(Get<startup::GameSettings>().Sensitivity(), 6);
}

TEST_F(Menu, ANewLifeHasNothingElseOfTheOldOne) {
  core::Lessons::TutorialDone = false;
  Enter("Game");
  Play(0.2);
  Get<quests::QuestManager>().Load();
  Get<core::StatisticsAdd>().Fire("quest.end.Quest1", 1);  // begins the quest "TakeLog"
  Get<core::CreateDropFromPlayer>().Fire({{"Log", 4}});
  Play(1);
  ASSERT_TRUE(Get<quests::QuestManager>().Has("TakeLog"));
  Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
  Play(0.5);
  Press("YesNoPopup/Main/Panel/Buttons/Yes");
  for (const char* const start : {"at once", "after a restart"}) {
    Get<quests::QuestManager>().Load();
    Play(2);
    EXPECT_TRUE(Get<quests::QuestManager>().Started().empty()) << start;
    EXPECT_FALSE(Get<quests::EventQuestStarter>().IsAlreadyStart("TakeLog")) << start;
    EXPECT_THAT(Get<core::IDataService>().GetString("drops.from.player"),
                testing::Not(testing::HasSubstr("Log")))
        << start;
    Enter("Game");
  }
}

/// The box that was open last is stored when the scene ends, but must not come into the new life.
TEST_F(Menu, ANewLifeFindsTheIslandsUntouched) {
  Enter("Game");
  core::Lessons::TutorialDone = true;
  Play(0.2);
  Get<map::StartPlace>().Fire({core::MapPointType::Island, 3}, nullptr);
  Play(3);
  auto& boxes = Get<world::DropContainerManager>();
  for (const auto& [id, lootable] : boxes.All())
    if (lootable.Box->TypeDropContainer == world::TypeDropContainers::Standart) {
      Get<player::MovementController>().SetPosition(lootable.Root->Position() + glm::vec3(0, 1, 1));
      boxes.Open(*lootable.Root->Find<world::DropContainerComponent>());
      break;
    }
  Play(4);
  ASSERT_TRUE(boxes.Current);
  Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
  Play(0.5);
  Press("YesNoPopup/Main/Panel/Buttons/Yes");
  Play(1);
  EXPECT_THAT(Get<SettingsStore>().Keys(),
              testing::Not(testing::Contains(testing::HasSubstr("island.contaners"))));
  Get<core::IDataService>().SetInt("of.the.new.life", 1);
  EXPECT_TRUE(Get<SettingsStore>().Has("of.the.new.life"));
}

TEST_F(Menu, GoesOnWithANewLife) {
  Enter("Map");
  Play(0.1);
  Press("MainScreen2/Cards/Play");
  World::FindByName("Skip")->Find<ui::UISimpleButton>()->Click();
  Play(0.5);
  Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
  Play(0.5);
  Press("YesNoPopup/Main/Panel/Buttons/Yes");
  Play(1);
  Enter("Map");
  Play(0.1);
  const Label& play = *World::FindByName("MainScreen2(Clone)")->At("Cards/Play/Button/Label")->Find<Label>();
  EXPECT_EQ(play.GetText(), "GO ON");
}

TEST_F(Menu, OnlyALifeGoesOn) {
  const auto play = [] {
    Enter("Map");
    Play(0.1);
    return World::FindByName("MainScreen2(Clone)")->At("Cards/Play/Button/Label")->Find<Label>()->GetText();
  };
  const auto question = [] {
    Enter("Game");
    Play(0.5);
    Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
    return World::FindByName("YesNoPopup(Clone)")->At("Main/Panel/Text")->Find<Label>()->GetText();
  };
  core::SaveSwitches::SandboxEnabled = true;
  Enter("Game");
  Play(0.1);
  Get<save::SaveGameManager>().Save(false, "test");
  EXPECT_EQ(play(), "NEW LIFE");
  core::SaveSwitches::SandboxEnabled = false;
  EXPECT_THAT(question(), testing::HasSubstr("free building"));
  EXPECT_EQ(play(), "GO ON") << "though nobody has seen the film";
  Press("MainScreen2/Cards/Play");
  EXPECT_EQ(Scenes::ActiveName(), "Game");
  Get<core::IDataService>().Delete("save.data.list.new.build.sandbox_build");
  EXPECT_THAT(question(), testing::Not(testing::HasSubstr("free building")));
}

TEST_F(Menu, OptionsApplyAtOnceAndAreKept) {
  Enter("Map");
  EXPECT_FALSE(Get<core::IDataService>().Has("Settings.All")) << "the language has to follow the device's";
  auto& options = Get<startup::GameSettings>();
  const std::pair<float, float> volumes[] = {{1, 7.96f}, {0.4f, 0}, {0, -80}, {-1, -80}};
  for (const auto& [volume, decibels] : volumes) {
    options.SetVolume2(volume);
    EXPECT_NEAR(MixerVolume("Music"), decibels, 0.01f);
  }
  options.SetSensitivity(5);
  EXPECT_EQ(Get<ui::JoysPlayerSettings>().Joys().Sensitivity(), 5);
  EXPECT_FALSE(options.ChangeFps());
  EXPECT_EQ(device::FrameRate(), 30);

  SetMixerVolume("Music", 0);
  device::SetFrameRate(60);
  Enter("Splash");
  EXPECT_EQ(MixerVolume("Music"), -80);
  EXPECT_EQ(device::FrameRate(), 30);
  device::SetFrameRate(60);
  SetMixerVolume("Music", 0);
  SetMixerVolume("Sound", 0);
}

}  // namespace
