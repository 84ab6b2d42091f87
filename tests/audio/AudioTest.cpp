#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/audio/Audio.hpp"
#include "engine/audio/Clips.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/World.hpp"

namespace engine {
namespace {

struct AudioTest : testing::Test {
  ~AudioTest() override { World::Clear(true); }

  static void Pass(double seconds) {
    clock::Advance(seconds);
    World::FrameCallbacks();
  }

  const int quiet = setenv("SDL_AUDIODRIVER", "dummy", 1);
  ClipRef coin = FindClip("coin"), waves = FindClip("waves");
  AudioSource& source = Object::Make("Source").Add<AudioSource>();
};

TEST_F(AudioTest, SoundsLastAsLongAsTheyAreWithoutADevice) {
  ASSERT_TRUE(coin && waves);
  EXPECT_EQ(NameOf(coin), "coin");
  EXPECT_GT(LengthOf(waves), LengthOf(coin));
  EXPECT_GT(LengthOf(FindClip("step-wood")), 0.05);  // one of several recordings
  EXPECT_EQ(FindClip("silence"), nullptr);

  source.PlayOnce(FindClip("silence"));
  EXPECT_FALSE(source.IsPlaying());
  int begun = 0;
  ListenToSounds([&](const AudioSource&) { ++begun; });
  source.PlayOnce(coin);
  source.PlayOnce(coin);
  EXPECT_EQ(begun, 1);
  Pass(LengthOf(coin) / 2);
  source.PlayOnce(coin);
  ListenToSounds(nullptr);
  EXPECT_EQ(begun, 2);
  Pass(LengthOf(coin) * 0.6);
  EXPECT_TRUE(source.IsPlaying());
  Pass(LengthOf(coin));
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(source.LastClip(), coin);
}

TEST_F(AudioTest, PausedSoundsGoOnWhereTheyWere) {
  source.Play(coin);
  Pass(LengthOf(coin) / 2);
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  Pass(100);
  source.Resume();
  Pass(LengthOf(coin) / 4);
  EXPECT_TRUE(source.IsPlaying());
  Pass(LengthOf(coin) / 2);
  EXPECT_FALSE(source.IsPlaying());

  source.SetLoop(true);
  source.Play(coin);
  Pass(100);
  EXPECT_TRUE(source.IsPlaying());
  source.Owner().SetActive(false);
  source.Owner().SetActive(true);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, PausingKeepsThePlaceOfEverySong) {
  AudioSource& paused = Object::Make("Paused").Add<AudioSource>();
  source.Play(coin);
  paused.Play(coin);
  Pass(LengthOf(coin) / 2);
  paused.Pause();
  SetAudioPaused(true);
  Pass(100);
  source.PlayOnce(waves);  // a sound that begins meanwhile is never heard
  SetAudioPaused(false);
  Pass(LengthOf(coin) / 4);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_FALSE(paused.IsPlaying());
  Pass(LengthOf(coin) / 2);
  EXPECT_FALSE(source.IsPlaying());
  paused.Resume();
  EXPECT_TRUE(paused.IsPlaying());
}

TEST_F(AudioTest, TakesAreNeverTheSameTwiceAndTakeTurnsInALoop) {
  const ClipRef steps = FindClip("step-wood");
  for (int step = 0, before = -1; step < 50; ++step, before = static_cast<int>(steps->last)) {
    steps->Pick();
    EXPECT_NE(static_cast<int>(steps->last), before);
  }
  source.SetLoop(true);
  source.Play(steps);
  const size_t first = steps->last;
  Pass(LengthOf(steps) / 2);
  EXPECT_EQ(steps->last, first);
  Pass(LengthOf(steps));
  EXPECT_NE(steps->last, first);
  EXPECT_TRUE(source.IsPlaying());
}

TEST_F(AudioTest, MusicFadesOver) {
  source.SetLoop(true);
  source.FadeTo(waves, 0);
  source.FadeTo(coin, 2);
  Pass(1);
  source.FadeTo(coin, 2);
  EXPECT_EQ(source.LastClip(), coin);
  source.FadeTo(nullptr, 1);
  Pass(0.3);
  EXPECT_TRUE(source.IsPlaying());
  Pass(2);
  Pass(0);
  EXPECT_FALSE(source.IsPlaying());

  SetMixerVolume("Music", -200);
  EXPECT_EQ(MixerVolume("Music"), -80);
  SetMixerVolume("Music", 0);
}

}  // namespace
}  // namespace engine
