#include "game/player/Player3dManager.hpp"

#include <algorithm>

#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {
namespace {

/// Puts the light into the vertex colours, because the figure is lit from above and ahead at every hour.
void Illuminate(engine::Model& model) {
  const glm::vec3 light = glm::normalize(glm::vec3(-0.4f, 0.8f, 0.55f));
  std::vector<engine::Mesh::Group> groups = model.GetMesh()->Groups();
  for (engine::Mesh::Group& group : groups) {
    for (engine::Mesh::Vertex& vertex : group.vertices) {
      const float brightness = 0.76f + 0.3f * glm::dot(vertex.normal, light);
      for (float* part : {&vertex.color.r, &vertex.color.g, &vertex.color.b})
        *part = std::min(*part * brightness, 1.f);
    }
  }
  const size_t count = groups.size();
  model.SetMesh(engine::Mesh::Make(std::move(groups)));
  model.SetMaterials(std::vector(count, engine::FindMaterial("Figure")));
}

}  // namespace

COMPONENT(Player3dView)

void Player3dView::Inject(core::CharacteristicChanged& characteristicChanged) {
  _characteristicChanged = &characteristicChanged;
  _equipment = &engine::Bound<items::IStorage>("equipment");
}

void Player3dView::OnCreated() {
  for (engine::Model* model : _player->Owner().FindAllBelow<engine::Model>(engine::Search::InactiveToo)) {
    Illuminate(*model);
    model->Owner().SetLayer(Owner().Layer());
  }
  _camera = Owner().FindBelow<engine::Camera>();
  TargetTexture = _camera->DrawInto(_width, _height);
  _camera->SetEnabled(false);
}

void Player3dView::StandIn(const engine::Object* player) {
  constexpr float kMiddle = 0.8f;  // of the player, above the ground
  for (engine::Model* model : _player->Owner().FindAllBelow<engine::Model>(engine::Search::InactiveToo)) {
    // Without the material "Figure" the sun lights the model, as it does everything in the world.
    const size_t count = player ? 0 : model->GetMesh()->Groups().size();
    model->SetMaterials(std::vector(count, engine::FindMaterial("Figure")));
  }
  _player->Owner().SetPosition(player ? player->Position() - glm::vec3(0, kMiddle, 0) : Owner().Position());
  SetAngle(player ? player->Angles().y : 0);
}

/// Looks every frame, because clothes also break in fights.
void Player3dView::OnFrame() {
  if (Worn() != _currentCloth) UpdateCloth();
}

std::vector<std::string> Player3dView::Worn() const {
  std::vector<std::string> worn;
  for (const items::CellRef& cell : _equipment->Cells())
    worn.push_back(cell->Thing() ? cell->Thing()->GetUid() : "");
  return worn;
}

void Player3dView::UpdateCloth() {
  const std::vector<std::string> worn = Worn();
  TellChanges(worn);
  _player->Equip(worn);
}

void Player3dView::TellChanges(const std::vector<std::string>& worn) {
  const std::vector<std::string> before = std::exchange(_currentCloth, worn);
  for (size_t place = 0; place < worn.size(); ++place) {
    const std::string old = place < before.size() ? before[place] : "";
    if (old == worn[place]) continue;
    if (!old.empty()) _characteristicChanged->Fire(old + ".off");
    if (!worn[place].empty()) _characteristicChanged->Fire(worn[place] + ".on");
  }
}

void Player3dView::SetAngle(float angle) {
  const glm::vec3 angles = _player->Owner().Angles();
  _player->Owner().SetAngles({angles.x, angle, angles.z});
}

void Player3dManager::Listen(ui::UITouchpad& touchpad) {
  touchpad.Listen([this](float delta) { OnMoveX(delta); }, nullptr);
}

void Player3dManager::OnMoveX(float delta) {
  constexpr float kDegrees = -25;  // for each unit that the finger moves
  _angle += delta * kDegrees;
  _view->SetAngle(_angle);
}

}  // namespace game::player
