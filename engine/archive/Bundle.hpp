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
#include "engine/graphics/Bitmap.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

class Bundle : public Alive {
 public:
  /// Null, with a line in the log, when the file is missing or damaged. Reads only the list of entries, so no
  /// frame waits for it.
  static Bundle* Open(const Path& file);

  // These take an entry's name without its ending, and load it at first use. Null when there is no such
  // entry, or when it is damaged, with a line in the log.
  Object* FindTemplate(const std::string& name);
  SpriteRef FindSprite(const std::string& name);
  ClipRef FindClip(const std::string& name);
  /// The content of an entry, by its whole name. None when the entry is missing or damaged.
  std::optional<std::string> FindText(const std::string& name);

  /// Closes and deletes the bundle. Its templates are destroyed with it, or stay until `UnloadAll`. Sprites
  /// and sounds stay as long as they are used, and copies of templates as long as their scene.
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

/// Thrown when bundles need each other, or one that isn't in the list.
struct DependencyError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Which other bundles each bundle needs.
struct BundleManifest {
  struct Entry {
    std::string Name;
    std::vector<std::string> Needs;
    FIELDS(Entry, Name, Needs)
  };
  std::vector<Entry> Bundles;
  FIELDS(BundleManifest, Bundles)

  /// `bundles` in an order in which each comes after all that it needs.
  std::vector<std::string> InOrder(const std::vector<std::string>& bundles) const;
};

}  // namespace engine
