// What has been downloaded: a bundle for each resource folder, named like it in lower case.
#pragma once

#include <map>
#include <string>

#include "engine/archive/Bundle.hpp"
#include "engine/base/Lasting.hpp"
#include "game/bundles/BundleList.hpp"

namespace game::bundles {

class BundlesManager {
 public:
  /// Where bundles lie once they are unpacked.
  static engine::Path Folder() { return engine::files::Saved() / "Extract"; }
  static const BundleList& List();

  /// `Get(&engine::Bundle::FindClip, "music", "Main")`. The bundle is opened at first use. None, and a line
  /// in the log, when it isn't there or lacks this; only layouts of doves may be missing.
  template <class T>
  static T Get(T (engine::Bundle::*find)(const std::string&), const std::string& bundleName,
               const std::string& objectName) {
    engine::Bundle* const bundle = Open(bundleName);
    T found = bundle ? (bundle->*find)(objectName) : T();
    if (!found && bundleName != "rafts") TellMissing(bundleName, objectName);
    return found;
  }

  /// The same, but hands the object to `onLoad`.
  template <class T>
  static void Load(T (engine::Bundle::*find)(const std::string&), const std::string& bundleName,
                   const std::string& objectName, const std::function<void(T)>& onLoad) {
    onLoad(Get(find, bundleName, objectName));
  }

  /// None when the file isn't, byte for byte, the one on the list.
  static engine::Bundle* Open(const std::string& name);
  static bool IsOpen(const std::string& name) { return (*_bundles)[name]; }
  /// Whether `Open` would give it. Reads the whole file of one that isn't open.
  static bool IsThere(const std::string& name);
  /// Ends an open bundle, with its templates or without them. False when it isn't open.
  static bool UnloadBundle(const std::string& name, bool templatesToo);
  /// Deletes the file. False when there is none.
  static bool ClearBundleFromCache(const std::string& name) { return engine::files::Delete(Folder() / name); }

 private:
  static void TellMissing(const std::string& bundleName, const std::string& objectName);

  static inline engine::Lasting<std::map<std::string, engine::Ref<engine::Bundle>>> _bundles{};
};

}  // namespace game::bundles
