// Large images of windows, which are in memory only while their window is open.
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"

namespace game::bundles {

/// Belongs on an image, and loads its sprite from `data/sprites/windows/`.
class SpriteFromResourceLoader : public engine::Component {
 public:
  void LoadImage() { Show(ResourceManager::GetSprite(ResourceFolders::WindowSprites, _spriteName)); }
  void UnloadImage() { Show(nullptr); }

 private:
  void Show(engine::SpriteRef sprite) { Owner().Find<engine::Image>()->SetSprite(std::move(sprite)); }

  std::string _spriteName;
  FIELDS(SpriteFromResourceLoader, _spriteName)
};

/// Belongs on a window. Loads its large images when it opens, and unloads them when it closes.
class SpriteFromResourceLoaderGroup : public engine::Component {
 public:
  void LoadImages() {
    for (const auto& image : _images) image->LoadImage();
  }
  void UnloadImages() {
    for (const auto& image : _images)
      if (image) image->UnloadImage();
  }

 private:
  void OnEnabled() override { LoadImages(); }
  void OnDisabled() override { UnloadImages(); }

  std::vector<engine::Ref<SpriteFromResourceLoader>> _images;
  FIELDS(SpriteFromResourceLoaderGroup, _images)
};

COMPONENT(SpriteFromResourceLoader)
COMPONENT(SpriteFromResourceLoaderGroup)

}  // namespace game::bundles
