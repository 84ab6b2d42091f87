#include "game/bundles/BundleArchive.hpp"

#include <set>

#include "engine/base/Checksum.hpp"
#include "engine/base/Log.hpp"
#include "game/bundles/BundlesManager.hpp"

namespace game::bundles {
namespace {

[[noreturn]] void Refuse(const std::string& entry, const char* why) {
  throw engine::ZipError(std::string(BundleArchive::kName) + ": " + entry + " " + why);
}

}  // namespace

bool BundleArchive::CanResume() {
  const ArchiveData& needed = BundlesManager::List().Data;
  const std::int64_t size = engine::files::Size(File());
  const engine::Path descriptor = engine::files::Saved() / kDescriptor;
  if (size <= 0 || size >= needed.Size || !engine::files::Exists(descriptor)) return false;
  const auto sent = engine::FromText<ArchiveData>(engine::files::Read(descriptor).value_or(""));
  if (sent && sent->Version == needed.Version && sent->Size == needed.Size) return true;
  engine::LogWarning(std::string(kDescriptor) + " tells of another archive than the game needs");
  return false;
}

void BundleArchive::Delete() { engine::files::Delete(File()); }

engine::Routine BundleArchive::Check() {
  const BundleList& list = BundlesManager::List();
  engine::Zip zip(File());
  std::set<std::string> known;
  for (const engine::Zip::Entry& entry : zip.Entries()) {
    const AssetBundleData* const data = list.FindEntry(entry.Name);
    if (!data) Refuse(entry.Name, "isn't on the list of bundles");
    if (!known.insert(entry.Name).second) Refuse(entry.Name, "is there twice");
    if (engine::Checksum(zip.Read(entry.Name, data->Size)) != data->Checksum)
      Refuse(entry.Name, "is another one than the game needs");
    co_await engine::NextFrame{};
  }
  if (known.size() != list.AssetBundles.size() + 1) Refuse("a bundle", "is missing");
}

engine::Routine BundleArchive::Extract(IProgressView& view) {
  engine::Zip zip(File());
  const auto total = static_cast<std::int64_t>(zip.Entries().size());
  std::int64_t done = 0;
  for (const engine::Zip::Entry& entry : zip.Entries()) {
    const AssetBundleData* const data = BundlesManager::List().FindEntry(entry.Name);
    if (data && !BundlesManager::IsThere(entry.Name))
      zip.Unpack(entry.Name, BundlesManager::Folder(), data->Size);
    view.RefreshProgress(total, ++done, ProgressType::Simple);
    co_await engine::NextFrame{};
  }
}

}  // namespace game::bundles
