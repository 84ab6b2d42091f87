#include "game/core/DataService.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/D.hpp"

namespace game::core {

template <class T>
T IDataService::GetNumber(const std::string& key, T absent, T unreadable) const {
  if (!Has(key)) return absent;
  const std::string text = GetString(key);
  if (text.empty()) return 0;
  if (const auto number = engine::ToNumber<T>(text)) return *number;
  KeepUnreadable(key);
  return unreadable;
}

int IDataService::GetInt(const std::string& key, int defaultValue) const {
  return GetNumber(key, defaultValue, defaultValue);
}
std::int64_t IDataService::GetLong(const std::string& key, std::int64_t defaultValue) const {
  return GetNumber<std::int64_t>(key, defaultValue, 0);
}
float IDataService::GetFloat(const std::string& key, float defaultValue) const {
  return GetNumber(key, defaultValue, defaultValue);
}
void IDataService::SetFloat(const std::string& key, float value) {
  SetString(key, engine::NumberText(value, 7));
}
bool IDataService::GetBool(const std::string& key, bool defaultValue) const {
  return GetInt(key, defaultValue) == 1;
}

bool MockDataService::Has(const std::string& key) const { return _settings.Has(key); }
std::string MockDataService::GetString(const std::string& key, const std::string& defaultValue) const {
  return _settings.GetText(key, defaultValue);
}
void MockDataService::SetString(const std::string& key, const std::string& value) {
  _settings.SetText(key, value);
}
void MockDataService::Delete(const std::string& key) {
  D::Log("[Pold] MockDataService Delete key =", key);
  _settings.Delete(key);
}
void MockDataService::Save(bool) { _settings.Commit(); }
void MockDataService::Load(std::function<void(LoadState)> onLoad) {
  if (onLoad) onLoad(LoadState::SUCCESS);
}
void MockDataService::KeepUnreadable(const std::string& key) const {
  const std::string aside = key + kUnreadable, text = GetString(key);
  if (GetString(aside) == text) return;
  _settings.SetText(aside, text);
  engine::LogError(key + " can't be read whole; what was stored is kept as " + aside);
}
void MockDataService::Clear() { D::Log("[Pold] MockDataService Clear"); }

}  // namespace game::core
