#include "game/save/DataService.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/D.hpp"

namespace game::save {
namespace {

template <class T>
T Parse(const std::string& key, const std::string& text) {
  if (text.empty()) return 0;
  if (const auto number = engine::ToNumber<T>(text)) return *number;
  throw NumberError(key + " holds no number: " + text);
}

}  // namespace

int IDataService::GetInt(const std::string& key, int defaultValue) const {
  return Has(key) ? Parse<int>(key, GetString(key)) : defaultValue;
}
std::int64_t IDataService::GetLong(const std::string& key, std::int64_t defaultValue) const {
  return Has(key) ? engine::ToNumber<std::int64_t>(GetString(key)).value_or(0) : defaultValue;
}
float IDataService::GetFloat(const std::string& key, float defaultValue) const {
  return Has(key) ? Parse<float>(key, GetString(key)) : defaultValue;
}
void IDataService::SetFloat(const std::string& key, float value) {
  SetString(key, engine::NumberText(value, 7));
}
bool IDataService::GetBool(const std::string& key, bool defaultValue) const {
  return Has(key) ? GetInt(key) == 1 : defaultValue;
}

bool MockDataService::Has(const std::string& key) const { return _settings.Has(key); }
std::string MockDataService::GetString(const std::string& key, const std::string& defaultValue) const {
  return _settings.GetText(key, defaultValue);
}
void MockDataService::SetString(const std::string& key, const std::string& value) {
  _settings.SetText(key, value);
}
void MockDataService::Delete(const std::string& key) {
  core::D::Log("[Pold] MockDataService Delete key =", key);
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
void MockDataService::Clear() { core::D::Log("[Pold] MockDataService Clear"); }

}  // namespace game::save
