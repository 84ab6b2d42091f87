#include <gmock/gmock.h>

#include <set>

#include "engine/base/Clock.hpp"
#include "game/save/FileDatabase.hpp"
#include "server/LocalServer.hpp"
#include "tests/TempFolder.hpp"
#include "tests/container/MadeOf.hpp"

namespace file_database_test {

using namespace game::save;
using testing::HasSubstr;
using testing::Not;

struct CachedFiles : testing::Test {
  CachedFiles() {
    engine::files::SetSaved(folder.Get());
    engine::clock::Detach(engine::clock::kUnixEpoch);
    Restart();
  }
  ~CachedFiles() override {
    engine::clock::Reset();
    engine::files::SetSaved({});
  }
  void Restart() { files.emplace(); }

  /// What a loader has brought once every request is answered, or "nothing".
  std::string Load(const FileItem& item) {
    FileLoader loader(*files, http, *reachability, item);
    std::string told = "nothing";
    loader.Callback = [&](const std::string& data) { told = data; };
    loader.Load();
    while (http.IsBusy()) http.Poll(0.1);
    EXPECT_EQ(loader.IsDone(), told != "nothing");
    return told;
  }
  std::set<std::string> Stored() const {
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(folder / "Files"))
      names.insert(file.path().filename());
    return names;
  }

  const TempFolder folder;
  engine::Http http;
  const engine::Owned<ApplicationInternetReachability> reachability =
      MadeOf<ApplicationInternetReachability>(http);
  server::LocalServer server;
  const std::string url = server.GetAddresses().GeoUrl;
  std::optional<FileDatabase> files;
};

TEST_F(CachedFiles, ComeBackFromTheirScramble) {
  std::string bytes;
  for (int byte = 0; byte < 1000; ++byte) bytes += static_cast<char>(byte * 7);
  FileItem item{.Url = "http://a/b", .Encrypted = true};
  EXPECT_TRUE(files->Save(item, bytes));
  for (const std::string& name : Stored()) {
    const std::string stored = *engine::files::Read(folder / "Files" / name);
    EXPECT_NE(stored, bytes);
    EXPECT_THAT(stored, Not(HasSubstr("http")));
  }
  Restart();
  ASSERT_TRUE(files->Cached("http://a/b"));
  EXPECT_EQ(files->Load(*files->Cached("http://a/b")), bytes);
}

TEST_F(CachedFiles, KeepTheirEntryWhenTheyAreStoredAgain) {
  EXPECT_TRUE(files->Save("a", 2, "x", false));
  EXPECT_TRUE(files->Save("a", "y"));
  EXPECT_TRUE(files->Cached("a", 2));
  EXPECT_FALSE(files->Cached("a", 1));
  EXPECT_EQ(files->Load(*files->Cached("a")), "y");
  engine::files::Delete(folder / "Files" / files->Cached("a")->File);
  EXPECT_FALSE(files->Exists("a"));
}

TEST_F(CachedFiles, ExpireAfterTheirLifetime) {
  FileItem brief{.Url = "brief", .Lifetime = 3600}, lasting{.Url = "lasting"}, lost{.Url = "lost"};
  for (FileItem* item : {&brief, &lasting, &lost}) files->Save(*item, "x");
  engine::files::Delete(folder / "Files" / lost.File);
  engine::clock::Advance(3600);
  Restart();
  EXPECT_TRUE(files->Cached("brief"));
  EXPECT_FALSE(files->Cached("lost"));
  engine::clock::Advance(1);
  Restart();
  EXPECT_FALSE(files->Cached("brief"));
  EXPECT_TRUE(files->Cached("lasting"));
  EXPECT_FALSE(Stored().contains(brief.File));
}

TEST_F(CachedFiles, AreLoadedAnewWhenTheyCanBe) {
  server.SetFault({.Status = 404});
  EXPECT_EQ(Load({.Url = url}), "nothing");
  server.SetFault({.BrokenAnswer = "first"});
  EXPECT_EQ(Load({.Url = url, .Encrypted = true}), "first");
  server.SetFault({.BrokenAnswer = "second"});
  EXPECT_EQ(Load({.Url = url}), "second");
  server.SetFault({.CutAnswer = true});
  EXPECT_EQ(Load({.Url = url}), "second");
  http.SetReachability(engine::Reachability::None);
  Restart();
  EXPECT_EQ(Load({.Url = url}), "second");

  http.SetReachability(std::nullopt);
  EXPECT_EQ(Load({.Url = url, .Version = 2}), "nothing");  // the older file doesn't count
  const size_t before = Stored().size();
  server.SetFault({.BrokenAnswer = "third"});
  EXPECT_EQ(Load({.Url = url, .Version = 2}), "third");
  EXPECT_EQ(Stored().size(), before);
  EXPECT_EQ(files->Cached(url)->Version, 2);
}

TEST_F(CachedFiles, BeginAnewWithoutTheirIndex) {
  FileItem item{.Url = "a"};
  files->Save(item, "x");
  for (const std::string& name : Stored())
    if (name != item.File) engine::files::Write(folder / "Files" / name, "broken");
  Restart();
  EXPECT_FALSE(files->Cached("a"));
}

}  // namespace file_database_test
