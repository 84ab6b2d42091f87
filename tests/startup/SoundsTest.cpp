// The sounds that belong to a scene.
#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/startup/Movers.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/startup/SceneSounds.hpp"
#include "game/world/Sun.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using namespace engine;
using game::core::AudioPlayer, game::core::Observable, game::world::DayState;
using game::startup::MusicPlayer, game::startup::MusicType;
using testing::HasSubstr;

struct Sounds : Authoring {
  static void Play(double seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) {
      clock::Advance(0.1);
      World::FrameCallbacks();
    }
  }
  static AudioSource& Source(const std::string& name) {
    return *World::FindByName(name)->Find<AudioSource>();
  }

  game::core::UnloadLevel unloadLevel;
  const Owned<game::core::ObserverManager> shared = MadeOf<game::core::ObserverManager>(unloadLevel);
};

constexpr const char* kPlayer = R"({
  "MusicPlayer": {"_fadingSpeed": 0.25, "_volume": 0.5, "_randomSoundsEnableTimes": [30, 60],
                  "_fadingSpeedRandomSounds": 0.05, "_volumeRandomSounds": 0.1,
                  "_musicChannels": ["One", "Two"], "_randomSounds": ["Waves", "Wind"]},
  "children": [{"name": "One", "AudioSource": {"Loop": true}}, {"name": "Two", "AudioSource": {"Loop": true}},
               {"name": "Three", "AudioSource": {"Loop": true}},
               {"name": "Waves", "AudioSource": {"Clip": "waves", "Loop": true}},
               {"name": "Wind", "AudioSource": {"Clip": "wind", "Loop": true}}]})";

TEST_F(Sounds, MusicFadesFromOnePieceToTheNext) {
  clock::Detach(0);
  auto& music = *Copy(TemplateFromText(kPlayer)).Find<MusicPlayer>();
  Play(3);  // the main piece fades in on the second channel
  EXPECT_EQ(NameOf(Source("Two").LastClip()), "Music/Main");
  EXPECT_FLOAT_EQ(Source("Two").GetVolume(), 0.5f);

  music.Play(MusicType::Enemy, true);
  Play(1);
  EXPECT_EQ(NameOf(Source("One").LastClip()), "Music/Enemy");
  EXPECT_NEAR(Source("One").GetVolume(), 0.25f, 0.03f);
  EXPECT_NEAR(Source("One").GetVolume() + Source("Two").GetVolume(), 0.5f, 0.01f);
  music.Play(MusicType::Enemy, true);  // this piece plays already
  EXPECT_GT(Source("One").GetVolume(), 0.2f);

  music.Play(MusicType::Main, false);
  EXPECT_EQ(NameOf(Source("One").LastClip()), "Music/Main");
  EXPECT_GT(Source("One").GetVolume(), 0.2f);
}

TEST_F(Sounds, ASongGoesOnAfterALookAtTheMapButAFightBeginsAnew) {
  clock::Detach(0);
  auto& music = *Copy(TemplateFromText(kPlayer)).Find<MusicPlayer>();
  std::vector<std::string> begun;
  ListenToSounds([&](const AudioSource& source) { begun.push_back(NameOf(source.LastClip())); });
  Play(3);
  music.Play(MusicType::Map, true);
  Play(1);  // a short look, while one piece still fades into the other
  music.Play(MusicType::Main, true);
  EXPECT_NEAR(Source("Two").GetVolume(), 0.25f, 0.03f);
  Play(3);
  EXPECT_FLOAT_EQ(Source("Two").GetVolume(), 0.5f);
  EXPECT_EQ(Source("One").GetVolume(), 0);
  for (const MusicType piece : {MusicType::Enemy, MusicType::Main, MusicType::Enemy}) {
    music.Play(piece, true);
    Play(3);
  }
  ListenToSounds(nullptr);
  EXPECT_THAT(begun, testing::ElementsAre("Music/Main", "Music/Map", "Music/Enemy", "Music/Enemy"));
}

TEST_F(Sounds, ASongOutlastsALookAtTheMapInTheMiddleOfAFight) {
  clock::Detach(0);
  std::string player = kPlayer;
  player.replace(player.find(R"("Two"])"), 5, R"("Two", "Three")");
  auto& music = *Copy(TemplateFromText(player)).Find<MusicPlayer>();
  int songs = 0;
  ListenToSounds([&](const AudioSource& source) { songs += NameOf(source.LastClip()) == "Music/Main"; });
  Play(1);
  for (const MusicType piece : {MusicType::Enemy, MusicType::Map, MusicType::Main}) {
    music.Play(piece, true);
    Play(1);
  }
  ListenToSounds(nullptr);
  EXPECT_EQ(songs, 1);
}

TEST_F(Sounds, AFightKeepsItsMusicUntilTheOtherIsOverToo) {
  clock::Detach(0);
  auto& music = *Copy(TemplateFromText(kPlayer)).Find<MusicPlayer>();
  const int shark = 0, raid = 0;
  music.BeginFight(&raid);
  music.BeginFight(&shark);
  music.EndFight(&shark);
  EXPECT_TRUE(music.IsDanger());
  music.EndFight(&raid);
  EXPECT_FALSE(music.IsDanger());

  music.BeginFight(&raid);
  music.Play(MusicType::Map, true);  // the player opens the map during the fight
  music.EndFight(&raid);
  Play(1);
  EXPECT_EQ(NameOf(Source("One").LastClip()), "Music/Map");
}

TEST_F(Sounds, NightHasMusicOfItsOwn) {
  clock::Detach(0);
  auto& music = *Copy(TemplateFromText(kPlayer)).Find<MusicPlayer>();
  auto day = std::make_shared<Observable<DayState>>("Day", false);
  shared->RegisterObservable(day);
  music.Inject(*shared);
  Play(3);
  day->SetValue(DayState::Night);
  Play(1);
  EXPECT_EQ(NameOf(Source("One").LastClip()), "Music/Night");

  music.Play(MusicType::Enemy, true);
  day->SetValue(DayState::Day);
  EXPECT_EQ(NameOf(Source("Two").LastClip()), "Music/Enemy");
  day->SetValue(DayState::Night);
  music.Play(MusicType::Main, true);
  EXPECT_EQ(NameOf(Source("One").LastClip()), "Music/Night");
}

TEST_F(Sounds, MusicAndAMusicSourceInTheWorldNeverPlayTogether) {
  clock::Detach(0);
  auto& music = *Copy(TemplateFromText(kPlayer)).Find<MusicPlayer>();
  Play(3);
  Object& gramophone =
      Copy(TemplateFromText(R"({"AudioSource": {"Clip": "waves", "Loop": true}, "MusicSource": {}})"));
  gramophone.Find<game::startup::MusicSource>()->Inject(&music);
  const AudioSource& tune = *gramophone.Find<AudioSource>();
  Play(0.3);
  EXPECT_EQ(Source("Two").GetVolume(), 0);
  EXPECT_EQ(tune.GetVolume(), 1);
  music.Play(MusicType::Enemy, true);
  Play(3);
  EXPECT_FLOAT_EQ(Source("One").GetVolume(), 0.5f);
  EXPECT_EQ(tune.GetVolume(), 0);
}

TEST_F(Sounds, TheSeaSwellsNowAndThen) {
  clock::Detach(0);
  Copy(TemplateFromText(kPlayer));
  const auto loudest = [](double seconds) {
    float most = 0;
    for (int step = 0; step < seconds; ++step, Play(1)) most = std::max(most, Source("Waves").GetVolume());
    return most;
  };
  EXPECT_FLOAT_EQ(loudest(29), 0.1f);
  EXPECT_NEAR(loudest(15), 0.25f, 0.03f);  // half of the music's volume
  EXPECT_FLOAT_EQ(loudest(40), 0.1f);
  EXPECT_NEAR(loudest(15), 0.25f, 0.03f);  // the second pause is a minute long
}

TEST_F(Sounds, BirdsAreSeenAndHeardByDay) {
  clock::Detach(0);
  auto hour = std::make_shared<Observable<int>>("Hour", false);
  shared->RegisterObservable(hour);
  auto& birds = *Copy(TemplateFromText(R"({"AudioSource": {}, "RandomSound": {
      "_sounds": ["seagull"], "_pause": [10, 20], "_hours": [6, 19]}})"))
                     .Find<game::startup::RandomSound>();
  birds.Inject(*shared);
  const AudioSource& source = *birds.Owner().Find<AudioSource>();
  auto& flock = Copy(TemplateFromText(R"({"AtHours": {"_hours": [6, 19]}, "children": [{"name": "Gull"}]})"));
  flock.Find<game::startup::AtHours>()->Inject(*shared);
  const Object& gull = *flock.Child("Gull");

  hour->SetValue(3);
  Play(60);
  EXPECT_EQ(source.LastClip(), nullptr);
  EXPECT_FALSE(gull.IsActive());
  hour->SetValue(12);
  for (int frame = 0; frame < 210 && !source.IsPlaying(); ++frame) Play(0.1);
  EXPECT_TRUE(gull.IsActive());
  EXPECT_EQ(NameOf(source.LastClip()), "seagull");
  Play(LengthOf(source.LastClip()) + 0.2);
  EXPECT_FALSE(source.IsPlaying());  // a pause is ten seconds at least
}

TEST_F(Sounds, AMissingOneIsTold) {
  auto& player = *Copy(TemplateFromText(R"({"AudioSource": {}, "AudioPlayer": {"_values": [
      {"Uid": "SharkHit", "Clip": "shark-bite"}]}})"))
                      .Find<AudioPlayer>();
  player.Play(game::core::SoundType::SharkHit);
  EXPECT_EQ(player.ClipName(), "shark-bite");
  EXPECT_TRUE(player.IsPlay());
  player.Play(game::core::SoundType::Consume);
  EXPECT_THAT(log, testing::Contains(HasSubstr("Не найден звук Consume")));
  EXPECT_EQ(player.ClipName(), "shark-bite");
}

}  // namespace
