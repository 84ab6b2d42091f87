#include "game/bundles/ArchiveDownloadFromServerManager.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "game/bundles/BundlesManager.hpp"
#include "game/startup/Geo.hpp"

namespace game::bundles {
namespace {

/// Shows the archive's progress as 0 while a small file is fetched before it.
class ArchiveAhead : public IProgressView {
 public:
  explicit ArchiveAhead(IProgressView& view) : _view(view) {}
  void RefreshProgress(std::int64_t, std::int64_t, ProgressType) override {
    _view.RefreshProgress(BundlesManager::List().Data.Size, 0, ProgressType::Full);
  }

 private:
  IProgressView& _view;
};

}  // namespace

std::vector<std::string> ArchiveDownloadFromServerManager::Names() {
  std::vector<std::string> names;
  for (const AssetBundleData& data : BundlesManager::List().AssetBundles)
    names.push_back(data.LowerCaseFolder());
  return names;
}

/// Whether all bundles are there. A game whose list can't be read does without them.
bool ArchiveDownloadFromServerManager::HasAll() {
  const std::vector<std::string> names = Names();
  return names.empty() || (BundlesManager::IsThere(BundleList::kManifest) &&
                           std::ranges::all_of(names, BundlesManager::IsThere));
}

engine::Routine ArchiveDownloadFromServerManager::Fetch(IProgressView& view) {
  while (!_turn.expired()) co_await engine::NextFrame{};
  const auto turn = std::make_shared<bool>();
  _turn = turn;
  co_await Complete(view);
}

engine::Routine ArchiveDownloadFromServerManager::Complete(IProgressView& view) {
  bool isThere = HasAll();
  if (!isThere && engine::files::Size(BundleArchive::File()) >= BundlesManager::List().Data.Size)
    co_await CheckArchive(isThere);
  if (isThere) co_return;
  CheckDevice(ServerUrlFull(BundleArchive::kName));
  // If a part that lay here before was wrong, the whole archive is fetched once more.
  for (bool isFresh = false; !isThere && !isFresh;) {
    isFresh = !BundleArchive::CanResume();
    co_await FetchArchive(view);
    co_await CheckArchive(isThere);
  }
  if (!isThere)
    throw DownloadError(DownloadErrorKind::BadArchive, "the downloaded bundles are not those of this game");
}

/// Deletes an archive that isn't right, so that the next try begins anew.
engine::Routine ArchiveDownloadFromServerManager::CheckArchive(bool& isRight) {
  try {
    co_await BundleArchive::Check();
    isRight = true;
  } catch (const engine::ZipError& error) {
    engine::LogWarning(error.what());
    BundleArchive::Delete();
  }
}

void ArchiveDownloadFromServerManager::CheckDevice(const std::string& url) {
  if (!_http.CanReach(url)) throw DownloadError(DownloadErrorKind::NoInternet, "no network to fetch bundles");
  _events.SendEventNormalInternet(0);
  const std::int64_t space = engine::files::FreeSpace(engine::files::Saved());
  if (space >= 0 && space >> 20 <= NEED_SPACE)
    throw DownloadError(DownloadErrorKind::NotEnoughSpace, "too little room to fetch bundles");
}

/// Fetches the archive, or only its rest. A part that can't be used is deleted. Then the server is asked
/// first which archive it sends, so that next time only the rest has to come.
engine::Routine ArchiveDownloadFromServerManager::FetchArchive(IProgressView& view) {
  if (!BundleArchive::CanResume() && engine::files::Exists(BundleArchive::File())) {
    BundleArchive::Delete();
    co_await FetchDescriptor(view);
  }
  const std::int64_t size = BundlesManager::List().Data.Size;
  co_await _files.StartDownload({{.Url = ServerUrlFull(BundleArchive::kName), .Longest = size}},
                                engine::files::Saved(), view);
}

/// Fetches the size and version of the server's archive. Everything works without them, too.
engine::Routine ArchiveDownloadFromServerManager::FetchDescriptor(IProgressView& view) {
  constexpr std::int64_t kLongest = 1000;
  constexpr double kPatience = 2;  // seconds
  ArchiveAhead ahead(view);
  engine::files::Delete(engine::files::Saved() / BundleArchive::kDescriptor);
  try {
    co_await _files.StartDownload({{ServerUrlFull(BundleArchive::kDescriptor), kLongest, kPatience}},
                                  engine::files::Saved(), ahead);
  } catch (const DownloadError& error) {
    engine::LogWarning(error.what());
  }
}

engine::Routine ArchiveDownloadFromServerManager::Open(IProgressView& view) {
  if (Names().empty()) co_return;
  try {
    if (!HasAll()) co_await BundleArchive::Extract(view);
    engine::Bundle* const manifest = BundlesManager::Open(BundleList::kManifest);
    const auto needs = manifest ? manifest->FindText("AssetBundleManifest") : std::nullopt;
    const auto read = engine::FromText<engine::BundleManifest>(needs.value_or(""));
    if (!read) throw engine::DependencyError("nothing tells which bundles need others");
    for (const std::string& name : read->InOrder(Names()))
      if (!BundlesManager::Open(name)) throw engine::ZipError("the bundle " + name + " can't be opened");
  } catch (const engine::ZipWriteError& error) {
    throw DownloadError(GetWriteErrorKind(), error.what());
  } catch (const std::runtime_error& error) {
    throw DownloadError(DownloadErrorKind::BadArchive, error.what());
  }
}

std::string ArchiveDownloadFromServerManager::ServerUrlFull(const std::string& file) const {
  return "http://" + *startup::Geo::Prefix + "." + _settings.FileServer + "/Poldra/AssetBundles/Android/" +
         engine::device::Version() + "/" + file;
}

}  // namespace game::bundles
