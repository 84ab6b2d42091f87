// Low-poly things, put together from primitives in a template's own data:
//   "Model": { "Parts": [ { "Kind": "Box", "Size": [1, 0.2, 1], "At": [0, 0.1, 0], "Color": "#b98a57" } ] }
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Material.hpp"
#include "engine/physics/Collider.hpp"

namespace engine {
namespace physics {
struct Ray;
}

struct ModelPart {
  enum class Form {
    Box,       // Size; Bevel cuts off its edges, as with Cylinder and Cone
    Cylinder,  // Size.x and z across, y high; Sides
    Cone,      // a cylinder whose top is Top times as wide
    Ball,      // Size across; more faces with more Sides, as with Rock and Island
    Lathe,     // Profile turned around the upright axis, x the radius, y the height; Size.x and z stretch it
    Rock,      // a ball with seeded dents, Rough deep
    Palm,    // a bent trunk with leaves of this Color, Size.y high and Size.x times as wide as usual; seeded
    Tube,    // along the points of Path, Size.x thick
    Plate,   // a polygon with the corners Path, listed around its edge, Size.x thick; 0: thin as a leaf
    Island,  // land of this Color that rises Size.y out of the water, with a seeded shore and sandy beaches
  };

  Form Kind = Form::Box;
  glm::vec3 Size{1}, At{0}, Turn{0};  // At is the middle; palms and islands stand on it
  engine::Color Color;
  std::string Material;  // "" is the model's first material
  int Sides = 8, Seed = 0;
  float Top = 0, Rough = 0.2f, Bevel = 0;
  std::vector<glm::vec2> Profile;
  std::vector<glm::vec3> Path;
  // The part is repeated Count times: each a Step farther on, swung around the upright axis by Swing more
  // degrees, and a little crooked unless Rough is 0.
  int Count = 1;
  glm::vec3 Step{0};
  float Swing = 0;

  FIELDS(ModelPart, Kind, Size, At, Turn, Color, Material, Sides, Seed, Top, Rough, Bevel, Profile, Path,
         Count, Step, Swing)
};
NAMES(ModelPart::Form, Box, Cylinder, Cone, Ball, Lathe, Rock, Palm, Tube, Plate, Island)

enum class Lod { Fine, Coarse };  // levels of detail; Coarse lacks what is seen only from near by

/// Triangles in one or more groups, each with a material of its own. Shared and never changed.
class Mesh {
 public:
  struct Vertex {
    glm::vec3 position, normal;
    Color color;
    glm::vec2 texture{0};
  };
  struct Group {
    std::string material;          // used unless the model has another
    std::vector<Vertex> vertices;  // three a triangle
  };

  static std::shared_ptr<const Mesh> Make(std::vector<Group> groups);
  static std::shared_ptr<const Mesh> Make(const std::vector<ModelPart>& parts);
  /// Makes a mesh that frees its triangles here once the card has them. For many meshes that cast no shadow
  /// and needn't be met by rays.
  static std::shared_ptr<const Mesh> MakeForCard(Group group);

  const std::vector<Group>& Groups() const { return _groups; }
  const Box& Bounds() const { return _bounds; }
  /// The parts that the mesh was made of, with repeated ones listed one by one. Empty when it was made of
  /// triangles.
  std::vector<ModelPart> Pieces() const;
  /// The graphics card's copy, made at first use.
  struct MeshBuffer& Buffer() const;
  /// The mesh at this level of detail, with the same groups. Made at first use.
  const Mesh& AtLod(Lod lod) const;
  /// For models that move: the mesh with fewer triangles, which looks about the same from so many metres.
  const Mesh& LodFrom(float metres) const;

 private:
  Mesh(std::vector<Group> groups, std::vector<ModelPart> parts);
  std::shared_ptr<const Mesh> IfLess(std::vector<Group> groups) const;

  mutable std::vector<Group> _groups;
  bool _isForCard = false;
  Box _bounds;
  std::vector<ModelPart> _parts;  // empty if made of triangles
  mutable std::shared_ptr<const Mesh> _coarse, _from[3];
  mutable std::shared_ptr<MeshBuffer> _buffer;
};
using MeshRef = std::shared_ptr<const Mesh>;  // in authored files a list of parts
/// Equal lists of parts give the same mesh.
void ReadValue(JsonReader& reader, MeshRef& mesh);

/// Draws a mesh at its object's place.
class Model : public Component {
 public:
  const MeshRef& GetMesh() const { return Parts; }
  void SetMesh(MeshRef mesh);
  /// The materials themselves, not copies. One for each group of the mesh; an extra one is drawn over the
  /// whole model.
  const std::vector<MaterialRef>& GetMaterials() const;
  void SetMaterials(std::vector<MaterialRef> materials);

  /// Draws this model in `color` in place of its materials' "_Color", or with these again when there is none.
  /// Alpha 0 makes the model invisible.
  void SetOverride(std::optional<Color> color);
  const std::optional<Color>& Override() const { return _override; }

  Box Bounds() const;  // in the world
  /// How far along the ray the first triangle is met, in lengths of the direction; infinite when none is.
  float IntersectRay(const physics::Ray& ray) const;
  bool CastsShadow() const { return Shadow; }
  /// Whether the model is still drawn from so far away.
  bool Reaches(float metres) const { return !Reach || metres < Reach; }
  /// Whether the model has ever kept moving for a few frames, as creatures and drifting things do.
  bool IsLively() const { return _moves > 3; }
  /// The batch that draws the model while it stands still, or null.
  const class StaticBatch* Batch() const { return _batch; }

 private:
  friend class StaticBatch;
  friend class StaticBatches;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnMoved() override {
    _moves += _calm == 1;
    Changed();
  }
  void Changed();

  MeshRef Parts;
  mutable std::vector<MaterialRef> Materials;  // `GetMaterials` adds those of the mesh for groups without one
  bool Shadow = true;
  float Reach = 0;  // metres from which it isn't drawn, 0: always drawn; only for models without Shadow
  std::optional<Color> _override;
  StaticBatch* _batch = nullptr;
  int _calm = 0;   // frames since the model last changed, while in no batch
  int _moves = 0;  // frames in which it moved right after moving in the frame before

  FIELDS(Model, Parts, Materials, Shadow, Reach)
};

/// The box in the world around all models of `thing`, which must have one.
Box BoundsOf(const Object& thing);
/// The same as `Model::IntersectRay`, for whichever of the thing's models the ray meets first.
float IntersectRay(const Object& thing, const physics::Ray& ray);

}  // namespace engine
