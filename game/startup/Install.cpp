#include "game/startup/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/Links.hpp"
#include "game/core/Loading.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/Geo.hpp"
#include "game/startup/MarkerInstaller.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/startup/Online.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/startup/PermissionPopup.hpp"
#include "game/startup/RedMarkManager.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/startup/StationPushListener.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::startup {
namespace {

void InstallAddresses(engine::Container& run) {
  run.Bind<Online, engine::script::IDelaysAnswers>();
  run.BindMethod<OnlineSettings>(
      [](engine::Container& services, const engine::Asker&) { return &services.Get<Online>().Settings(); });
  run.BindMethod<save::SaveToServerSettings>([](engine::Container& services, const engine::Asker&) {
    return &services.Get<OnlineSettings>().CloudSave;
  });
  run.BindMethod<std::string>([](engine::Container& services, const engine::Asker&) {
       return &services.Get<OnlineSettings>().TimeUrl;
     })
      .Id("TimeApiUrl");
  run.BindMethod<std::string>([](engine::Container& services, const engine::Asker&) {
       return &services.Get<OnlineSettings>().CrossPromoUrl;
     })
      .Id("CrossPromoUrl");
  run.BindMethod<std::string>([](engine::Container& services, const engine::Asker&) {
       return &services.Get<OnlineSettings>().FeedbackUrl;
     })
      .Id("FeedbackUrl");
  run.BindMethod<std::string>([](engine::Container& services, const engine::Asker&) {
       return &services.Get<Online>().Leaderboards();
     })
      .Id("LeaderboardsUrl");
}

}  // namespace

void InstallStartup(engine::Container& run) {
  InstallAddresses(run);
  run.BindInstance(engine::Asset<core::ExtraSettings>("ExtraSettings"));
  run.BindInstance(engine::Asset<SocialButtonSettings>("SocialButtonSettings"));
  run.BindInstance(engine::Asset<core::Links>("Links"));
  run.Bind<core::ZiriDezevUvevo>();
  run.Bind<Geo>();
  run.Bind<SocialManager>();
  engine::BindCopy<core::Loading>(run, {"Startup/Loading"}).AtStart();
}

void InstallStartupOfScene(engine::Container& scene) {
  scene.Bind<GameSettings>().AtStart();
  scene.Bind<StationPushListener>().AtStart();
  scene.Bind<MarkerInstaller>();
  scene.Bind<RedMarkManager>();
  engine::BindFound<core::AudioPlayer>(scene);
  engine::BindFound<MusicPlayer>(scene);
  ui::BindWindow<UIPauseView, PauseManager>(scene, "Pause");
  ui::BindWindow<PermissionPopup, PermissionPopupManager>(scene, "PermissionPopup");
}

}  // namespace game::startup
