// Bundles come from the server onto the disk, and nothing else does.
#include <gmock/gmock.h>

#include <span>

#include "game/bundles/ArchiveDownloadFromServerManager.hpp"
#include "game/bundles/BundlesManager.hpp"
#include "game/bundles/ServerDownloader.hpp"
#include "tests/archive/Pack.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/startup/GameFixture.hpp"

namespace download_test {

using namespace game::bundles;
using engine::Path;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Optional;
namespace files = engine::files;

using Entries = std::vector<std::pair<std::string, std::string>>;

struct Unseen : IProgressView {
  void RefreshProgress(std::int64_t, std::int64_t, ProgressType) override {}
};

struct Download : GameFixture {
  Download() {
    Play(0.5);
    log.clear();
    for (const char* const name : {"rafts", "Android"})
      entries.emplace_back(name, engine::Zip(files::Authored("online/AssetBundles.zip")).Read(name, 1 << 20));
  }
  ~Download() override { files::SetRoom({}); }

  /// Fetches and opens the bundles. Returns what went wrong, if anything did.
  std::optional<DownloadErrorKind> Bring() {
    std::optional<DownloadErrorKind> errorKind;
    bool isDone = false;
    const auto bring = [&]() -> engine::Routine {
      try {
        co_await downloads->Fetch(view);
        co_await downloads->Open(view);
      } catch (const DownloadError& error) {
        errorKind = error.Kind;
      }
      isDone = true;
    };
    asked = server.GetRequests().size();
    engine::World::Routines().Start(nullptr, bring());
    auto& http = run.Get<engine::Http>();
    while (!isDone) {
      while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
      engine::RunFrame(0.02);
    }
    return errorKind;
  }
  /// What the last `Bring` has fetched, as "zip bytes=0-".
  std::vector<std::string> Fetched() const {
    std::vector<std::string> fetched;
    const auto requests = server.GetRequests();
    for (const std::string& request : std::span(requests).subspan(asked))
      if (request.starts_with("GET")) fetched.push_back(request.substr(request.find_last_of("./") + 1));
    return fetched;
  }
  static void Forget() {
    engine::Bundle::UnloadAll();
    std::filesystem::remove_all(BundlesManager::Folder());
  }
  static bool IsThere() { return BundlesManager::IsOpen("rafts"); }

  engine::Container& run = (Enter("Map"), engine::Scenes::RunServices());
  const std::string whole = files::Read(files::Authored("online/AssetBundles.zip")).value(),
                    descriptor = files::Read(files::Authored("online/Data")).value(),
                    half = whole.substr(0, whole.size() / 2);
  Entries entries;
  server::LocalServer& server = *run.Get<game::startup::Online>().Server();
  Unseen view;
  engine::Owned<DownloadEventsManager> events = MadeIn<DownloadEventsManager>(run);
  engine::Owned<ArchiveDownloadFromServerManager> downloads =
      MadeIn<ArchiveDownloadFromServerManager>(run, *events);
  size_t asked = 0;
};

TEST_F(Download, GoesOnWithWhatIsRight) {
  const std::string rest = "zip bytes=" + std::to_string(half.size()) + "-";
  std::string damaged = whole, damagedHalf = half;
  ++damaged[damaged.size() / 2];
  ++damagedHalf[damagedHalf.size() / 2];
  const struct {
    const char* what;
    std::string archive, descriptor;
    std::vector<std::string> fetched;
  } cases[] = {
      {"nothing", "", "", {"zip bytes=0-"}},
      {"the first one, cut short", half, "", {"Data bytes=0-", "zip bytes=0-"}},
      {"a later one, cut short", half, descriptor, {rest}},
      {"a later one, damaged since", damagedHalf, descriptor, {rest, "zip bytes=0-"}},
      {"a part of another", half, R"({"Size": -1, "Version": 1})", {"Data bytes=0-", "zip bytes=0-"}},
      {"all of it", whole, "", {}},
      {"the right length", damaged, "", {"zip bytes=0-"}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    Forget();
    for (const auto& [name, bytes] :
         {std::pair("AssetBundles.zip", each.archive), {"Data", each.descriptor}}) {
      files::Delete(files::Saved() / name);
      if (!bytes.empty()) files::Write(files::Saved() / name, bytes);
    }
    EXPECT_EQ(Bring(), std::nullopt);
    EXPECT_TRUE(IsThere());
    EXPECT_EQ(Fetched(), each.fetched);
  }
}

TEST_F(Download, ComesOnceForAllWhoAsk) {
  const auto other = MadeIn<ServerDownloader>(run, *events, *downloads);
  int done = 0, failed = 0;
  const auto load = [&] { other->LoadModules([&] { ++done; }, nullptr, [&] { ++failed; }); };
  server.SetFault({.Status = 500}, "AssetBundles.zip");
  load();
  load();
  Play(0.5);
  EXPECT_EQ(failed, 1);
  server.SetFault({}, "AssetBundles.zip");
  load();
  EXPECT_EQ(Bring(), std::nullopt);
  Play(0.5);
  load();
  EXPECT_EQ(done, 2);
  EXPECT_THAT(server.GetRequests(), testing::Contains(HasSubstr("zip bytes=")).Times(1));
}

TEST_F(Download, TellsWhatIsWrongAndWorksTheNextTime) {
  const struct {
    server::Fault fault;
    std::optional<DownloadErrorKind> why;
  } cases[] = {{{.Delay = 40}, DownloadErrorKind::NoServer},
               {{.Status = 500}, DownloadErrorKind::NoServer},
               {{.CutAnswer = true}, DownloadErrorKind::NoServer},
               {{.BrokenAnswer = "<html>"}, DownloadErrorKind::BadArchive},
               {{.WrongByte = true}, DownloadErrorKind::BadArchive},
               {{.WholeAnswer = true}, std::nullopt}};
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    Forget();
    files::Delete(BundleArchive::File());
    server.SetFault(each.fault, "AssetBundles.zip");
    EXPECT_EQ(Bring(), each.why);
    EXPECT_EQ(IsThere(), !each.why);
    server.SetFault({}, "AssetBundles.zip");
    EXPECT_EQ(Bring(), std::nullopt);
    EXPECT_TRUE(IsThere());
  }
}

TEST_F(Download, UnpacksAgainWhatWasDamagedOnTheDisk) {
  EXPECT_EQ(Bring(), std::nullopt);
  engine::Bundle::UnloadAll();
  const Path bundle = BundlesManager::Folder() / "rafts";
  files::Write(bundle, files::Read(bundle)->substr(0, 1000));
  EXPECT_FALSE(BundlesManager::Open("rafts"));
  EXPECT_EQ(Bring(), std::nullopt);
  EXPECT_TRUE(IsThere());
  EXPECT_THAT(Fetched(), IsEmpty());
}

TEST_F(Download, NeedsNetworkAndRoomOnlyForWhatIsMissing) {
  auto& http = Get<engine::Http>();
  http.SetReachability(engine::Reachability::None);
  EXPECT_THAT(Bring(), Optional(DownloadErrorKind::NoInternet));
  http.SetReachability(engine::Reachability::Local);
  files::SetRoom(300 << 20);
  EXPECT_THAT(Bring(), Optional(DownloadErrorKind::NotEnoughSpace));
  files::SetRoom(301 << 20);
  EXPECT_EQ(Bring(), std::nullopt);

  Forget();
  files::SetRoom(1000);
  EXPECT_THAT(Bring(), Optional(DownloadErrorKind::DiskIsFull));
  files::SetRoom({});
  EXPECT_EQ(Bring(), std::nullopt);

  files::SetRoom(0);
  http.SetReachability(engine::Reachability::None);
  files::Delete(BundleArchive::File());
  engine::Bundle::UnloadAll();
  EXPECT_EQ(Bring(), std::nullopt);
  EXPECT_TRUE(IsThere());
  EXPECT_THAT(Fetched(), IsEmpty());
}

TEST_F(Download, TellsAFullDiskFromOneThatMayNotBeWritten) {
  for (const Path& place : {BundleArchive::File(), BundlesManager::Folder()}) {
    Forget();
    files::Delete(BundleArchive::File());
    place == BundlesManager::Folder() ? files::Write(place, "no folder") : files::MakeFolder(place);
    EXPECT_THAT(Bring(), Optional(DownloadErrorKind::MayNotWrite)) << place;
    std::filesystem::remove(place);
  }
}

TEST_F(Download, RefusesArchivesWithAnythingStrange) {
  const auto with = [&](std::pair<std::string, std::string> more) {
    Entries all = entries;
    all.push_back(std::move(more));
    return all;
  };
  const struct {
    Entries entries;
    const char* why;
  } cases[] = {{with({"../outside", "x"}), "../outside isn't on the list"},
               {with({"islands", "x"}), "islands isn't on the list"},
               {with({"twice", entries[0].second}), "rafts is there twice"},
               {{{"rafts", std::string(1 << 20, ' ')}, entries[1]}, "rafts: is too large"},
               {{entries[1]}, "is missing"},
               {{{"rafts", "others"}, entries[1]}, "rafts is another one"}};
  const Path forged = folder / "online/AssetBundles.zip";
  files::MakeFolder(folder / "online");
  for (const auto& each : cases) {
    SCOPED_TRACE(each.why);
    Pack(forged, each.entries);
    std::string bytes = *files::Read(forged);
    for (size_t at = bytes.find("twice"); at != bytes.npos; at = bytes.find("twice"))
      bytes.replace(at, 5, "rafts");  // the library packs no name twice
    files::Write(forged, bytes);
    BundleList list = BundlesManager::List();
    list.Data.Size = static_cast<int>(bytes.size());
    Write("settings/Bundles.json", engine::ToText(list));
    engine::ForgetAssets();
    log.clear();
    EXPECT_THAT(Bring(), Optional(DownloadErrorKind::BadArchive));
    EXPECT_THAT(log, ElementsAre(HasSubstr(each.why)));
    EXPECT_FALSE(files::FolderExists(BundlesManager::Folder()) ||
                 files::Exists(files::Saved() / "../outside"));
  }
}

TEST_F(Download, IsNoneInAGameWhoseListIsLost) {
  Write("settings/Bundles.json", "");
  engine::ForgetAssets();
  EXPECT_EQ(Bring(), std::nullopt);
  EXPECT_THAT(Fetched(), IsEmpty());
}

struct FileServer : GameFixture {};

TEST_F(FileServer, IsInsideTheGameWhenTheSettingsNameOnlyOtherServers) {
  Write("settings/OnlineSettings.json", R"({"TimeUrl": "http://127.0.0.1:1/"})");
  Enter("Map");
  const game::startup::OnlineSettings& settings = Get<game::startup::Online>().Settings();
  EXPECT_EQ(settings.TimeUrl, "http://127.0.0.1:1/");
  EXPECT_THAT(settings.FileServer, testing::StartsWith("localhost:"));
}

}  // namespace download_test
