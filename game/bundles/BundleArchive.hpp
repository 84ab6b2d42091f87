// The archive in which all bundles come. It may have come from anywhere, so nothing in it is trusted.
#pragma once

#include "engine/archive/Zip.hpp"
#include "engine/scene/Routine.hpp"
#include "game/bundles/BundleList.hpp"
#include "game/bundles/Progress.hpp"

namespace game::bundles {

class BundleArchive {
 public:
  static constexpr const char *kName = "AssetBundles.zip", *kDescriptor = "Data";

  static engine::Path File() { return engine::files::Saved() / kName; }
  /// Whether a part of the right archive is there, so that only the rest has to come. False as long as the
  /// server hasn't told which archive it sends.
  static bool CanResume();
  static void Delete();

  /// Raises a ZipError, which names what is wrong, unless the archive holds exactly what is on the list.
  static engine::Routine Check();
  /// Unpacks what isn't there yet.
  static engine::Routine Extract(IProgressView& view);
};

}  // namespace game::bundles
