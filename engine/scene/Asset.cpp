#include "engine/scene/Asset.hpp"

#include <unordered_map>

#include "engine/base/Log.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/Tables.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

auto& Assets() {
  static auto& assets = *new std::unordered_map<std::string, std::shared_ptr<void>>;
  return assets;
}

}  // namespace

std::unique_ptr<JsonReader> OpenAsset(const std::string& name) {
  const std::string file = "settings/" + name + ".json";
  auto json = ReadAuthored(file);
  if (!json) {
    LogWarning("no settings in " + file);
    return nullptr;
  }
  auto data = StrictData(std::move(*json), file);
  data->misnamed.emplace();
  data->findAuthor = [=, &filled = data->root](const std::string& place) {
    const auto written = ParseAuthored(*files::Read(files::Authored(file)), file, [](const std::string&) {});
    return FindRow(*written, filled, place);
  };
  return std::make_unique<JsonReader>(std::move(data));
}

std::shared_ptr<void> ShareAsset(const std::string& key, const std::function<std::shared_ptr<void>()>& load) {
  if (const auto found = Assets().find(key); found != Assets().end()) return found->second;
  const std::shared_ptr<void> asset = load();  // may ask for other assets
  return Assets().emplace(key, asset).first->second;
}

void ForgetAssets() { Assets().clear(); }

}  // namespace engine
