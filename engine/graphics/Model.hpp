// Low-poly things, put together from primitives in a template's own data:
//   "Model": { "Parts": [ { "Kind": "Box", "Size": [1, 0.2, 1], "At": [0, 0.1, 0], "Color": "#b98a57" } ] }
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Material.hpp"
#include "engine/physics/Collider.hpp"

namespace engine {

struct ModelPart {
  enum class Form {
    Box,       // Size
    Cylinder,  // Size.x and z across, y high; Sides
    Cone,      // a cylinder whose top is Top times as wide
    Ball,      // Size across; Sides
    Lathe,     // Profile turned around the upright axis: x is the radius, y the height
    Rock,      // a ball with seeded dents, Rough deep
    Palm,      // a bent trunk with leaves, Size.y high, seeded
    Plane,     // flat, facing up
    Tube,      // along the points of Path, Size.x thick
  };

  Form Kind = Form::Box;
  glm::vec3 Size{1}, At{0}, Turn{0};
  engine::Color Color;
  std::string Material;  // "" is the model's first
  int Sides = 8, Seed = 0;
  float Top = 0, Rough = 0.2f, Bevel = 0;
  std::vector<glm::vec2> Profile;
  std::vector<glm::vec3> Path;

  FIELDS(ModelPart, Kind, Size, At, Turn, Color, Material, Sides, Seed, Top, Rough, Bevel, Profile, Path)
};
NAMES(ModelPart::Form, Box, Cylinder, Cone, Ball, Lathe, Rock, Palm, Plane, Tube)

/// Triangles in one or more groups, each with its material's place in the renderer's list. Shared and never
/// changed.
class Mesh {
 public:
  struct Corner {
    glm::vec3 position, normal;
    Color color;
    glm::vec2 texture{0};
  };
  struct Group {
    std::vector<Corner> corners;  // three a triangle
  };

  static std::shared_ptr<const Mesh> Make(std::vector<Group> groups);
  /// Equal parts give the same mesh. Material names are listed in `materials` as the groups need them.
  static std::shared_ptr<const Mesh> Make(const std::vector<ModelPart>& parts,
                                          std::vector<std::string>& materials);

  const std::vector<Group>& Groups() const { return _groups; }
  const Box& Bounds() const { return _bounds; }
  ~Mesh();

 private:
  Mesh() = default;
  friend class Renderer;
  std::vector<Group> _groups;
  Box _bounds;
  mutable std::unique_ptr<struct MeshBuffer> _buffer;
};

/// Draws a mesh at its object's place.
class Model : public Component {
 public:
  Model();
  ~Model() override;

  const std::shared_ptr<const Mesh>& GetMesh() const;
  void SetMesh(std::shared_ptr<const Mesh> mesh);
  /// The very materials that were set, not copies. One more than the mesh has groups draws over the whole
  /// thing.
  const std::vector<MaterialRef>& GetMaterials() const;
  void SetMaterials(std::vector<MaterialRef> materials);

  /// A colour for this renderer alone over the materials' own "_Color"; none takes it away again. Alpha 0
  /// makes it invisible.
  void SetOverride(std::optional<Color> color) { _override = color; }
  const std::optional<Color>& Override() const { return _override; }

  Box Bounds() const;  // in the world
  bool CastsShadow() const { return Shadow; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::vector<ModelPart> Parts;
  std::vector<MaterialRef> Materials;
  bool Shadow = true;
  mutable std::shared_ptr<const Mesh> _mesh;
  mutable bool _built = false;
  std::optional<Color> _override;

  FIELDS(Model, Parts, Materials, Shadow)
};

}  // namespace engine
