// Who the player is to the cloud save: the id of this device, and two logins by which the saves of the
// player's other devices are found.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Container.hpp"
#include "engine/services/Logins.hpp"

namespace engine {
class SettingsStore;
}
namespace game::store {
class Identifiers;
}

namespace game::save {

enum class LoginService { none, facebook, google, gamecenter };
NAMES(LoginService, none, facebook, google, gamecenter)

using OnLogin = std::function<void(bool)>;

struct ILoginManager {
  virtual ~ILoginManager() = default;
  virtual LoginService Service() const = 0;
  virtual const std::string& GetId() const = 0;  // empty before `Load` and after a logout
  virtual bool IsLogin() const = 0;
  /// When `Login` is called again before the answer, only the last `onLogin` is called.
  virtual void Login(OnLogin onLogin) = 0;
  virtual void Logout() = 0;
  virtual void Load() = 0;
};

/// Logs in with the device's id, at once. The login fails as long as the id hasn't arrived.
class DeviceLoginManager : public ILoginManager {
 public:
  LoginService Service() const override { return LoginService::none; }
  const std::string& GetId() const override { return _id; }
  bool IsLogin() const override { return _isLogin; }
  void Login(OnLogin onLogin) override;
  void Logout() override;
  void Load() override;

 private:
  store::Identifiers& _identifiers = engine::Bound();
  std::string _id;
  bool _isLogin = false;
};

/// An account at another company's service. Its id lies in the settings but is no part of the save, so it
/// stays when a save from the cloud takes the place of the local one.
class AccountLoginManager : public ILoginManager, public engine::Alive {
 public:
  const std::string& GetId() const override { return _id; }
  bool IsLogin() const override { return _isLogin; }
  /// A failed login leaves the earlier id as it was.
  void Login(OnLogin onLogin) override;
  void Logout() override;
  void Load() override;

 protected:
  AccountLoginManager(engine::Account account, std::string prefix, std::string key);
  virtual void OnAnswer(const engine::LoginAnswer& answer);

  engine::SettingsStore& _settings = engine::Bound();
  bool _isLogin = false;

 private:
  engine::Logins& _logins = engine::Bound();
  const engine::Account _account;
  const std::string _prefix, _key;
  std::string _id;
  OnLogin _onLogin;
};

struct FacebookLoginManager : AccountLoginManager {
  LoginService Service() const override { return LoginService::facebook; }
  FacebookLoginManager() : AccountLoginManager(engine::Account::Social, "fb_", "fb.id.key") {}
};

struct PlayGameServicesLoginManager : AccountLoginManager {
  LoginService Service() const override { return LoginService::google; }
  PlayGameServicesLoginManager() : AccountLoginManager(engine::Account::Games, "pgs_", "pgs.id.key") {}
};

/// Takes the place of `PlayGameServicesLoginManager` on iOS.
class GameCenterLoginManager : public AccountLoginManager {
 public:
  GameCenterLoginManager() : AccountLoginManager(engine::Account::Games, "gc_", "gc.id.key") {}

  LoginService Service() const override { return LoginService::gamecenter; }
  void Logout() override;
  void Load() override;

 private:
  void OnAnswer(const engine::LoginAnswer& answer) override;
};

struct MockLoginData {
  std::string Id;
  bool IsSuccess = false;
};

/// Answers at once, with the data that it was given. Nothing in the game uses it at present.
class MockLoginManager : public ILoginManager {
 public:
  explicit MockLoginManager(MockLoginData data) : _data(std::move(data)) {}

  LoginService Service() const override { return LoginService::none; }
  const std::string& GetId() const override { return _data.Id; }
  bool IsLogin() const override { return _data.IsSuccess; }
  void Login(OnLogin onLogin) override {
    if (onLogin) onLogin(_data.IsSuccess);
  }
  void Logout() override { _data = {}; }
  void Load() override {}

 private:
  MockLoginData _data;
};

/// All logins of the player. `GetId`, `IsLogin`, `Login` and `Logout` are only for the device's login.
class LoginProxy {
 public:
  const std::string& GetId() const { return DeviceManager.GetId(); }
  bool IsLogin() const { return DeviceManager.IsLogin(); }
  void Login(OnLogin onLogin) { DeviceManager.Login(std::move(onLogin)); }
  void Logout() { DeviceManager.Logout(); }
  void LoadAll();

  ILoginManager& PlatformManager = engine::Bound("platform");
  ILoginManager& DeviceManager = engine::Bound("device");
  ILoginManager& FbManager = engine::Bound("fb");
};

}  // namespace game::save
