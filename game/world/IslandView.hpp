#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Object.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace game::world {

/// An island of the scene: from afar a shape on the horizon, the land itself once somebody goes there.
class IslandView : public engine::Component {
 public:
  void Inject(engine::Container& container) { _container = &container; }

  /// The name of its template and of its shape.
  void Initial(const std::string& name);
  /// Answers whether the land is there. An island without a template is named in the log.
  bool IslandOn();
  void IslandOff();
  IslandPoints* Island() const { return _island; }

 private:
  void OnMoved() override;
  static void SeeAllFrom(const glm::vec3& place);
  void ShowHome();

  engine::Container* _container = nullptr;
  std::string _islandPath;
  engine::Ref<engine::Object> _image;  // as one sees it from afar
  glm::vec3 _seenFrom{0};
  engine::Ref<IslandPoints> _island;
  FIELDS(IslandView)
};

}  // namespace game::world
