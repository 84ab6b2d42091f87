// Downloads the archive of all bundles, unpacks it and opens the bundles. A player who has all of them needs
// neither a network nor free space on the disk.
#pragma once

#include "game/bundles/BundleArchive.hpp"
#include "game/bundles/DownloadEventsManager.hpp"
#include "game/bundles/ServerFilesDownloader.hpp"
#include "game/startup/Online.hpp"

namespace game::bundles {

class ArchiveDownloadFromServerManager {
 public:
  static constexpr int NEED_SPACE = 300;  // megabytes that must be free before anything is fetched

  // `Fetch` and `Open` raise a DownloadError when the bundles can't be had.
  /// Fetches the archive, unless all of its bundles are there. A second call waits until the first one has
  /// ended.
  engine::Routine Fetch(IProgressView& view);
  /// Unpacks the archive and opens every bundle, each after those that it needs. Shows no progress when they
  /// only have to be opened.
  engine::Routine Open(IProgressView& view);

 private:
  static std::vector<std::string> Names();
  static bool HasAll();

  engine::Routine Complete(IProgressView& view);
  engine::Routine CheckArchive(bool& isRight);
  engine::Routine FetchArchive(IProgressView& view);
  engine::Routine FetchDescriptor(IProgressView& view);
  void CheckDevice(const std::string& url);
  std::string ServerUrlFull(const std::string& file) const;

  ServerFilesDownloader _files;
  engine::Http& _http = engine::Bound();
  const startup::OnlineSettings& _settings = engine::Bound();
  DownloadEventsManager& _events = engine::Bound();
  std::weak_ptr<bool> _turn;  // held by the call that fetches
};

}  // namespace game::bundles
