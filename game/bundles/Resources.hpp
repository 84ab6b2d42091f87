// Finds templates, sprites and sounds by their folder and name. What the game itself lacks is taken from the
// downloaded bundle of that folder.
#pragma once

#include <string>
#include <vector>

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/scene/Template.hpp"
#include "game/bundles/BundleList.hpp"

namespace game::bundles {

struct PrefabData {
  std::string Uid;       // what code asks for; several templates may share a uid
  std::string Resource;  // the template's name in the folder
  FIELDS(PrefabData, Uid, Resource)
};

/// Lists the templates of each folder with their uids. The uid of a template without a row is its name.
class ScriptableLoader {
 public:
  const std::vector<PrefabData>& Get(ResourceFolders folder);

 private:
  struct PrefabsData {
    ResourceFolders Folder = ResourceFolders::Common;
    std::vector<PrefabData> Prefabs;
    FIELDS(PrefabsData, Folder, Prefabs)
  };

  std::vector<PrefabsData> Prefabs;
  std::vector<ResourceFolders> _complete;  // folders in which templates without a row are listed by now
  FIELDS(ScriptableLoader, Prefabs)
};

/// Templates are shared and never run; copies are made of them.
class ResourceManager {
 public:
  /// The folder's first template when the uid is empty. Null when there is no such template.
  static engine::Object* GetPrefab(ResourceFolders folder, const std::string& uid);
  static std::vector<engine::Object*> GetSameUidPrefabs(ResourceFolders folder, const std::string& uid);
  static const std::vector<PrefabData>& GetListPrefabs(ResourceFolders folder);
  static engine::Object* Get(ResourceFolders folder, const std::string& resource);
  static std::string GetPath(ResourceFolders folder, const std::string& file);  // "Windows/Pause"

  static engine::SpriteRef GetSprite(ResourceFolders folder, const std::string& name);
  static engine::ClipRef GetClip(ResourceFolders folder, const std::string& name);

  /// Frees a template. Copies live on, and the next use loads the template again.
  static void Dispose(ResourceFolders folder, const std::string& resource);
  static void DisposeUid(ResourceFolders folder, const std::string& uid);
  static void DisposeAllFolder(ResourceFolders folder);
  static void DisposeAll();
  /// Whether the game has its own templates, and not only those of bundles.
  static bool IsFolderResourcesExists() { return engine::FindTemplate("Bunkers/Bunker1"); }

  /// Ends the folder's bundle, with the templates that were taken from it or without them. False when it
  /// isn't open.
  static bool UnloadBundle(ResourceFolders folder, bool templatesToo);
  /// The version of the folder's bundle, or -1 without one.
  static int GetVersion(ResourceFolders folder);
};

}  // namespace game::bundles
