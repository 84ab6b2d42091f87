#include "game/bundles/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/bundles/ProxyDownloadManager.hpp"
#include "game/bundles/ServerDownloader.hpp"

namespace game::bundles {

void InstallBundlesOfScene(engine::Container& scene) {
  scene.Bind<OpenMap>();
  scene.Bind<DownloadEventsManager>();
  scene.Bind<ArchiveDownloadFromServerManager>();
  scene.Bind<ProxyDownloadManager>().AtStart();
  scene.Bind<ServerDownloader>();
}

}  // namespace game::bundles
