#include "game/world/IslandView.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/bundles/Resources.hpp"

namespace game::world {

COMPONENT(IslandView)

// The shape is drawn smaller and nearer than the island. It looks as large, but less is lost in the fog.
constexpr float kNearer = 0.36f;
constexpr float kNearest = 150;  // metres; a nearer shape would show how few triangles it has

void IslandView::Initial(const std::string& name) {
  _islandPath = name;
  engine::Object* const image =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::IslandSprites, name);
  if (!image) return;
  _image = engine::Instantiate(*_container, *image, &Owner());
  OnMoved();
}

void IslandView::OnMoved() {
  if (!_image) return;
  const float nearer = std::clamp(kNearest / glm::distance(_seenFrom, Owner().Position()), kNearer, 1.f);
  _image->SetLocalScale(glm::vec3(nearer));
  _image->SetPosition(glm::mix(_seenFrom, Owner().Position(), nearer));
}

void IslandView::SeeAllFrom(const glm::vec3& place) {
  for (IslandView* const view : engine::World::FindAll<IslandView>()) {
    view->_seenFrom = place;
    view->OnMoved();
  }
}

bool IslandView::IslandOn() {
  if (_island) return true;
  engine::Object* const land =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Islands, _islandPath);
  if (!land || !land->Find<IslandPoints>()) {
    engine::LogError("IslandOn| Can't load island from " + _islandPath);
    return false;
  }
  _island = engine::Instantiate(*_container, *land, &Owner()).Find<IslandPoints>();
  if (_image) _image->SetActive(false);
  ShowHome();
  SeeAllFrom(Owner().Position());
  return true;
}

/// Shows a dove on the horizon, in place of the player's own, which is too far away to be seen.
void IslandView::ShowHome() {
  engine::Object* const home =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::IslandSprites, "HomeDove");
  if (home) engine::Instantiate(*_container, *home, &Owner()).SetPosition(Owner().Position() * (1 - kNearer));
}

void IslandView::IslandOff() {
  SeeAllFrom(glm::vec3(0));
  if (_island) bundles::ResourceManager::Dispose(bundles::ResourceFolders::Islands, _islandPath);
}

}  // namespace game::world
