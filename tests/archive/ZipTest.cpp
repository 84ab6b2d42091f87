#include "engine/archive/Zip.hpp"
#include "tests/TempFolder.hpp"
#include "tests/archive/Pack.hpp"

namespace {

using namespace engine;

constexpr std::int64_t kLimit = 1000;

TEST(Zip, UnpacksOneEntryOverAnExistingFile) {
  const TempFolder folder;
  Pack(folder / "all.zip", {{"rafts", "many rafts"}, {"Rafts", "others"}, {"empty", ""}});
  files::Write(folder / "Extract/rafts", "an older and longer text");

  Zip zip(folder / "all.zip");
  ASSERT_EQ(zip.Entries().size(), 3u);
  EXPECT_EQ(zip.Entries()[0].Name, "rafts");
  EXPECT_EQ(zip.Entries()[0].Size, 10);
  zip.Unpack("rafts", folder / "Extract", 10);
  EXPECT_EQ(files::Read(folder / "Extract/rafts"), "many rafts");
  EXPECT_EQ(zip.Read("Rafts", kLimit), "others");
  EXPECT_EQ(zip.Read("empty", 0), "");
}

TEST(Zip, RefusesWhatCantBeTrusted) {
  const TempFolder folder;
  const std::string outside = folder / "outside";
  Pack(folder / "bad.zip", {{"../outside", "x"},
                            {"a/../../outside", "x"},
                            {outside, "x"},
                            {"link", "../outside"},
                            {"folder/", ""},
                            {"large", std::string(kLimit + 1, 'x')}});
  Zip zip(folder / "bad.zip");
  for (const Zip::Entry& entry : zip.Entries())
    EXPECT_THROW(zip.Unpack(entry.Name, folder / "Extract", kLimit), ZipError) << entry.Name;
  EXPECT_THROW(zip.Unpack("missing", folder / "Extract", kLimit), ZipError);
  EXPECT_FALSE(files::Exists(outside));
  EXPECT_FALSE(files::FolderExists(folder / "Extract"));
}

TEST(Zip, LeavesTheOldFileWhenTheArchiveIsDamaged) {
  const TempFolder folder;
  Pack(folder / "all.zip", {{"rafts", "many rafts"}});
  std::string bytes = *files::Read(folder / "all.zip");
  bytes[bytes.find("many")] = 'M';
  files::Write(folder / "all.zip", bytes);
  files::Write(folder / "rafts", "old");
  EXPECT_THROW(Zip(folder / "all.zip").Unpack("rafts", folder.Get(), kLimit), ZipError);
  EXPECT_EQ(files::Read(folder / "rafts"), "old");

  files::Write(folder / "all.zip", bytes.substr(0, bytes.size() / 2));
  EXPECT_THROW(Zip(folder / "all.zip"), ZipError);
  EXPECT_THROW(Zip(folder / "none.zip"), ZipError);
}

}  // namespace
