#include "game/hud/Wink.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(WinkMarkerComponent)

WinkMakerData WinkMarkerComponent::GetMarkerData() const {
  return {.Parent = _anchor ? *_anchor : Owner(),
          .Pivot = (_pivot ? *_pivot : Owner()).Position(),
          .Layer = _supportLayer,
          .IsCastToGetPivot = _isCastToGetPivot,
          .Height = _height,
          .IsAnchorHeight = _isAnchorHeight,
          .AnchorHeight = _heightAnchor,
          .IsStickOn = _stickOn,
          .OnMinHeightStick = _onMinHeightStick,
          .IsNotAbowe = _isNotAbowe};
}

void Winker::SetOn(bool on) {
  if (on == _isOn) return;
  _isOn = on;
  static const int kMarks = engine::LayerNumber("UI");  // a layer that no photo shows
  // The glow is made only now, since most marked things are never seen from near.
  for (const auto& model : std::exchange(_meshes, {})) {
    if (!model) continue;
    engine::Object& wink = engine::Object::Make("wink", &model->Owner());
    wink.SetLayer(kMarks);
    auto& rim = wink.Add<engine::Model>();
    rim.SetMesh(model->GetMesh());
    rim.SetMaterials(std::vector(model->GetMesh()->Groups().size(), engine::FindMaterial("Wink")));
    _winks.push_back(wink);
  }
  for (const auto& wink : _winks)
    if (wink) wink->SetActive(on);
}

void Winker::Destroy() {
  for (const auto& wink : std::exchange(_winks, {}))
    if (wink) wink->Destroy();
  _meshes.clear();
}

std::unique_ptr<Winker> WinkFabric::Create(const engine::Object& parent, float maxDistance) const {
  std::vector<engine::Ref<engine::Model>> meshes;
  if (const auto* const component = parent.Find<WinkMarkerComponent>()) meshes = component->GetWinkMeshes();
  if (meshes.empty())
    for (engine::Model* const model : parent.FindAllBelow<engine::Model>())
      if (model->GetMesh()) meshes.push_back(model);
  return std::make_unique<Winker>(std::move(meshes), maxDistance);
}

}  // namespace game::hud
