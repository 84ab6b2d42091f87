#include "game/bundles/BundlesManager.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/storage/Files.hpp"

namespace game::bundles {

engine::Bundle* BundlesManager::Open(const std::string& name) {
  auto& bundle = (*_bundles)[name];  // each change of scene ends it
  const engine::Path file = engine::files::Saved() / "Extract" / name;
  if (!bundle && engine::files::Exists(file)) bundle = engine::Bundle::Open(file);
  return bundle ? &*bundle : nullptr;
}

void BundlesManager::TellMissing(const std::string& bundleName, const std::string& objectName) {
  engine::LogError(engine::Format("Can't get bundle=`{0}` objectName=`{1}`", bundleName, objectName));
}

}  // namespace game::bundles
