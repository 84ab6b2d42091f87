// Buildings in other colours: the skins that players choose, and the highlight of a building that is being
// moved. The id of a skin is the name of its colour.
#pragma once

#include "engine/graphics/Model.hpp"
#include "game/ui/ColorType.hpp"

namespace game::ui {

struct ISkinComponent {
  virtual ~ISkinComponent() = default;
  virtual void Set(const std::string& id, bool inPreview) = 0;
};

/// The colour of a skin. It is multiplied with the model's own colours, so that grain and nails show through.
/// None for `Invisible`, the plain look.
std::optional<engine::Color> PaintOf(ColorType type);

/// Tints every model of its object, and leaves the shared materials alone.
class SkinColor : public engine::Component, public ISkinComponent {
 public:
  void Set(const std::string& id, bool inPreview) override;  // an unknown `id` gives the plain look
  void SetColor(ColorType type);                             // Invisible: the plain look as well
  void SetColor(const engine::Color& color) { Tint(color); }

 private:
  void Tint(const std::optional<engine::Color>& color);
};

/// Begins in the colour that its template sets. No template uses this at present.
class SkinColorComponent : public SkinColor {
 private:
  void OnCreated() override { SetColor(_color); }

  ColorType _color = ColorType::Blue;
  FIELDS(SkinColorComponent, _color)
};

/// Shows all models of its object in one material, until `ReturnMaterials`.
class UIBuildingHighlight : public engine::Component {
 public:
  void SetMaterial(const engine::MaterialRef& material);
  void ReturnMaterials();

 private:
  std::vector<engine::Ref<engine::Model>> _renderer;
  std::vector<std::vector<engine::MaterialRef>> _previousMaterials;  // one list for each model
  std::optional<engine::Color> _previousBlock;                       // last model's colour; restored on all
};

}  // namespace game::ui
