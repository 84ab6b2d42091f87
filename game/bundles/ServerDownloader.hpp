// Downloads and opens all bundles without a window. Nothing in the game uses it at present.
#pragma once

#include "game/bundles/ArchiveDownloadFromServerManager.hpp"
#include "game/ui/Action.hpp"

namespace game::bundles {

class ServerDownloader : private IProgressView {
 public:
  enum class State { Idle, DownloadAssetBundles, DownloadResources, Downloaded };
  /// Gets how much there is to download, and how much of that has come.
  using OnRefresh = std::function<void(std::int64_t total, std::int64_t current)>;

  /// Calls `onDownload` when all bundles are there, or else `onError`. Does nothing during an earlier call.
  void LoadModules(ui::Action onDownload, OnRefresh onRefresh, ui::Action onError);
  State GetState() const { return _state; }

 private:
  engine::Routine Load(ui::Action onDownload, ui::Action onError);
  void RefreshProgress(std::int64_t total, std::int64_t current, ProgressType) override {
    if (_onRefresh) _onRefresh(total, current);
  }

  ArchiveDownloadFromServerManager& _downloads = engine::Bound();
  DownloadEventsManager& _events = engine::Bound();
  OnRefresh _onRefresh;
  State _state = State::Idle;
};

}  // namespace game::bundles
