#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/services/Services.hpp"
#include "game/analytics/Install.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Install.hpp"
#include "game/save/Install.hpp"
#include "game/save/SelectLoginService.hpp"
#include "game/startup/Install.hpp"
#include "game/store/Install.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/Install.hpp"
#include "tests/TempFolder.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace select_login_service_test {

using namespace game;
using engine::Conduct;
using engine::Service;
using save::SelectLoginServicePopup;

struct Base : ui::AbstractWindowManager<SelectLoginServicePopup> {
  void Show() override {}
  void Listen() override {}
};

struct LoginWindow : TouchedScreen {
  LoginWindow() {
    engine::files::SetSaved(folder.Get());
    canvas->Add<ui::UIHudInterface>();
    run.Bind<engine::Http>();
    run.Bind<engine::AppPaused>();
    engine::BindServices(run);
    store::InstallStore(run);
    save::InstallStoredData(run);
    save::InstallSave(run);
    ui::InstallUi(run);
    core::InstallCore(run);
    startup::InstallStartup(run);
    analytics::InstallAnalytics(run);
    run.Start();
    run.Initialize();
    ui::InstallUiOfScene(scene);
    windows::InstallWindowsOfScene(scene);
    save::InstallSaveOfScene(scene);
    ui::BindManager<Base>(scene);
    Get<ui::WindowsController>().Window<Base>().Fire();
    Get<ui::WindowsController>().Window<save::SelectLoginServiceManager>().Fire();
    Wait();
  }
  ~LoginWindow() override {
    engine::Scenes::Close();
    engine::files::SetSaved({});
  }

  template <class T>
  T& Get() {
    return scene.Get<T>();
  }
  void Wait() {
    run.Tick();
    Play(0.5);
  }
  engine::Object& At(const std::string& path) {
    return *Get<SelectLoginServicePopup>().Owner().At("Main/Panel/Buttons/" + path);
  }
  void Press(const std::string& button, Conduct conduct) {
    for (const Service service : {Service::Social, Service::Games})
      Get<engine::ServiceStubs>().Set(service, conduct);
    engine::Pointer::Press(At(button));
    Wait();
  }
  bool IsOpen(const std::string& text) {
    const auto& alert = Get<ui::UIAlertPopup>().Owner();
    return alert.IsActive() && alert.At("Main/Panel/Text")->Find<engine::Label>()->GetText() == text;
  }

  const TempFolder folder;
  engine::Container run, scene{&run};
};

TEST_F(LoginWindow, RestartsTheGameAfterALogin) {
  auto& data = Get<core::IDataService>();
  EXPECT_FALSE(At("GameCenter").IsActive());
  Press("Facebook", Conduct::Fail);
  EXPECT_TRUE(IsOpen("Signing in did not work. Your game goes on without it."));
  EXPECT_FALSE(data.Has("new.login.id"));
  Get<core::OnBack>().Fire();
  Wait();

  Press("PlayGames", Conduct::Agree);
  EXPECT_TRUE(IsOpen("The game starts again to load your dove."));
  EXPECT_EQ(data.GetString("new.login.id"), Get<save::LoginProxy>().PlatformManager.GetId());
  EXPECT_TRUE(data.GetString("new.login.id").starts_with("pgs_"));
  EXPECT_FALSE(At("PlayGames/Label").IsActive());
  EXPECT_TRUE(At("PlayGames/Out").IsActive());
  engine::Pointer::Press(*Get<ui::UIAlertPopup>().Owner().At("Main/Panel/Buttons/Ok"));
  EXPECT_TRUE(engine::Scenes::IsLeaving());
}

TEST_F(LoginWindow, LogsOutWithoutAWord) {
  Get<engine::ServiceStubs>().Set(Service::Social, Conduct::Agree);
  Get<save::LoginProxy>().FbManager.Login(nullptr);
  Wait();
  Press("Facebook", Conduct::Agree);
  EXPECT_FALSE(Get<save::LoginProxy>().FbManager.IsLogin());
  EXPECT_TRUE(At("Facebook/Label").IsActive());
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 2);
}

}  // namespace select_login_service_test
