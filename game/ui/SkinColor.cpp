#include "game/ui/SkinColor.hpp"

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(SkinColor)
COMPONENT(UIBuildingHighlight)

void SkinColor::Set(const std::string& id, bool) {
  SetColor(engine::FromName<ColorType>(id).value_or(ColorType::Invisible));
}

void SkinColor::SetColor(ColorType type) {
  Tint(type == ColorType::Invisible ? std::nullopt : std::optional(ToColor(type)));
}

void SkinColor::Tint(const std::optional<engine::Color>& color) {
  for (engine::Model* model : Owner().FindAllBelow<engine::Model>(engine::Search::InactiveToo))
    model->SetOverride(color);
}

void UIBuildingHighlight::SetMaterial(const engine::MaterialRef& material) {
  if (_renderer.empty())
    for (engine::Model* model : Owner().FindAllBelow<engine::Model>()) _renderer.emplace_back(model);
  _previousMaterials.clear();
  for (const auto& model : _renderer) {
    auto& previous = _previousMaterials.emplace_back();
    if (!model) continue;
    previous = model->GetMaterials();
    model->SetMaterials(std::vector(previous.size(), material));
    _previousBlock = model->Override();
    model->SetOverride(material->GetColor());
  }
}

void UIBuildingHighlight::ReturnMaterials() {
  for (size_t index = 0; index < _previousMaterials.size(); ++index) {
    if (!_renderer[index]) continue;
    _renderer[index]->SetMaterials(_previousMaterials[index]);
    _renderer[index]->SetOverride(_previousBlock);
  }
}

}  // namespace game::ui
