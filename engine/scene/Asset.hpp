// Settings assets: authored records in `data/settings/<name>.json`, one shared, changeable object for the
// whole run. Changes are never written back.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Fields.hpp"

namespace engine {

/// A reader of the settings file. None when the file is missing or no JSON, which the log tells.
std::unique_ptr<JsonReader> OpenAsset(const std::string& name);
/// Returns the object kept under `key`. At its first use `load` makes it.
std::shared_ptr<void> ShareAsset(const std::string& key, const std::function<std::shared_ptr<void>()>& load);
/// Drops all assets, so that the next use loads them anew. For tests, and for scripts that restart the game.
void ForgetAssets();

/// The one object of this asset; with the class's defaults when the file is missing, which the log tells. A
/// class with `void AfterLoad()` has it called once after reading.
template <class T>
T& Asset(const std::string& name) {
  return *std::static_pointer_cast<T>(ShareAsset(std::string(typeid(T).name()) + name, [&] {
    auto asset = std::make_shared<T>();
    if (const auto reader = OpenAsset(name)) {
      reader->Value(*asset);
      reader->Leave();  // reports keys that are no fields
    }
    if constexpr (requires { asset->AfterLoad(); }) asset->AfterLoad();
    return asset;
  }));
}

/// A field that names a settings asset.
template <class T>
struct AssetRef {
  std::string Name;

  explicit operator bool() const { return !Name.empty(); }
  T& operator*() const { return Asset<T>(Name); }
  T* operator->() const { return &Asset<T>(Name); }
};
template <class T>
void ReadValue(JsonReader& reader, AssetRef<T>& reference) {
  reader.Take(reference.Name);
}

}  // namespace engine
