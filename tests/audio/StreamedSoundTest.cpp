#include <gtest/gtest.h>

#include "engine/audio/StreamedSound.hpp"
#include "tests/TempFolder.hpp"

namespace engine {
namespace {

/// A stereo file of these blocks, each with nine samples for each channel.
std::string File(const std::string& blocks) {
  std::string file("RIFF\0\0\0\0WAVEfmt \x14\0\0\0\x11\0\2\0\x44\xac\0\0\0\0\0\0\x10\0\4\0\2\0\x09\0data",
                   44);
  file += {static_cast<char>(blocks.size()), 0, 0, 0};
  return file + blocks;
}

std::shared_ptr<const StreamedSound> Open(const std::string& file) {
  static const TempFolder folder;
  files::Write(folder / "sound.wav", file);
  return StreamedSound::From(folder / "sound.wav", 44100);
}

std::vector<std::int16_t> Hear(StreamedSound::Player& player, size_t count) {
  std::vector<std::int16_t> heard(count, 99);
  player.Play(heard);
  return heard;
}

TEST(StreamedSound, PlaysEachSideInTurnAndThenSilence) {
  // The left channel begins at 100 and climbs by wider and wider steps, the right one falls from -100.
  const std::string first("\x64\0\0\0\x9c\xff\0\0\x77\x77\0\0\xff\xff\x88\x88", 16), second(16, '\0');
  const auto sound = Open(File(first + second));
  ASSERT_TRUE(sound);
  EXPECT_NEAR(sound->Seconds(), 18 / 44100., 1e-9);

  StreamedSound::Player once(sound, false), forever(sound, true);
  EXPECT_EQ(Hear(once, 5), (std::vector<std::int16_t>{100, -100, 111, -111, 141}));
  EXPECT_EQ(Hear(once, 3), (std::vector<std::int16_t>{-141, 204, -204}));
  Hear(once, 10);
  EXPECT_EQ(Hear(once, 20), std::vector<std::int16_t>(20, 0));
  Hear(forever, 36);
  EXPECT_EQ(Hear(forever, 3), (std::vector<std::int16_t>{100, -100, 111}));
}

TEST(StreamedSound, HasOneSideHeardOnBoth) {
  std::string file = File(std::string("\x64\0\0\0\x77\x77\0\0", 8));
  file.replace(22, 1, "\1").replace(32, 1, "\x08");  // one channel, in blocks of 8 bytes
  const auto sound = Open(file);
  ASSERT_TRUE(sound);
  EXPECT_NEAR(sound->Seconds(), 9 / 44100., 1e-9);
  StreamedSound::Player player(sound, false);
  EXPECT_EQ(Hear(player, 8), (std::vector<std::int16_t>{100, 100, 111, 111, 141, 141, 204, 204}));
}

TEST(StreamedSound, LeavesOtherFilesAlone) {
  const std::string whole = File(std::string(16, '\0'));
  std::string slow = whole;
  slow.replace(24, 2, "\x22\x56");  // 22050 samples a second
  for (const std::string& file : {std::string(), slow, File("torn"), whole.substr(0, 30)})
    EXPECT_FALSE(Open(file)) << file.size();
}

}  // namespace
}  // namespace engine
