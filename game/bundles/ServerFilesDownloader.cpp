#include "game/bundles/ServerFilesDownloader.hpp"

#include "engine/base/Numbers.hpp"
#include "game/bundles/BundlesManager.hpp"

namespace game::bundles {

/// A disk with room for the archive and all that is in it isn't full.
DownloadErrorKind GetWriteErrorKind() {
  const std::int64_t space = engine::files::FreeSpace(engine::files::Saved());
  const std::int64_t all = BundlesManager::List().Data.Size + OnDemandResourcesSizeGetter::GetSize();
  return space > all ? DownloadErrorKind::MayNotWrite : DownloadErrorKind::DiskIsFull;
}

int OnDemandResourcesSizeGetter::GetSize() { return BundlesManager::List().AssetBundlesFullSize; }

int ScriptableFileSizeGetter::GetSize(const std::string& url) {
  const std::string name = url.substr(url.rfind('/') + 1);
  for (const AssetBundleData& bundle : BundlesManager::List().AssetBundles)
    if (engine::NameOf(bundle.Folder) == name) return bundle.Size;
  throw GetFileSizeException("Can't take size url in scriptableLoader url = " + url);
}

engine::Routine ServerFilesDownloader::StartDownload(std::vector<File> files, engine::Path folder,
                                                     IProgressView& view) {
  std::int64_t total = 0, done = 0;
  for (const File& file : files) {
    const engine::HttpCall call =
        _http.Send({.Url = file.Url, .Method = engine::HttpMethod::Head, .IdleTimeOut = file.IdleTimeOut});
    while (!call.IsDone()) {
      view.RefreshProgress(file.Longest, 0, ProgressType::Full);
      co_await engine::NextFrame{};
    }
    Check(file.Url, call.Response());
    const auto size = engine::ToNumber<std::int64_t>(call.Response().Header("Content-Length")).value_or(0);
    if (size > file.Longest) throw DownloadError(DownloadErrorKind::BadArchive, file.Url + " is too long");
    total += size;
  }
  for (const File& file : files) {
    const engine::Path copy = folder / file.Url.substr(file.Url.rfind('/') + 1);
    const engine::HttpCall call = _http.Send(
        {.Url = file.Url, .File = copy, .LongestFile = file.Longest, .IdleTimeOut = file.IdleTimeOut});
    while (!call.IsDone()) {
      view.RefreshProgress(total, done + call.FileStart() + call.Received(), ProgressType::Full);
      co_await engine::NextFrame{};
    }
    Check(file.Url, call.Response());
    done += engine::files::Size(copy);
    view.RefreshProgress(total, done, ProgressType::Full);
  }
}

void ServerFilesDownloader::Check(const std::string& url, const engine::HttpResponse& response) const {
  if (!response.IsError()) return;
  throw DownloadError(response.IsUnwritten   ? GetWriteErrorKind()
                      : !_http.CanReach(url) ? DownloadErrorKind::NoInternet
                                             : DownloadErrorKind::NoServer,
                      response.Error);
}

}  // namespace game::bundles
