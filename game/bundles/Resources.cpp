#include "game/bundles/Resources.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/bundles/BundlesManager.hpp"

namespace game::bundles {
namespace {

std::string BundleOf(ResourceFolders folder) { return engine::Lower(std::string(engine::NameOf(folder))); }

template <class T>
T InBundle(T (engine::Bundle::*find)(const std::string&), ResourceFolders folder, const std::string& name) {
  return BundlesManager::Get(find, BundleOf(folder), name);
}

}  // namespace

const std::vector<PrefabData>& ScriptableLoader::Get(ResourceFolders folder) {
  auto data =
      std::find_if(Prefabs.begin(), Prefabs.end(), [=](const auto& each) { return each.Folder == folder; });
  if (data == Prefabs.end()) data = Prefabs.insert(data, {folder, {}});
  if (std::find(_complete.begin(), _complete.end(), folder) != _complete.end()) return data->Prefabs;
  _complete.push_back(folder);
  for (const std::string& name : engine::TemplatesIn(std::string(engine::NameOf(folder))))
    if (std::none_of(data->Prefabs.begin(), data->Prefabs.end(),
                     [&](const auto& row) { return row.Resource == name; }))
      data->Prefabs.push_back({name, name});
  return data->Prefabs;
}

const std::vector<PrefabData>& ResourceManager::GetListPrefabs(ResourceFolders folder) {
  return engine::Asset<ScriptableLoader>("ScriptableLoader").Get(folder);
}

std::string ResourceManager::GetPath(ResourceFolders folder, const std::string& file) {
  return std::string(engine::NameOf(folder)) + "/" + file;
}

engine::Object* ResourceManager::Get(ResourceFolders folder, const std::string& resource) {
  engine::Object* const own = engine::FindTemplate(GetPath(folder, resource));
  return own ? own : InBundle(&engine::Bundle::FindTemplate, folder, resource);
}

engine::Object* ResourceManager::GetPrefab(ResourceFolders folder, const std::string& uid) {
  const auto& rows = GetListPrefabs(folder);
  if (uid.empty()) {
    engine::LogWarning(engine::Format("[ScriptableLoader] GetPrefab| Uid is null, folder=`{0}`. Check it!",
                                      std::string(engine::NameOf(folder))));
    return rows.empty() ? nullptr : Get(folder, rows.front().Resource);
  }
  const auto row =
      std::find_if(rows.begin(), rows.end(), [&](const PrefabData& each) { return each.Uid == uid; });
  return Get(folder, row == rows.end() ? uid : row->Resource);
}

std::vector<engine::Object*> ResourceManager::GetSameUidPrefabs(ResourceFolders folder,
                                                                const std::string& uid) {
  std::vector<engine::Object*> found;
  const std::string name(engine::NameOf(folder));
  bool isListed = false;
  for (const PrefabData& row : GetListPrefabs(folder)) {
    if (row.Uid != uid) continue;
    isListed = true;
    if (engine::Object* prefab = Get(folder, row.Resource))
      found.push_back(prefab);
    else
      engine::LogWarning(engine::Format("prefab in folder {0} with uid {1} does not exist", name, uid));
  }
  if (!isListed)
    engine::LogWarning(
        engine::Format("[ResourceManager] GetSameUidPrefabs can't find {0} in {1}", uid, name));
  return found;
}

engine::SpriteRef ResourceManager::GetSprite(ResourceFolders folder, const std::string& name) {
  if (engine::SpriteRef shared = engine::FindSprite(name)) return shared;
  const auto own = engine::files::Read(engine::files::Made(GetPath(folder, name) + ".png"));
  if (own) return engine::MakeSprite(name, engine::Bitmap::Decode(*own));
  return InBundle(&engine::Bundle::FindSprite, folder, name);
}

engine::ClipRef ResourceManager::GetClip(ResourceFolders folder, const std::string& name) {
  engine::ClipRef own = engine::FindClip(GetPath(folder, name));
  return own ? own : InBundle(&engine::Bundle::FindClip, folder, name);
}

void ResourceManager::Dispose(ResourceFolders folder, const std::string& resource) {
  engine::ReleaseTemplate(GetPath(folder, resource));
}

void ResourceManager::DisposeUid(ResourceFolders folder, const std::string& uid) {
  const auto& rows = GetListPrefabs(folder);
  const auto row =
      std::find_if(rows.begin(), rows.end(), [&](const PrefabData& each) { return each.Uid == uid; });
  Dispose(folder, row == rows.end() ? uid : row->Resource);
}

void ResourceManager::DisposeAllFolder(ResourceFolders folder) {
  for (const PrefabData& row : GetListPrefabs(folder)) Dispose(folder, row.Resource);
}

void ResourceManager::DisposeAll() {
  for (const auto& [folder, name] : EnumeratorsOf(ResourceFolders())) DisposeAllFolder(folder);
}

bool ResourceManager::UnloadBundle(ResourceFolders folder, bool templatesToo) {
  return BundlesManager::UnloadBundle(BundleOf(folder), templatesToo);
}

int ResourceManager::GetVersion(ResourceFolders folder) {
  const AssetBundleData* const data = BundlesManager::List().GetBundleData(BundleOf(folder));
  return data ? data->Version : -1;
}

}  // namespace game::bundles
