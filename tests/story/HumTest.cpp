// The hum that everybody speaks of, the gate of its tower, and the second half of the word.
#include <gmock/gmock.h>

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/story/StoryEnd.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/WorldTimeManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace hum_test {

using namespace game;

// Listens for the hum and watches the gate and the camera while the story is moved on by keys and
// saved facts. Go travels to the tower or home, Remember writes a fact into the save, Happen fires
// a key, and Mend does both for the generator. IsHeard, Angle and Seer read the scene as it is at
// that moment, so the tests let time pass before they ask. Start enters the game anew to tell what
// is stored from what merely goes on.
struct Hum : GameFixture {
  Hum() { Start(); }
  static void Start() {
    constexpr double kQuestsCome = 5;
    Enter("Game");
    Play(kQuestsCome);
  }
  static void Go(core::MapPoint place) {
    Get<map::StartPlace>().Fire(place, [] { Get<core::OnBackFull>().Fire(); });
    Play(3);
  }
  static void Happen(const std::string& key) { Get<core::StatisticsAdd>().Fire(key, 1); }
  static void Remember(const char* key) { Get<save::GameDataSaver>().Add(key); }
  static void Mend() {
    // Stored before it is told, so that whoever hears the keys already finds the repair in the
    // save, as does a later Start.
    Remember("repair.RadioGenerator");
    Happen("repair.now.RadioGenerator");
    Happen("repair.RadioGenerator");
  }
  static engine::Object* Find(const char* name) { return engine::World::FindByName(name); }
  static bool IsHeard(const char* name) {
    const engine::Object* const thing = Find(name);
    // A thing that is missing or inactive counts as silent. One that is active has to carry an
    // AudioSource, since the result of Find isn't checked.
    return thing && thing->IsActive() && thing->Find<engine::AudioSource>()->IsPlaying();
  }
  static float Angle() { return Find("Gate")->Child("Right")->LocalAngles().y; }
  static std::string Seer() { return engine::Camera::Main()->Owner().Name(); }

  static constexpr core::MapPoint kTower{core::MapPointType::Island, 12},
      kHome{core::MapPointType::PlayerAnchor, 1};
};

TEST_F(Hum, IsHeardAtNightFromTheNewspaperOnUntilTheStoryIsOver) {
  // Seven in the morning plus 15 hours is ten at night. The divisor is a float because 15 / 24 in
  // integers would be 0 and leave it morning.
  constexpr float kNight = 15 / 24.f;  // from seven in the morning on
  Get<world::WorldTimeManager>().AddDay(kNight);
  Play(8);
  // Night alone isn't enough: the hum waits for the quest recorded next.
  EXPECT_FALSE(IsHeard("HalfWord"));
  Remember("quest.end.BunkerDiary18");
  Play(0.1);
  EXPECT_TRUE(IsHeard("HalfWord"));
  Go(kTower);
  EXPECT_TRUE(IsHeard("TowerHum"));
  Remember(story::StoryEndWindowManager::kSeen);
  Play(0.1);
  EXPECT_FALSE(IsHeard("TowerHum") || IsHeard("HalfWord"));
  Start();
  EXPECT_FALSE(IsHeard("HalfWord"));
}

TEST_F(Hum, OpensTheGateOnceBeforeWhoeverStartsTheGenerator) {
  Go(kTower);
  // Measured at the tower before the repair, since the gate can only be found there. What counts
  // is the turn, not a fixed angle.
  const float shut = Angle();
  EXPECT_FALSE(IsHeard("Motor"));
  Mend();
  Play(1);
  // One second after the repair another camera shows the gate, and four seconds later the view is
  // back with the player.
  EXPECT_EQ(Seer(), "Camera");
  Play(4);
  EXPECT_EQ(Seer(), "Eyes");
  const float open = Angle();
  EXPECT_GT(std::abs(open - shut), 45);
  EXPECT_TRUE(IsHeard("Motor"));
  // Comes back once in the same game and once after a new entry. Both times the gate stands open
  // and the motor runs, and the view is still the player's, so the scene with the camera isn't
  // shown again.
  for (const bool isNewStart : {false, true}) {
    if (isNewStart) Start();
    Go(kHome);
    Go(kTower);
    EXPECT_EQ(Seer(), "Eyes");
    EXPECT_NEAR(Angle(), open, 1);
    EXPECT_TRUE(IsHeard("Motor"));
  }
}

TEST_F(Hum, IsAnsweredOutToSeaOnceThePageInTheDrawerHasBeenRead) {
  constexpr const char* kSpoken = "Talk.LastWord.0.show";
  Happen("quest.first.start");
  Go(kTower);
  Mend();
  Play(5);
  Happen("quest.end.BunkerDiary45");
  Play(2);
  Get<story::DiaryManager>().ActivateAndUseDiaryRecord("C5.RadioTower3");
  Play(8);
  ASSERT_TRUE(Find("UltraModernJournal(Clone)")->IsActive());
  // The page is open but not yet put away, so nothing may be spoken. The answer comes only after
  // OnBack.
  EXPECT_EQ(Counted(kSpoken), 0);
  Get<core::OnBack>().Fire();
  Play(8);
  EXPECT_EQ(Counted(kSpoken), 1);
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  // The cosine of the angle between the view and the way to "Offing": above 0.95 means less than
  // about 18 degrees off.
  EXPECT_GT(glm::dot(eyes.Forward(), glm::normalize(Find("Offing")->Position() - eyes.Position())), 0.95f);
}

}  // namespace hum_test
