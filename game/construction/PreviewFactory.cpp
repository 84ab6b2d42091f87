#include "game/construction/PreviewFactory.hpp"

namespace game::construction {

engine::Object* PreviewFactory::Get(const Construction& construction) {
  BuilderPreview& parent = *_view->OlderPreviewView;
  parent.Show();
  engine::Ref<engine::Object>& preview = _meshes[construction.Uid];
  if (preview) return preview;
  engine::Object* const original = _source.GetConstructionPrefab(construction.Uid);
  if (!original) return nullptr;
  preview = MakePreview(*original, parent.Owner());
  preview->SetLocalPosition(glm::vec3(0));
  preview->SetLocalScale(preview->LocalScale() * construction.Scale);
  preview->SetActive(true);
  return preview;
}

}  // namespace game::construction
