#include "game/bundles/BundlesManager.hpp"

#include "engine/base/Checksum.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"

namespace game::bundles {

const BundleList& BundlesManager::List() { return engine::Asset<BundleList>("Bundles"); }

engine::Bundle* BundlesManager::Open(const std::string& name) {
  auto& bundle = (*_bundles)[name];  // null after each change of scene
  if (!bundle && IsThere(name)) bundle = engine::Bundle::Open(Folder() / name);
  return bundle ? &*bundle : nullptr;
}

bool BundlesManager::IsThere(const std::string& name) {
  if (IsOpen(name)) return true;
  const AssetBundleData* const data = List().FindEntry(name);
  if (!data || engine::files::Size(Folder() / name) != data->Size) return false;
  return engine::Checksum(engine::files::Read(Folder() / name).value_or("")) == data->Checksum;
}

bool BundlesManager::UnloadBundle(const std::string& name, bool templatesToo) {
  if (!IsOpen(name)) return false;
  (*_bundles)[name]->Unload(templatesToo);
  return true;
}

void BundlesManager::TellMissing(const std::string& bundleName, const std::string& objectName) {
  engine::LogError(engine::Format("Can't get bundle=`{0}` objectName=`{1}`", bundleName, objectName));
}

}  // namespace game::bundles
