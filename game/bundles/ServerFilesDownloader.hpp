// Fetches files that belong to the game.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/Routine.hpp"
#include "game/bundles/Progress.hpp"

namespace game::bundles {

/// Why a download has failed. The player reads a different text for each.
enum class DownloadErrorKind { NoInternet, NoServer, NotEnoughSpace, DiskIsFull, MayNotWrite, BadArchive };
NAMES(DownloadErrorKind, NoInternet, NoServer, NotEnoughSpace, DiskIsFull, MayNotWrite, BadArchive)

struct DownloadError : std::runtime_error {
  DownloadError(DownloadErrorKind kind, const std::string& message)
      : std::runtime_error(message), Kind(kind) {}
  DownloadErrorKind Kind;
};

struct GetFileSizeException : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Why the disk has refused to write something.
DownloadErrorKind GetWriteErrorKind();

// How long files are, in bytes, as the game's own list tells it. Nothing in the game asks for single bundles
// at present.
struct OnDemandResourcesSizeGetter {
  static int GetSize();  // all bundles together
};
struct ScriptableFileSizeGetter {
  static int GetSize(const std::string& url);  // throws when it isn't the address of a bundle
};

class ServerFilesDownloader {
 public:
  struct File {
    std::string Url;
    std::int64_t Longest = 0;  // bytes
    double IdleTimeOut = 30;   // seconds without a byte after which the download fails
  };

  /// Fetches the files into a folder one after the other, named by the last part of their addresses. If the
  /// folder has the beginning of a file, only the rest is fetched. `view` gets the progress once a frame.
  /// Raises a DownloadError on failure.
  engine::Routine StartDownload(std::vector<File> files, engine::Path folder, IProgressView& view);

 private:
  void Check(const std::string& url, const engine::HttpResponse& response) const;

  engine::Http& _http = engine::Bound();
};

}  // namespace game::bundles
