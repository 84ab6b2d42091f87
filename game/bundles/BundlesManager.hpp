// What has been downloaded: a bundle for each resource folder, named like it in lower case.
#pragma once

#include <map>
#include <string>

#include "engine/archive/Bundle.hpp"
#include "engine/base/Lasting.hpp"

namespace game::bundles {

class BundlesManager {
 public:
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

 private:
  static engine::Bundle* Open(const std::string& name);
  static void TellMissing(const std::string& bundleName, const std::string& objectName);

  static inline engine::Lasting<std::map<std::string, engine::Ref<engine::Bundle>>> _bundles{};
};

}  // namespace game::bundles
