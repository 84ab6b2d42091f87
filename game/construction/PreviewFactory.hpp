// Previews of the constructions of strangers' doves. Nothing in the game asks for any at present.
#pragma once

#include "game/construction/Builder.hpp"

namespace game::construction {

class PreviewFactory {
 public:
  /// The preview of this construction, the same object each time. Null without a template.
  engine::Object* Get(const Construction& construction);

 private:
  IConstructionSource& _source = engine::Bound();
  engine::Ref<NewBuildView> _view = engine::Bound();
  std::map<std::string, engine::Ref<engine::Object>> _meshes;
};

class BuilderPreviewManager {
 public:
  void Hide() { _view->OlderPreviewView->Hide(); }

 private:
  engine::Ref<NewBuildView> _view = engine::Bound();
};

}  // namespace game::construction
