#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Object.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace game::world {

/// An island of the scene: from afar a shape on the horizon, and the land itself once the player goes ashore.
class IslandView : public engine::Component {
 public:
  void Inject(engine::Container& container) { _container = &container; }

  /// Shows the island's shape. `name` is the name of two templates: of the shape and of the land.
  void Initial(const std::string& name);
  /// Makes the land, unless it is there already. False, with a line in the log, without a template.
  bool IslandOn();
  void IslandOff();
  IslandPoints* Island() const { return _island; }

 private:
  void OnMoved() override;
  static void SeeAllFrom(const glm::vec3& place);
  void ShowHome();

  engine::Container* _container = nullptr;
  std::string _islandPath;
  engine::Ref<engine::Object> _image;  // the shape on the horizon
  glm::vec3 _seenFrom{0};
  engine::Ref<IslandPoints> _island;
  FIELDS(IslandView)
};

}  // namespace game::world
