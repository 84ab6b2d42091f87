// Large pictures of windows, held only while their window is there.
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"

namespace game::bundles {

/// On an image, whose picture is one of `data/sprites/windows/`.
class SpriteFromResourceLoader : public engine::Component {
 public:
  void LoadImage() { Show(ResourceManager::GetSprite(ResourceFolders::WindowSprites, _spriteName)); }
  void UnloadImage() { Show(nullptr); }

 private:
  void Show(engine::SpriteRef sprite) { Owner().Find<engine::Image>()->SetSprite(std::move(sprite)); }

  std::string _spriteName;
  FIELDS(SpriteFromResourceLoader, _spriteName)
};

/// On the window, with all of its pictures.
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
