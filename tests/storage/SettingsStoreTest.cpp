#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

#include "engine/base/Log.hpp"
#include "engine/base/StartupError.hpp"
#include "engine/storage/Database.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "tests/SmallDisk.hpp"
#include "tests/TempFolder.hpp"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(SettingsStore, KeepsTextsAndNumbersBetweenRuns) {
  const TempFolder folder;
  {
    SettingsStore store(folder / "new/settings.db");
    store.SetText("name", "Zoë");
    store.SetNumber("forever", INT64_MAX);
    store.SetText("gone", "soon");
    EXPECT_TRUE(store.Commit());
    store.Delete("gone");
    store.SetText("empty", "");
    store.SetText("name", "Ada \" ' \n");
  }
  SettingsStore store(folder / "new/settings.db");
  EXPECT_THAT(store.Keys(), ElementsAre("name", "forever", "empty"));
  EXPECT_EQ(store.GetText("name"), "Ada \" ' \n");
  EXPECT_EQ(store.GetNumber("forever"), INT64_MAX);
  EXPECT_EQ(store.GetText("empty", "missing"), "");
  EXPECT_EQ(store.GetText("gone", "missing"), "missing");
  EXPECT_EQ(store.GetNumber("name", 7), 7);
}

TEST(SettingsStore, KeepsEveryFinishedCommitOfAKilledGame) {
  for (const int killedAfter : {1, 250, 700}) {
    const TempFolder folder;
    int finished[2];
    ASSERT_EQ(pipe(finished), 0);
    const pid_t game = fork();
    if (game == 0) {
      SettingsStore store(folder / "settings.db");
      for (int number = 1;; ++number) {
        store.SetNumber("commit " + std::to_string(number), number);
        store.SetText("last", std::to_string(number));
        if (!store.Commit() || write(finished[1], &number, sizeof number) < 0) _exit(1);
      }
    }
    close(finished[1]);
    int last = 0;
    while (last < killedAfter) ASSERT_EQ(read(finished[0], &last, sizeof last), sizeof last);
    kill(game, SIGKILL);
    int status = 0;
    waitpid(game, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status)) << "the game had ended before";
    while (read(finished[0], &last, sizeof last) == sizeof last) {
    }
    close(finished[0]);

    SettingsStore store(folder / "settings.db");
    const int count = std::stoi(store.GetText("last"));
    EXPECT_GE(count, last);
    EXPECT_EQ(store.Keys().size(), count + 1u);
    for (int number = 1; number <= count; ++number)
      ASSERT_EQ(store.GetNumber("commit " + std::to_string(number)), number);
  }
}

/// A power cut can take the log of the last commits away, as it needn't be on the disk yet.
TEST(SettingsStore, KeepsInItsFileWhatHasSettled) {
  const TempFolder folder;
  SettingsStore store(folder / "settings.db");
  const auto inFile = [&folder] {
    std::filesystem::copy_file(folder / "settings.db", folder / "cut.db",
                               std::filesystem::copy_options::overwrite_existing);
    return SettingsStore(folder / "cut.db").GetText("paid");
  };
  store.SetText("paid", "yes");
  EXPECT_TRUE(store.Commit());
  EXPECT_EQ(inFile(), "");
  EXPECT_TRUE(store.FlushToDisk());
  EXPECT_EQ(inFile(), "yes");
}

TEST(SettingsStore, GoesOnFromItsBackupWhenItIsDamaged) {
  const TempFolder folder;
  const Path file = folder / "settings.db";
  {
    SettingsStore store(file);
    for (int number = 0; number < 2000; ++number) store.SetText("key " + std::to_string(number), "a value");
  }
  std::string torn = *files::Read(file);
  std::fill(torn.begin() + 8192, torn.begin() + 16384, 'x');

  std::string saved;  // "" until the store was opened again, which makes the backup
  for (const std::string& damaged : {torn, std::string("no database at all")}) {
    files::Write(file, damaged);
    {
      SettingsStore store(file);
      EXPECT_EQ(files::Read(store.DamagedFile()), damaged);
      EXPECT_EQ(store.GetText("key"), saved);
      EXPECT_FALSE(store.Has("key 0"));
      store.SetText("key", "anew");
    }
    const SettingsStore again(file);
    EXPECT_EQ(again.GetText("key"), saved = "anew");
    EXPECT_EQ(again.DamagedFile(), "");
  }
  files::Write(file, torn);
  files::Write(folder / "settings.db.copy", torn);
  EXPECT_THAT(SettingsStore(file).Keys(), IsEmpty());
}

TEST(SettingsStore, GoesOnFromItsBackupWhenItIsGone) {
  const TempFolder folder;
  const Path file = folder / "settings.db", log = folder / "settings.db-wal";
  SettingsStore(file).SetText("key", "saved");
  std::string left;  // the log that a killed game leaves
  {
    SettingsStore store(file);
    store.SetText("key", "later");
    store.Commit();
    left = *files::Read(log);
  }
  files::Delete(file);
  files::Write(log, left);
  const SettingsStore store(file);
  EXPECT_EQ(store.GetText("key"), "saved") << "its pages and those of the log don't fit together";
  EXPECT_NE(store.DamagedFile(), "") << "or nobody would ask the cloud for what is newer";
}

/// The log of a small store has all its pages, so it also seems to fit other files.
TEST(SettingsStore, TakesWhatWasPutBackBesideTheLogOfAKilledGame) {
  for (const int keys : {1, 2000}) {
    const TempFolder folder;
    const Path file = folder / "settings.db", log = folder / "settings.db-wal";
    const auto play = [&](const std::string& life) {
      SettingsStore store(file);
      for (int number = 0; number < keys; ++number) store.SetText("key " + std::to_string(number), life);
      store.Commit();
      store.FlushToDisk();
      store.SetText("last", life);
      store.Commit();
      return *files::Read(log);
    };
    play("earlier");
    std::string earlier = *files::Read(file);
    const std::string left = play("later");
    for (const char* const from : {"this game", "an older one"}) {
      files::Write(file, earlier);
      files::Write(log, left);
      const SettingsStore store(file);
      EXPECT_EQ(store.GetText("key " + std::to_string(keys - 1)), "earlier") << keys << " keys from " << from;
      EXPECT_EQ(store.GetText("last"), "earlier");
      EXPECT_EQ(store.DamagedFile(), "");
      earlier.replace(60, 12, 12, '\0');  // an older game gave the file neither a sum nor a number
    }
  }
}

TEST(SettingsStore, TakesWhatWasPutBackBesideTheLogOfAnOlderGame) {
  const TempFolder folder;
  {
    SettingsStore store(folder / "settings.db");
    for (int number = 0; number < 1000; ++number)
      store.SetText("key " + std::to_string(number), "a long life");
  }
  Database killed(folder / "new.db", "CREATE TABLE settings(place INTEGER PRIMARY KEY, key TEXT, value)");
  killed.Run("PRAGMA application_id = 0");
  files::Write(folder / "settings.db-wal", *files::Read(folder / "new.db-wal"));
  EXPECT_EQ(SettingsStore(folder / "settings.db").GetText("key 999"), "a long life");
}

TEST(SettingsStore, NoticesALetterThatHasChangedByItself) {
  const TempFolder folder;
  const Path file = folder / "settings.db";
  const auto change = [&](std::string_view from, std::string_view to) {
    std::string bytes = *files::Read(file);
    for (size_t at = bytes.find(from); at != bytes.npos; at = bytes.find(from, at))
      bytes.replace(at, from.size(), to);
    files::Write(file, bytes);
  };
  SettingsStore(file).SetText("Player", "rich");
  change("Player", "Plaxer");
  EXPECT_TRUE(SettingsStore(file).Has("Plaxer"));  // there is no backup yet
  change("Plaxer", "Player");
  {
    SettingsStore store(file);
    store.SetNumber("Level", 7);
    store.Commit();
    store.Delete("Level");
  }
  for (const auto& [from, to] : {std::pair("Player", "Plaxer"), std::pair("rich", "rixh")}) {
    change(from, to);
    const SettingsStore store(file);
    EXPECT_EQ(store.GetText("Player"), "rich");
    EXPECT_NE(store.DamagedFile(), "");
  }
  for (const char* const backup : {"no database at all", ""}) {
    files::Write(folder / "settings.db.copy", backup);
    change("rich", "rixh");
    EXPECT_EQ(SettingsStore(file).GetText("Player"), "rixh") << "better than nothing";
    change("rixh", "rich");
  }
  Database(file).Run("PRAGMA user_version = 0");  // as an older game leaves the file
  change("rich", "rixh");
  EXPECT_EQ(SettingsStore(file).GetText("Player"), "rixh");
}

TEST(SettingsStore, GoesOnFromTheLastBackupThatWasRenewed) {
  const TempFolder folder;
  const Path file = folder / "settings.db";
  const auto isWhole = [](const std::string&, const std::string& text) { return text != "torn"; };
  SettingsStore(file).SetText("gold", "none");
  {
    SettingsStore store(file, isWhole);
    store.SetText("gold", "bought");
    store.Commit();
    EXPECT_TRUE(store.RenewBackup());
    store.SetText("gold", "torn");
    store.Commit();
    EXPECT_FALSE(store.RenewBackup());
  }
  files::Write(file, "no database at all");
  EXPECT_EQ(SettingsStore(file, isWhole).GetText("gold"), "bought");
}

TEST(SettingsStore, KeepsItsBackupUntilItIsNeeded) {
  const TempFolder folder;
  const Path file = folder / "settings.db", backup = folder / "settings.db.copy";
  SettingsStore(file).SetText("key", "value");
  SettingsStore{file};
  const std::string whole = *files::Read(backup);
  files::Write(file, "no database at all");
  files::MakeFolder(folder / "settings.db.new");  // nothing can be written there, as on a full disk
  EXPECT_THROW(SettingsStore{file}, DatabaseError);
  EXPECT_EQ(files::Read(file), "no database at all");
  EXPECT_EQ(files::Read(backup), whole);
  std::filesystem::remove(folder / "settings.db.new");

  Database(folder / "other.db").Run("CREATE TABLE settings(name)");
  for (const std::string& damaged : {std::string(), *files::Read(folder / "other.db")}) {
    files::Write(file, damaged);
    const SettingsStore store(file);
    EXPECT_EQ(store.GetText("key"), "value");
    EXPECT_EQ(files::Read(store.DamagedFile()), damaged);
  }
}

TEST(SettingsStore, LeavesAStoreAloneThatAnotherGameHolds) {
  const TempFolder folder;
  SettingsStore first(folder / "settings.db");
  first.SetText("key", "value");
  EXPECT_THROW(SettingsStore(folder / "settings.db"), DatabaseError);
  EXPECT_TRUE(first.Commit());
}

TEST(SettingsStore, WritesOfALongTextWhatHasChanged) {
  const auto written = [] {
    std::ifstream counts("/proc/self/io");
    std::string name;
    for (long long bytes; counts >> name >> bytes;)
      if (name == "wchar:") return bytes;
    return 0LL;
  };
  const TempFolder folder;
  SettingsStore store(folder / "settings.db");
  std::string text(1 << 20, 'a');
  store.SetText("long", text);
  EXPECT_TRUE(store.Commit());
  while (store.IsBusy()) usleep(1000);
  const long long before = written();
  text[text.size() / 2] = 'b';
  store.SetText("long", text);
  EXPECT_TRUE(store.Commit());
  EXPECT_LT(written() - before, 1 << 16);
}

TEST(SettingsStore, NamesAFileThatMayNotBeWritten) {
  const TempFolder folder;
  const Path file = folder / "settings.db";
  SettingsStore(file).SetText("key", "value");
  chmod(folder.Get().c_str(), 0777);
  chmod(file.c_str(), 0444);
  const uid_t usual = geteuid();
  constexpr uid_t kNobody = 65534;
  ASSERT_TRUE(usual != 0 || seteuid(kNobody) == 0) << "an administrator may write everywhere";
  std::string named;
  try {
    const SettingsStore store(file);
  } catch (const StartupError& failure) {
    named = failure.Detail;
  }
  ASSERT_EQ(seteuid(usual), 0);
  EXPECT_EQ(named, file.string());
}

TEST(SettingsStore, SavesOnAndOnWhereThereIsRoomForFewSaves) {
  const TempFolder folder;
  const SmallDisk disk(256 << 10);
  SettingsStore store(folder / "settings.db");
  for (int number = 0; number < 100; ++number) {
    store.SetText("player", std::string(50'000, char('a' + number % 26)));
    ASSERT_TRUE(store.Commit()) << number;
  }
}

TEST(SettingsStore, TriesAgainWhatAFullDiskRefused) {
  const TempFolder folder;
  const std::string large(1 << 20, 'a');
  {
    SettingsStore store(folder / "settings.db");
    store.SetText("large", large);
    {
      const SmallDisk disk(1 << 16);
      EXPECT_FALSE(store.Commit());
    }
    EXPECT_TRUE(store.Commit());
  }
  EXPECT_EQ(SettingsStore(folder / "settings.db").GetText("large"), large);
}

}  // namespace
