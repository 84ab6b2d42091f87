#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/storage/Files.hpp"
#include "tests/TempFolder.hpp"

namespace {

using namespace engine;
namespace fs = std::filesystem;

TEST(Files, AreReplacedWhole) {
  const TempFolder folder;
  const Path file = folder / "photos/dove.jpg";
  EXPECT_EQ(files::Read(file), std::nullopt);
  EXPECT_EQ(files::Size(file), -1);
  EXPECT_TRUE(files::Delete(file));

  EXPECT_TRUE(files::Write(file, std::string("\0one\n", 5)));
  EXPECT_TRUE(files::Write(file, "two"));
  EXPECT_TRUE(files::Append(file, " three"));
  EXPECT_EQ(files::Read(file), "two three");
  EXPECT_EQ(files::Size(file), 9);

  fs::create_directory(file.string() + ".new");  // nothing can be written beside `file` now
  EXPECT_FALSE(files::Write(file, "four"));
  EXPECT_EQ(files::Read(file), "two three");
  EXPECT_FALSE(files::Write(file / "inside", "a file is no folder"));
  EXPECT_EQ(files::Read(folder.Get()), std::nullopt);

  EXPECT_TRUE(files::Delete(file));
  EXPECT_FALSE(files::Exists(file));
  EXPECT_NE(files::NewName(folder.Get()), files::NewName(folder.Get()));
  EXPECT_GT(files::FreeSpace(folder.Get()), 0);
  EXPECT_EQ(files::FreeSpace(file), -1);
}

TEST(Files, AreReadToTheirEndWhenTheyDoNotTellIt) {
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  const std::string text(30'000, 'a');
  ASSERT_EQ(write(ends[1], text.data(), text.size()), ssize_t(text.size()));
  close(ends[1]);
  EXPECT_EQ(files::Read("/proc/self/fd/" + std::to_string(ends[0])), text);
  close(ends[0]);
}

TEST(Files, KeepSecretsFromOtherAccounts) {
  const TempFolder folder;
  files::SetSaved(folder.Get());
  EXPECT_TRUE(files::WriteSecret("leaderboard", "password"));
  EXPECT_EQ(files::ReadSecret("leaderboard"), "password");
  for (const auto& entry : fs::recursive_directory_iterator(folder.Get()))
    if (entry.is_regular_file())
      EXPECT_EQ(entry.status().permissions(), fs::perms::owner_read | fs::perms::owner_write);
  EXPECT_TRUE(files::DeleteSecret("leaderboard"));
  EXPECT_EQ(files::ReadSecret("leaderboard"), std::nullopt);
  files::SetSaved({});
}

TEST(Files, LieInAFolderThatIsClosedToOtherAccountsUnlessItWasThere) {
  const TempFolder folder;
  const auto readable = fs::perms::owner_all | fs::perms::group_read | fs::perms::others_read;
  for (const fs::perms rights : {fs::perms::owner_all, readable}) {
    files::SetSaved(folder / "new/poldra/");
    EXPECT_EQ(fs::status(folder / "new/poldra").permissions(), rights);
    fs::permissions(folder / "new/poldra", readable);
  }
  fs::create_directory(folder / "usual");
  EXPECT_EQ(fs::status(folder / "new").permissions(), fs::status(folder / "usual").permissions());
  files::SetSaved({});
}

TEST(Files, BelongToOneProgramAtATime) {
  const TempFolder folder;
  const int other = open((folder / "lock").c_str(), O_RDWR | O_CREAT, 0600);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  files::SetSaved(folder.Get());
  EXPECT_FALSE(files::HoldSaved());
  close(other);
  EXPECT_TRUE(files::HoldSaved());
  files::SetSaved({});
}

}  // namespace
