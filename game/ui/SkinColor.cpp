#include "game/ui/SkinColor.hpp"

#include "engine/scene/Describe.hpp"

namespace game::ui {

std::optional<engine::Color> PaintOf(ColorType type) {
  switch (type) {
    case ColorType::Blue:
      return engine::Color{0.42f, 1, 2.1f, 1};
    case ColorType::Red:
      return engine::Color{1.08f, 0.58f, 0.64f, 1};
    case ColorType::DarkBlue:
      return engine::Color{0.3f, 0.6f, 1.5f, 1};
    case ColorType::Green:
      return engine::Color{0.66f, 1.1f, 0.95f, 1};
    case ColorType::Yellow:
      return engine::Color{1.25f, 1.3f, 0.8f, 1};
    case ColorType::White:
      return engine::Color{1.35f, 1.75f, 2.5f, 1};
    case ColorType::Black:
      return engine::Color{0.33f, 0.45f, 0.75f, 1};
    case ColorType::Invisible:
      break;
  }
  return {};
}

COMPONENT(SkinColor)
COMPONENT(SkinColorComponent)
COMPONENT(UIBuildingHighlight)

void SkinColor::Set(const std::string& id, bool) {
  SetColor(engine::FromName<ColorType>(id).value_or(ColorType::Invisible));
}

void SkinColor::SetColor(ColorType type) { Tint(PaintOf(type)); }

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
