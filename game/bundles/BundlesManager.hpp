// Opens the downloaded bundles. A bundle belongs to a resource folder and has its name in lower case.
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

  /// `Get(&engine::Bundle::FindClip, "music", "Main")`. Opens the bundle at its first use. Returns an empty
  /// value when the bundle or the object is missing, with an error in the log unless the bundle is "rafts".
  template <class T>
  static T Get(T (engine::Bundle::*find)(const std::string&), const std::string& bundleName,
               const std::string& objectName) {
    engine::Bundle* const bundle = Open(bundleName);
    T found = bundle ? (bundle->*find)(objectName) : T();
    if (!found && bundleName != "rafts") TellMissing(bundleName, objectName);
    return found;
  }

  /// Like `Get`, but hands the object to `onLoad`.
  template <class T>
  static void Load(T (engine::Bundle::*find)(const std::string&), const std::string& bundleName,
                   const std::string& objectName, const std::function<void(T)>& onLoad) {
    onLoad(Get(find, bundleName, objectName));
  }

  /// Null when the bundle's file is missing, or isn't exactly the one on the list.
  static engine::Bundle* Open(const std::string& name);
  static bool IsOpen(const std::string& name) { return (*_bundles)[name]; }
  /// Whether `Open` can open the bundle. Reads its whole file unless it is open already.
  static bool IsThere(const std::string& name);
  /// Ends an open bundle, with its templates or without them. False when it isn't open.
  static bool UnloadBundle(const std::string& name, bool templatesToo);
  /// Deletes the file. True also when there is none.
  static bool ClearBundleFromCache(const std::string& name) { return engine::files::Delete(Folder() / name); }

 private:
  static void TellMissing(const std::string& bundleName, const std::string& objectName);

  static inline engine::Lasting<std::map<std::string, engine::Ref<engine::Bundle>>> _bundles{};
};

}  // namespace game::bundles
