// Brings the bundles onto this disk and opens them. What already lies there counts, and only what is right,
// byte for byte: so it goes on after a power cut, and whoever has everything needs neither network nor room.
#pragma once

#include "game/bundles/BundleArchive.hpp"
#include "game/bundles/DownloadEventsManager.hpp"
#include "game/bundles/ServerFilesDownloader.hpp"
#include "game/startup/Online.hpp"

namespace game::bundles {

class ArchiveDownloadFromServerManager {
 public:
  static constexpr int NEED_SPACE = 300;  // free megabytes, before anything is fetched

  // A DownloadError ends each.
  /// Brings the archive, unless all that it holds is there. Whoever comes later waits for the first one.
  engine::Routine Fetch(IProgressView& view);
  /// Unpacks it and opens every bundle behind those that it needs. Shows no progress when they only have to
  /// be opened.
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
  std::weak_ptr<bool> _turn;  // held by whoever fetches
};

}  // namespace game::bundles
