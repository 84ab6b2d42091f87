// The objects of the dove in the scene.
#pragma once

#include "game/construction/NewBuildPreviewView.hpp"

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

/// Lets a piece that was just put down sink the last centimetres.
void Settle(engine::Object& building);

/// The parent of the previews that `PreviewFactory` makes.
class BuilderPreview : public engine::Component {
 public:
  void Show() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }
  FIELDS(BuilderPreview)
};

class NewBuildView : public engine::Component {
 public:
  engine::Ref<NewBuildConstructionsView> BuildView;
  engine::Ref<NewBuildPreviewView> PreviewView;
  engine::Ref<BuilderPreview> OlderPreviewView;
  FIELDS(NewBuildView, BuildView, PreviewView, OlderPreviewView)
};

}  // namespace game::construction
