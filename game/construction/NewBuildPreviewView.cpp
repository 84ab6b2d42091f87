#include "game/construction/NewBuildPreviewView.hpp"

#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Describe.hpp"

namespace game::construction {

engine::Object& MakePreview(engine::Object& original, engine::Object& parent) {
  engine::Object& preview = engine::Copy(original, &parent);
  preview.SetActive(false);
  preview.SetLayer(0);
  preview.SetTag("BuildPreview");
  preview.SetLocalScale(glm::vec3(1.02f));
  for (auto* const collider : preview.FindAllBelow<engine::Collider>(engine::Search::InactiveToo))
    collider->SetEnabled(false);
  for (auto* const part : preview.FindAllBelow<IDisabledComponentInBuildPreview>()) part->Disable();
  // A preview neither burns nor shines.
  for (auto* const fire : preview.FindAllBelow<engine::Particles>(engine::Search::InactiveToo))
    fire->Owner().SetActive(false);
  for (auto* const lamp : preview.FindAllBelow<engine::Light>(engine::Search::InactiveToo))
    lamp->Owner().SetActive(false);
  return preview;
}

void NewBuildPreviewView::Inject(const NewBuildSettings& settings, SkinTypeSelector& skinTypeSelector) {
  _settings = &settings;
  _skinTypeSelector = &skinTypeSelector;
}

void NewBuildPreviewView::Create(engine::Object& original) {
  if (_obj) _obj->DestroyNow();  // at once, so that no decoration is put on its markers
  _obj = MakePreview(original, Owner());
  _meshRenderers.clear();
  for (engine::Model* const model : _obj->FindAllBelow<engine::Model>(engine::Search::InactiveToo))
    _meshRenderers.push_back({model, model->GetMaterials()});
}

PreviewTrigger& NewBuildPreviewView::CreateTrigger(const glm::vec3& size, bool hangs) {
  auto& box = _obj->Add<engine::BoxCollider>();
  box.SetTrigger(true);
  box.SetCenter(hangs ? glm::vec3(size.x * 0.5f + 0.05f, 0, 0) : glm::vec3(0, size.y * 0.5f + 0.05f, 0));
  box.SetSize(size * 0.95f);
  return _obj->Add<PreviewTrigger>();
}

void NewBuildPreviewView::SetPosition(const glm::vec3& position) {
  if (_obj) _obj->SetPosition(position);
}

void NewBuildPreviewView::SetRotation(float angle) {
  if (!_obj) return;
  const glm::vec3 angles = _obj->Angles();
  _obj->SetAngles({angles.x, angle, angles.z});
}

void NewBuildPreviewView::SetMaterial(bool isRight) {
  if (!_obj) return;
  const engine::MaterialRef& over = isRight ? _settings->RightMaterial : _settings->WrongMaterial;
  for (const Renderer& each : _meshRenderers) {
    if (!each.Model->GetMaterials().empty() && each.Model->GetMaterials().back() == over) continue;
    std::vector<engine::MaterialRef> materials = each.StartMaterials;
    materials.push_back(over);
    each.Model->SetMaterials(std::move(materials));
  }
  _obj->SetActive(true);
}

void NewBuildPreviewView::SetVisible(bool isVisible) {
  for (const Renderer& each : _meshRenderers)
    if (each.Model) each.Model->SetEnabled(isVisible);
}

void NewBuildPreviewView::ApplyChanger() {
  auto* const changer = _obj ? _obj->Find<IConstructionChangerAfterBuild>() : nullptr;
  if (changer) changer->Change();
}

COMPONENT(NewBuildPreviewView)

}  // namespace game::construction
