#include "game/ui/SkinTypeSelector.hpp"

#include "game/ui/SkinColor.hpp"

namespace game::ui {

void SkinTypeSelector::SetSkin(engine::Object* go, const std::string& skin, bool inPreview) {
  if (!go) return;
  auto* component = go->Find<ISkinComponent>();
  if (!component && _skinsData.GetSkinType(skin) == progression::TypeSkin::Color)
    component = &go->Add<SkinColor>();
  if (component) component->Set(skin, inPreview);
}

}  // namespace game::ui
