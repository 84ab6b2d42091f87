#pragma once

#include "engine/graphics/Model.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/construction/PreviewTrigger.hpp"
#include "game/construction/SkinTypeSelector.hpp"

namespace game::construction {

/// Makes an inactive copy that only looks like the original, without collisions, fire and light.
engine::Object& MakePreview(engine::Object& original, engine::Object& parent);

/// Holds the copy of what is about to be built.
class NewBuildPreviewView : public engine::Component {
 public:
  void Inject(const NewBuildSettings& settings, SkinTypeSelector& skinTypeSelector);

  /// Makes a copy in place of the last one. The first `SetMaterial` shows it.
  void Create(engine::Object& original);
  PreviewTrigger& CreateTrigger(const glm::vec3& size, bool hangs);

  // The next functions do nothing without a copy.
  void SetPosition(const glm::vec3& position);
  glm::vec3 GetPosition() const { return _obj ? _obj->Position() : glm::vec3(0); }
  void SetRotation(float angle);
  void SetMaterial(bool isRight);
  void SetVisible(bool isVisible);
  void SetSkin(const std::string& skin) { _skinTypeSelector->SetSkin(_obj, skin, true); }
  void ApplyChanger();

 private:
  struct Renderer {
    engine::Ref<engine::Model> Model;
    std::vector<engine::MaterialRef> StartMaterials;
  };

  const NewBuildSettings* _settings = nullptr;
  SkinTypeSelector* _skinTypeSelector = nullptr;
  engine::Ref<engine::Object> _obj;
  std::vector<Renderer> _meshRenderers;
  FIELDS(NewBuildPreviewView)
};

}  // namespace game::construction
