#include "engine/graphics/Model.hpp"

#include <unordered_map>

#include "engine/graphics/Shapes.hpp"
#include "engine/graphics/Stage.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Model)

MeshRef Mesh::Make(std::vector<Group> groups) {
  const std::shared_ptr<Mesh> mesh(new Mesh);
  mesh->_groups = std::move(groups);
  glm::vec3 low(INFINITY), high(-INFINITY);
  for (const Group& group : mesh->_groups)
    for (const Corner& corner : group.corners) {
      low = glm::min(low, corner.position);
      high = glm::max(high, corner.position);
    }
  if (low.x <= high.x) mesh->_bounds = {(low + high) * 0.5f, (high - low) * 0.5f};
  return mesh;
}

MeshRef Mesh::Make(const std::vector<ModelPart>& parts) {
  std::vector<Group> groups;
  for (const ModelPart& part : parts) {
    auto group = std::find_if(groups.begin(), groups.end(),
                              [&](const Group& known) { return known.material == part.Material; });
    if (group == groups.end())  // the unnamed material is the first one
      group = groups.insert(part.Material.empty() ? groups.begin() : groups.end(), {part.Material, {}});
    AddShape(part, group->corners);
  }
  return Make(std::move(groups));
}

void ReadValue(Reader& reader, MeshRef& mesh) {
  static auto& known = *new std::unordered_map<std::string, std::weak_ptr<const Mesh>>;
  std::vector<ModelPart> parts;
  reader.Value(parts);
  std::weak_ptr<const Mesh>& shared = known[ToText(parts)];
  mesh = shared.lock();
  if (!mesh) shared = mesh = Mesh::Make(parts);
}

const std::vector<MaterialRef>& Model::GetMaterials() const {
  if (Parts)
    for (size_t i = Materials.size(); i < Parts->Groups().size(); ++i)
      Materials.push_back(FindMaterial(Parts->Groups()[i].material));
  return Materials;
}

Box Model::Bounds() const {
  if (!Parts) return {Owner().Position(), glm::vec3(0)};
  const glm::mat4& place = Owner().Matrix();
  const Box& own = Parts->Bounds();
  const glm::vec3 half = glm::abs(glm::vec3(place[0])) * own.half.x +
                         glm::abs(glm::vec3(place[1])) * own.half.y +
                         glm::abs(glm::vec3(place[2])) * own.half.z;
  return {glm::vec3(place * glm::vec4(own.center, 1)), half};
}

void Model::OnEnabled() { TheStage().models.push_back(this); }
void Model::OnDisabled() { std::erase(TheStage().models, this); }

}  // namespace engine
