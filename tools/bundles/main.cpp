// `poldra-bundles FOLDER` packs the bundles, which the player downloads after the game itself, into FOLDER.
// Every folder in data/bundles/ is a bundle. A needs.json there may tell which of them need others. The same
// files always make the same archive with the same version.
#include <zip.h>

#include <cstdio>

#include "engine/archive/Bundle.hpp"
#include "engine/base/Checksum.hpp"
#include "game/bundles/BundleList.hpp"

namespace {

using namespace game::bundles;
using engine::Path;
namespace files = engine::files;

struct Entry {
  std::string name, bytes;
};

struct PackError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

std::string Read(const Path& file) {
  if (auto bytes = files::Read(file)) return *bytes;
  throw PackError("can't read " + file.string());
}

std::string Pack(const Path& file, const std::vector<Entry>& entries) {
  constexpr zip_uint16_t kMidnight = 0, kFirstDay = 1 << 5 | 1;  // 1 January 1980
  zip_t* const archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  if (!archive) throw PackError("can't make " + file.string());
  for (const Entry& entry : entries) {
    zip_source_t* const source = zip_source_buffer(archive, entry.bytes.data(), entry.bytes.size(), 0);
    const zip_int64_t index = zip_file_add(archive, entry.name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0 || zip_file_set_dostime(archive, index, kMidnight, kFirstDay, 0) != 0)
      throw PackError("can't pack " + entry.name);
  }
  if (zip_close(archive) != 0) throw PackError("can't write " + file.string());
  return Read(file);
}

/// The first 28 bits of a checksum as a number, which is never below 0.
int NumberOf(const std::string& checksum) { return std::stoi(checksum.substr(0, 7), nullptr, 16); }

std::vector<std::string> FoldersIn(const Path& folder) {
  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.is_directory()) names.push_back(entry.path().filename());
  std::ranges::sort(names);
  return names;
}

AssetBundleData Describe(const std::string& bundle) {
  const std::string checksum = engine::Checksum(bundle);
  const int number = NumberOf(checksum);
  return {.Version = number, .Size = static_cast<int>(bundle.size()), .Hash = number, .Checksum = checksum};
}

ResourceFolders FolderOf(const std::string& bundle) {
  for (const auto& [folder, name] : EnumeratorsOf(ResourceFolders()))
    if (engine::Lower(std::string(name)) == bundle) return folder;
  throw PackError("no folder of resources is called " + bundle);
}

engine::BundleManifest ReadNeeds(const std::vector<std::string>& bundles) {
  const Path file = files::Authored("bundles/needs.json");
  const auto needs = engine::FromText<engine::BundleManifest>(files::Exists(file) ? Read(file) : "{}");
  if (!needs) throw PackError("can't read " + file.string());
  for (const auto& entry : needs->Bundles)
    if (!std::ranges::count(bundles, entry.Name)) throw PackError("there is no bundle " + entry.Name);
  needs->InOrder(bundles);  // throws if bundles need each other, or one that is missing
  return *needs;
}

void Write(const Path& file, const std::string& text) {
  if (!files::Write(file, text)) throw PackError("can't write " + file.string());
}

void PackAll(const Path& folder) {
  const std::vector<std::string> bundles = FoldersIn(files::Authored("bundles"));
  const Path scratch = folder / "packing";
  files::MakeFolder(folder / "online");

  std::vector<Entry> archive;
  BundleList list;
  for (const std::string& bundle : bundles) {
    std::vector<Entry> entries;
    for (const std::string& file : files::AuthoredIn(Path("bundles") / bundle))
      entries.push_back({file, Read(files::Authored(Path("bundles") / bundle / file))});
    archive.push_back({bundle, Pack(scratch, entries)});
    list.AssetBundles.push_back(Describe(archive.back().bytes));
    list.AssetBundles.back().Folder = FolderOf(bundle);
    list.AssetBundlesFullSize += list.AssetBundles.back().Size;
  }
  archive.push_back(
      {BundleList::kManifest, Pack(scratch, {{"AssetBundleManifest", engine::ToText(ReadNeeds(bundles))}})});
  list.Manifest = Describe(archive.back().bytes);
  files::Delete(scratch);

  const std::string bytes = Pack(folder / "online/AssetBundles.zip", archive);
  list.Data = {static_cast<int>(bytes.size()), NumberOf(engine::Checksum(bytes))};
  Write(folder / "online/Data", engine::ToText(list.Data));
  Write(folder / "settings/Bundles.json", engine::ToText(list));
}

}  // namespace

int main(int count, char** words) {
  if (count != 2) return std::fputs("poldra-bundles FOLDER\n", stderr), 1;
  try {
    PackAll(words[1]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "poldra-bundles: %s\n", error.what());
    return 1;
  }
}
