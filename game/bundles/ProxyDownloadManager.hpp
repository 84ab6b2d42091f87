// Downloads the bundles before the player gets to what needs them: the map, islands and strangers' doves.
#pragma once

#include "game/bundles/ArchiveDownloadFromServerManager.hpp"
#include "game/bundles/OpenMap.hpp"
#include "game/core/DataService.hpp"
#include "game/map/PathwaySignals.hpp"
#include "game/ui/Action.hpp"

namespace game::map {
class MapPanelManager;
class PlayerPositionManager;
struct StartPlace;
}  // namespace game::map
namespace game::ui {
class WindowsController;
}
namespace game::windows {
class DownloadAssetsWindowManager;
}

namespace game::bundles {

class ProxyDownloadManager : private IProgressView {
 public:
  ProxyDownloadManager();

  /// Runs `action` as soon as all bundles are there. Until then the player sees how far the download is. When
  /// it fails, he reads why, and `action` never runs.
  void Prepare(ui::Action action);
  /// Whether the map couldn't be opened because bundles were missing, and hasn't been opened since.
  bool IsWaiting() const { return _isWaiting; }

 private:
  void OnOpenMap(StartLoadingCondition condition);
  void OnLeft();
  void Start();
  engine::Routine Pass();
  engine::Routine Bring();
  engine::Routine CloseProgress();
  void RefreshProgress(std::int64_t total, std::int64_t current, ProgressType type) override;

  void Refuse();
  void Tell();
  void TellAnalytics();
  void SetWaiting(bool isWaiting);

  ArchiveDownloadFromServerManager& _downloads = engine::Bound();
  DownloadEventsManager& _events = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  windows::DownloadAssetsWindowManager& _progressWindow = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  map::MapPanelManager& _mapPanel = engine::Bound();
  map::StartPlace& _startPlace = engine::Bound();
  map::PathDone& _pathDone = engine::Bound();

  engine::RunningRoutine _pass;
  ui::Action _action;  // empty while the download goes on in the background
  std::optional<DownloadErrorKind> _errorKind;
  float _progress = 0;
  double _shownSince = 0;  // when the progress window opened; 0 while it is closed
  bool _isWaiting;
};

}  // namespace game::bundles
