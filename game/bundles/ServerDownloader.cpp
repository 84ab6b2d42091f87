#include "game/bundles/ServerDownloader.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/World.hpp"

namespace game::bundles {

void ServerDownloader::LoadModules(ui::Action onDownload, OnRefresh onRefresh, ui::Action onError) {
  if (_state == State::Downloaded) return ui::Do(onDownload);
  if (_state != State::Idle) return;
  _onRefresh = std::move(onRefresh);
  engine::World::Routines().Start(nullptr, Load(std::move(onDownload), std::move(onError)));
}

engine::Routine ServerDownloader::Load(ui::Action onDownload, ui::Action onError) {
  try {
    _state = State::DownloadAssetBundles;
    co_await _downloads.Fetch(*this);
    _state = State::DownloadResources;
    co_await _downloads.Open(*this);
    _state = State::Downloaded;
  } catch (const DownloadError& error) {
    engine::LogWarning(std::string("bundles can't be brought: ") + error.what());
    _events.SendEventFailedDownload(0);
    _state = State::Idle;
  }
  ui::Do(_state == State::Downloaded ? onDownload : onError);
}

}  // namespace game::bundles
