#include "game/bundles/ProxyDownloadManager.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/World.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/windows/DownloadWindows.hpp"
#include "game/windows/OnlinePopups.hpp"
#include "game/windows/StoragePopups.hpp"

namespace game::bundles {
namespace {

constexpr const char* kWaiting = "need.show.map.button";

}  // namespace

ProxyDownloadManager::ProxyDownloadManager() : _isWaiting(_dataService.GetBool(kWaiting)) {
  engine::Bound<OpenMap>().Listen(this, &ProxyDownloadManager::OnOpenMap);
  _progressWindow.Left.Listen(this, &ProxyDownloadManager::OnLeft);
}

/// Opens the map once the bundles are there. When the game starts away from home, the map also shows where
/// the player is. When the game starts on the dove, this only fetches the bundles in the background.
void ProxyDownloadManager::OnOpenMap(StartLoadingCondition condition) {
  if (condition == StartLoadingCondition::GameStartOnDove && !_position.IsInBoat()) return Start();
  Prepare([this, condition] {
    _windows.Window<map::MapComplexManager>().Fire();
    if (condition != StartLoadingCondition::GoOnIsland) _mapPanel.MoveToPlayer();
  });
}

void ProxyDownloadManager::Prepare(ui::Action action) {
  _action = std::move(action);
  Start();
}

/// Begins a download, unless one is under way. That one goes on, and the player sees it if `_action` waits
/// for it.
void ProxyDownloadManager::Start() {
  if (!_pass.IsRunning()) _pass = engine::World::Routines().Start(nullptr, Pass());
}

/// The player has left the progress window. The download goes on in the background, so that the map opens
/// sooner the next time.
void ProxyDownloadManager::OnLeft() {
  _action = nullptr;
  _shownSince = 0;
  Refuse();
}

engine::Routine ProxyDownloadManager::Pass() {
  _errorKind.reset();
  _progress = 0;
  co_await Bring();
  if (_errorKind) TellAnalytics();
  if (!_action) co_return;
  co_await CloseProgress();
  if (_errorKind) co_await engine::NextFrame{};  // a frame later, as the scene may just be beginning
  const ui::Action action = std::exchange(_action, nullptr);
  if (!action) co_return;  // the player has just left
  if (_errorKind) co_return Refuse();
  SetWaiting(false);
  action();
}

engine::Routine ProxyDownloadManager::Bring() {
  try {
    co_await _downloads.Fetch(*this);
    if (_action) co_await _downloads.Open(*this);
  } catch (const DownloadError& error) {
    engine::LogWarning(std::string("the map has to wait: ") + error.what());
    _errorKind = error.Kind;
  }
}

void ProxyDownloadManager::RefreshProgress(std::int64_t total, std::int64_t current, ProgressType type) {
  if (type == ProgressType::Full && total > 0) {
    _progress = static_cast<float>(current) / static_cast<float>(total);
    _events.SendDownloadProgressEvent(_progress);
  }
  if (!_action) return;
  if (_shownSince == 0) {
    _windows.Window<windows::DownloadAssetsWindowManager>().Fire();
    _shownSince = engine::clock::Real();
  }
  _progressWindow.RefreshProgress(total, current, type);
}

/// Closes the progress window, but not before it can be read. Then waits until the player has closed the
/// windows that opened meanwhile.
engine::Routine ProxyDownloadManager::CloseProgress() {
  constexpr double kReadable = 0.3;  // seconds
  if (_shownSince == 0) co_return;
  const double end = std::exchange(_shownSince, 0) + kReadable;
  co_await engine::Until{[=] { return engine::clock::Real() >= end; }};
  _windows.Close<windows::DownloadAssetsWindowManager>();
  co_await engine::Until{[this] { return _windows.OpenWindows() <= 1; }};
}

/// Tells the player that the map has to wait. If he was away, he is put on the dove first, because islands
/// need the bundles.
void ProxyDownloadManager::Refuse() {
  const core::MovableMapThing dove = _position.PlayerPosition().Dove;
  SetWaiting(true);
  if (_position.IsAtHome() || dove.InMove) return _errorKind ? Tell() : void();
  _pathDone.Fire(map::PathOwner::Player, dove.Point);
  _startPlace.Fire(dove.Point, [this] { Tell(); });
}

void ProxyDownloadManager::Tell() {
  using namespace windows;
  if (_errorKind == DownloadErrorKind::NotEnoughSpace)
    _windows.Window<NotEnoughStorageSpaceWindowManager, NotEnoughStorageSpaceData>().Fire(
        {.Uid = "NotEnoughSpaceForBundles", .NeedSpace = ArchiveDownloadFromServerManager::NEED_SPACE});
  else
    _windows.Window<NoInternetWithSharkManager, NoInternetData>().Fire(
        {.Uid = "Map" + (_errorKind ? std::string(engine::NameOf(*_errorKind)) : "OnItsWay"),
         .Detail = engine::files::Saved().string()});
}

void ProxyDownloadManager::TellAnalytics() {
  if (_errorKind == DownloadErrorKind::NoInternet)
    _events.SendEventNoInternet(_progress);
  else if (_errorKind == DownloadErrorKind::NotEnoughSpace)
    _events.SendEventNotEnoughSpace(_progress);
  else if (_action)
    _events.SendEventFailedDownload(_progress);
  else
    _events.SendEventCancelDownload(_progress);
}

void ProxyDownloadManager::SetWaiting(bool isWaiting) {
  if (std::exchange(_isWaiting, isWaiting) != isWaiting) _dataService.SetBool(kWaiting, isWaiting);
}

}  // namespace game::bundles
