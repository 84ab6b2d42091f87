// Which notices the player gets to see, and for how long.
#include <gmock/gmock.h>

#include "game/core/AudioPlayer.hpp"
#include "game/hud/Alerts.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using core::AlertTypes;

struct Notices : GameFixture {
  Notices() {
    Write("settings/AlertData.json", R"({"_res": [
      {"Uid": "Hint", "Type": "First", "Priority": 1, "Time": 4, "Txt": "Alerts.HungerLow"},
      {"Uid": "Less", "Type": "First", "Priority": 0, "Txt": "Alerts.Hunger0"},
      {"Uid": "Like", "Type": "First", "Priority": 1, "Txt": "Alerts.ThirstLow"},
      {"Uid": "Home", "Type": "First", "Priority": 2, "Txt": "Alerts.Thirst0", "Visible": "OnlyDove"},
      {"Uid": "Full", "Type": "Second", "Priority": 3, "Time": 4, "Txt": "Alerts.HungerLow"},
      {"Uid": "Fuller", "Type": "Second", "Priority": 3, "Txt": "Alerts.Hunger0"},
      {"Uid": "Shark", "Type": "SecondEnemy", "Priority": 5, "Txt": "Alerts.ThirstLow", "Sound": "alert"},
      {"Uid": "Bite", "Type": "SecondEnemy", "Priority": 6, "Time": 4, "Txt": "Alerts.SharkDestroy"},
      {"Uid": "Call", "Type": "SecondPermanent", "Priority": 0, "Txt": "Alerts.Thirst0"},
      {"Uid": "Refused", "Type": "First", "Priority": 1, "Time": 1, "Txt": "Alerts.NoRadar", "Sound": "refuse"},
      {"Uid": "QuestFinish", "Type": "Second", "Priority": 2, "Txt": "Alerts.QuestFinish", "Sound": "quest-done"}]})");
    Enter("Game");
    Play(0.5);
    Get<core::TutorialAlertsHide>().Fire();  // takes away the help of the first minute
  }

  /// The uid of the notice that can be read in this line, or its text.
  static std::string Seen(const char* line) {
    const engine::Object& notice = *Get<hud::AlertsWindow>().Owner().Child(line);
    if (!notice.IsActive() || notice.Find<engine::Group>()->Alpha < 0.5f) return "";
    const std::string text = notice.Child("Text")->Find<engine::Label>()->GetText();
    const bool isFirst = line == std::string("First");
    for (const char* const uid :
         {"Hint", "Less", "Like", "Home", "Full", "Fuller", "Shark", "Bite", "Call"}) {
      const hud::AlertValue& row = *engine::Asset<hud::AlertData>("AlertData").Get(uid);
      if ((row.Type == AlertTypes::First) == isFirst && Get<ui::LocalizationManager>().Get(row.Txt) == text)
        return uid;
    }
    return text;
  }
  static std::string First() { return Seen("First"); }
  static std::string Second() { return Seen("Normal") + Seen("Enemy"); }
  static std::string Heard() {
    return engine::NameOf(engine::World::FindByName("Notices")->Find<engine::AudioSource>()->LastClip());
  }
  static void Show(const std::string& uid) {
    Get<core::AlertsShow>().Fire(uid);
    Play(0.5);
  }
  static void Hide(AlertTypes type) {
    Get<core::AlertsHide>().Fire(type);
    Play(0.5);
  }
};

TEST_F(Notices, OfTheFirstLineCoverTheTaskForAWhile) {
  Get<core::TutorialAlertsShow>().Fire("Catch a log");
  Play(0.5);
  EXPECT_EQ(First(), "Catch a log");
  Show("Hint");
  Show("Less");
  EXPECT_EQ(First(), "Hint");
  Play(3.5);
  EXPECT_EQ(First(), "Catch a log");

  Show("Hint");
  Show("Like");
  Play(4);
  EXPECT_EQ(First(), "Like");  // the second notice stays when the first one's time is over
  Get<core::TutorialAlertsHide>().Fire();
  Hide(AlertTypes::First);
  EXPECT_EQ(First(), "");
}

TEST_F(Notices, AreStillThereWhenAWindowHasClosed) {
  engine::Object& panel = Get<hud::AlertsWindow>().Owner();
  const auto comeBack = [&] {
    panel.SetActive(false);
    Play(0.1);
    panel.SetActive(true);
    Play(0.5);
  };
  Get<core::TutorialAlertsShow>().Fire("Tutorial.Move");
  Show("Full");
  comeBack();
  EXPECT_EQ(Second(), "Full");
  const std::string english = First();
  EXPECT_NE(english, "");
  Get<ui::ILocalizationLanguage>().SetCurrentLanguage(ui::Language::Russian);
  Play(0.5);
  EXPECT_NE(First(), english);
  Show("Hint");
  comeBack();
  EXPECT_EQ(First(), "Hint");
}

TEST_F(Notices, OfTheDoveHoldTheirLineUnseenAshore) {
  Get<map::PlayerPositionManager>().VisitIsland({1, 2});
  Play(1);
  Get<core::AlertsShow>().Fire("Home");
  Show("Hint");
  EXPECT_EQ(First(), "");
  Hide(AlertTypes::First);
  Show("Hint");
  EXPECT_EQ(First(), "Hint");
}

TEST_F(Notices, OfTheSecondLineGiveWayOnlyToWorse) {
  Show("Full");
  Show("Fuller");
  EXPECT_EQ(Second(), "Full");
  Show("Shark");
  EXPECT_EQ(Second(), "Shark");
  EXPECT_EQ(Heard(), "alert");
  Hide(AlertTypes::Second);
  Play(4);
  EXPECT_EQ(Second(), "Shark");
  Hide(AlertTypes::SecondEnemy);
  EXPECT_EQ(Second(), "");
  Show("Bite");
  EXPECT_EQ(Second(), "Bite");
  Play(4);
  EXPECT_EQ(Second(), "");
}

TEST_F(Notices, OfRewardsAreHeardAndThoseOfARefusalOnce) {
  Get<quests::QuestAlertsQueue>().ShowQuestAlert("Quest1");
  Play(0.5);
  EXPECT_EQ(Heard(), "quest-done");
  core::AudioPlayer::PlayInScene(core::SoundType::Refusal);  // as a blocked button does
  Get<core::AlertsShow>().Fire("Refused");
  EXPECT_EQ(Heard(), "quest-done");
  Play(1);
  Get<core::AlertsShow>().Fire("Refused");
  EXPECT_EQ(Heard(), "refuse");
}

TEST_F(Notices, ThatArePermanentComeBackAfterOthersAndInTheNextScene) {
  Show("Full");
  Show("Call");
  for (int part = 0; part < 80; ++part) {
    Play(0.05);
    ASSERT_EQ(Second(), "Call") << "also when the time of the other one is over";
  }
  Show("Full");
  EXPECT_EQ(Second(), "Full");
  Play(4);
  EXPECT_EQ(Second(), "Call");

  Enter("Game");
  engine::Object& panel = Get<hud::AlertsWindow>().Owner();
  panel.SetActive(false);
  panel.SetActive(true);
  Play(0.5);
  EXPECT_EQ(Second(), "Call");
  Play(16);
  Show("Full");
  Play(4);
  EXPECT_EQ(Second(), "");  // the permanent notice was there long enough to be read
  Hide(AlertTypes::SecondPermanent);
  EXPECT_FALSE(Get<core::IDataService>().Has("permanent.second.alert"));
}

}  // namespace
