#include "game/construction/SkinTypeSelector.hpp"

#include "game/ui/SkinColor.hpp"

namespace game::construction {

void SkinTypeSelector::SetSkin(engine::Object* go, const std::string& skin, bool inPreview) {
  if (!go) return;
  auto* component = go->Find<ui::ISkinComponent>();
  if (!component && _skinsData.GetSkinType(skin) == progression::TypeSkin::Color)
    component = &go->Add<ui::SkinColor>();
  if (component) component->Set(skin, inPreview);
}

}  // namespace game::construction
