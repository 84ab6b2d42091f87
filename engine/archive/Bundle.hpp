// Downloaded archives of templates, texts, pictures and sounds, opened beside the game's own data:
//   Wall.0.json   a template, which may use the game's own
//   Portrait.png  a sprite
//   Main.wav      a sound
//   2.3           a text
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/archive/Zip.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/base/Ref.hpp"
#include "engine/graphics/Picture.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

class Bundle : public Alive {
 public:
  /// None when the file is missing or damaged, which the log tells. Only the list of what it holds is read,
  /// so no frame waits for it.
  static Bundle* Open(const Path& file);

  // By their names without the ending, each loaded at first use. None when there is no such thing, or it is
  // damaged, which the log tells.
  Object* FindTemplate(const std::string& name);
  SpriteRef FindSprite(const std::string& name);
  ClipRef FindClip(const std::string& name);
  /// By its whole name.
  std::optional<std::string> FindText(const std::string& name);

  /// Ends the bundle. Its templates go too, or stay until `UnloadAll`; sprites and sounds stay with whoever
  /// uses them, copies of templates with their scene.
  void Unload(bool templatesToo);
  static void UnloadAll();

 private:
  explicit Bundle(const Path& file) : _zip(file), _name(file.filename()) {}
  static std::vector<std::unique_ptr<Bundle>>& Opened();

  Zip _zip;
  std::string _name;
  std::map<std::string, Ref<Object>> _templates;
  std::map<std::string, SpriteRef> _sprites;
  std::map<std::string, ClipRef> _clips;
};

/// Bundles that need each other, or one that isn't there.
struct NeedsError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Which bundles need others.
struct BundleManifest {
  struct Entry {
    std::string Name;
    std::vector<std::string> Needs;
    FIELDS(Entry, Name, Needs)
  };
  std::vector<Entry> Bundles;
  FIELDS(BundleManifest, Bundles)

  /// The same bundles, each behind all that it needs.
  std::vector<std::string> InOrder(const std::vector<std::string>& bundles) const;
};

}  // namespace engine
