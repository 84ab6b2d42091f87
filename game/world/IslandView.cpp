#include "game/world/IslandView.hpp"

#include "engine/base/Log.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"

namespace game::world {

COMPONENT(IslandView)

void IslandView::Initial(const std::string& name) {
  _islandPath = name;
  engine::Object* const image =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::IslandSprites, "IslandSprite");
  if (!image) return;
  _image = engine::Copy(*image, &Owner());
  auto& picture = *_image->FindBelow<engine::WorldSprite>();
  picture.Sprite =
      bundles::ResourceManager::GetSprite(bundles::ResourceFolders::IslandSprites, "Islands/" + name);
  _image->SetActive(static_cast<bool>(picture.Sprite));
}

bool IslandView::IslandOn() {
  if (_island) return true;
  engine::Object* const land =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Islands, _islandPath);
  if (!land || !land->Find<IslandPoints>()) {
    engine::LogError("IslandOn| Can't load island from " + _islandPath);
    return false;
  }
  _island = engine::Make(*_container, *land, &Owner()).Find<IslandPoints>();
  if (_image) _image->SetActive(false);
  return true;
}

void IslandView::IslandOff() {
  if (_island) bundles::ResourceManager::Dispose(bundles::ResourceFolders::Islands, _islandPath);
}

}  // namespace game::world
