// The list of bundles, which the player downloads after the game itself. tools/bundles makes the bundles and
// the list. The game opens no bundle that isn't on the list.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Fields.hpp"
#include "engine/base/Text.hpp"

namespace game::bundles {

enum class ResourceFolders {
  Enemy,
  ResOnIsland,
  Trash,
  Grass,
  Drop,
  ResourcesOnIsland,
  Islands,
  Rafts,
  Common,
  Construction,
  Tools,
  Clothes,
  Player,
  Intro,
  Pickables,
  Map,
  Environment,
  WindowPremium,
  Atlases,
  Windows,
  CommonGraphic,
  WindowOffer,
  CommonMaterials,
  CommonModels,
  Graphic,
  CommonTextures,
  Localization,
  Music,
  Trees,
  Bunkers,
  IslandSprites,
  WindowSprites
};
NAMES(ResourceFolders, Enemy, ResOnIsland, Trash, Grass, Drop, ResourcesOnIsland, Islands, Rafts, Common,
      Construction, Tools, Clothes, Player, Intro, Pickables, Map, Environment, WindowPremium, Atlases,
      Windows, CommonGraphic, WindowOffer, CommonMaterials, CommonModels, Graphic, CommonTextures,
      Localization, Music, Trees, Bunkers, IslandSprites, WindowSprites)

/// Describes the archive of all bundles. The server describes its own archive in a file of the same form.
struct ArchiveData {
  int Size = 0;     // bytes
  int Version = 0;  // follows from the content
  FIELDS(ArchiveData, Size, Version)
};

struct AssetBundleData {
  ResourceFolders Folder = ResourceFolders::Common;
  int Version = 0;
  int Size = 0;  // bytes
  int Hash = 0;
  std::string Checksum;  // of the right file, to refuse any other
  FIELDS(AssetBundleData, Folder, Version, Size, Hash, Checksum)

  /// The bundle's name.
  std::string LowerCaseFolder() const { return engine::Lower(std::string(engine::NameOf(Folder))); }
};

/// A settings asset that the build makes.
struct BundleList {
  static constexpr const char* kManifest = "Android";  // lies in the archive beside the bundles

  ArchiveData Data;
  std::vector<AssetBundleData> AssetBundles;
  int AssetBundlesFullSize = 0;  // bytes
  AssetBundleData Manifest;
  FIELDS(BundleList, Data, AssetBundles, AssetBundlesFullSize, Manifest)

  const AssetBundleData* GetBundleData(const std::string& bundle) const {
    const auto data = std::ranges::find(AssetBundles, bundle, &AssetBundleData::LowerCaseFolder);
    return data == AssetBundles.end() ? nullptr : &*data;
  }
  /// A bundle, or the manifest. Null for what doesn't belong into the archive.
  const AssetBundleData* FindEntry(const std::string& name) const {
    return name == kManifest ? &Manifest : GetBundleData(name);
  }
  int Megabytes() const { return (AssetBundlesFullSize >> 20) + 1; }
};

}  // namespace game::bundles
