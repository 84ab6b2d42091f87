#include "game/save/LoginProxy.hpp"

#include "engine/base/Log.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/store/Identifiers.hpp"

namespace game::save {
namespace {

constexpr const char* kSignInKey = "gc.sign.in.key";

bool IsSuccess(const engine::LoginAnswer& answer) {
  return !answer.UserId.empty() && answer.Error.empty() && !answer.Cancelled;
}

}  // namespace

void DeviceLoginManager::Load() {
  _id = _identifiers.MetricsDeviceId;
  _isLogin = !_id.empty();
}

void DeviceLoginManager::Login(OnLogin onLogin) {
  Load();
  if (onLogin) onLogin(_isLogin);
}

void DeviceLoginManager::Logout() {
  _id.clear();
  _isLogin = false;
}

AccountLoginManager::AccountLoginManager(engine::Account account, std::string prefix, std::string key)
    : _account(account), _prefix(std::move(prefix)), _key(std::move(key)) {}

void AccountLoginManager::Login(OnLogin onLogin) {
  _onLogin = std::move(onLogin);
  _logins.Login(_account, this, [this](const engine::LoginAnswer& answer) { OnAnswer(answer); });
}

void AccountLoginManager::OnAnswer(const engine::LoginAnswer& answer) {
  _isLogin = IsSuccess(answer);
  if (_isLogin) {
    _id = _prefix + answer.UserId;
    _settings.SetText(_key, _id);
  }
  _settings.Commit();
  if (const OnLogin onLogin = std::exchange(_onLogin, nullptr)) onLogin(_isLogin);
}

void AccountLoginManager::Logout() {
  _logins.Logout(_account);
  _settings.Delete(_key);
  _settings.Commit();
  _id.clear();
  _isLogin = false;
}

void AccountLoginManager::Load() {
  _id = _settings.GetText(_key);
  _isLogin = !_id.empty();
}

void GameCenterLoginManager::OnAnswer(const engine::LoginAnswer& answer) {
  _settings.SetNumber(kSignInKey, IsSuccess(answer));
  if (!IsSuccess(answer)) engine::LogError("Error in GameCenterLoginManager, error = " + answer.Error);
  AccountLoginManager::OnAnswer(answer);
}

void GameCenterLoginManager::Logout() {
  _settings.SetNumber(kSignInKey, 0);
  AccountLoginManager::Logout();
}

void GameCenterLoginManager::Load() {
  AccountLoginManager::Load();
  _isLogin = _settings.GetNumber(kSignInKey) == 1;
}

void LoginProxy::LoadAll() {
  PlatformManager.Load();
  DeviceManager.Load();
  FbManager.Load();
}

}  // namespace game::save
