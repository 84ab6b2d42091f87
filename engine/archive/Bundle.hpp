// Downloaded archives of templates, texts and assets, opened beside the game's own data.
#pragma once

namespace engine {

class Bundle {
 public:
  /// Closes every open bundle and lets go of everything that was loaded from them.
  static void UnloadAll() {}  // nothing can be opened yet
};

}  // namespace engine
