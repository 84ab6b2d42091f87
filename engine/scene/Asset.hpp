// Settings assets: authored records in `data/settings/<name>.json`, one shared, changeable object for the
// whole run. Changes are never written back.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Fields.hpp"

namespace engine {

/// The parsed file, none when there is none. A mistake in it is named in the log.
std::unique_ptr<Reader> OpenAsset(const std::string& name);
/// Keeps one object for a class and name; makes it at first use.
std::shared_ptr<void> ShareAsset(const std::string& key, const std::function<std::shared_ptr<void>()>& load);
/// The next use loads every asset anew; for tests.
void ForgetAssets();

/// The one object of this asset; with the class's defaults when the file is missing, which the log tells. A
/// class with `void AfterLoad()` has it called once after reading.
template <class T>
T& Asset(const std::string& name) {
  return *std::static_pointer_cast<T>(ShareAsset(std::string(typeid(T).name()) + name, [&] {
    auto asset = std::make_shared<T>();
    if (const auto reader = OpenAsset(name)) {
      reader->Value(*asset);
      reader->Leave();  // tells of keys that are no fields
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
void ReadValue(Reader& reader, AssetRef<T>& reference) {
  reader.Take(reference.Name);
}

}  // namespace engine
