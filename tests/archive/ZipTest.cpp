#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include "engine/archive/Zip.hpp"
#include "tests/TempFolder.hpp"

namespace {

using namespace engine;

constexpr std::int64_t kLimit = 1000;

void Pack(const Path& file, const std::vector<std::pair<std::string, std::string>>& entries) {
  zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, bytes] : entries) {
    zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
    const zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
    const zip_uint32_t kind = name == "link" ? S_IFLNK : S_IFREG;
    zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, (kind | 0644) << 16);
  }
  ASSERT_EQ(zip_close(archive), 0);
}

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
