// The objects of the dove in the scene.
#pragma once

#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

namespace game::construction {

/// The parent of every construction that stands on the dove.
class NewBuildConstructionsView : public engine::Component {
 public:
  engine::Object& Create(engine::Object& original, const glm::vec3& position, const glm::vec3& angle);
  engine::Object* GetBuilding(int instanceId) const;
  void DestroyBuilding(int instanceId);
  void Rotate(int instanceId, float newAngle);

 private:
  std::vector<engine::Ref<engine::Object>> _buildings;
  FIELDS(NewBuildConstructionsView)
};

/// Where what is about to be built is shown.
class NewBuildPreviewView : public engine::Component {
  FIELDS(NewBuildPreviewView)
};

class NewBuildView : public engine::Component {
 public:
  engine::Ref<NewBuildConstructionsView> BuildView;
  engine::Ref<NewBuildPreviewView> PreviewView;
  FIELDS(NewBuildView, BuildView, PreviewView)
};

}  // namespace game::construction
