#include "game/terrain/Places.hpp"

#include <glm/gtx/quaternion.hpp>

#include "engine/base/Log.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Template.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace game::terrain {
namespace {

class Surveyor {
 public:
  Surveyor(engine::Object& island, const TerrainMesh& ground) : _island(island), _ground(ground) {}

  engine::Object& Mark(const std::string& name, const Spot& spot, engine::Object* parent = nullptr) {
    engine::Object& place = engine::Object::MakeAsleep(name, parent ? parent : &_island);
    spot.Place(place);
    Lift(place);
    return place;
  }

  /// Tilts the place as the ground slopes, for what is washed ashore.
  void LayDown(engine::Object& place) {
    const glm::vec3& at = place.LocalPosition();
    if (const TerrainMesh::Face* const face = _ground.FaceAt({at.x, at.z}))
      place.SetLocalRotation(glm::rotation(glm::vec3(0, 1, 0), face->normal) * place.LocalRotation());
  }

  std::vector<engine::Ref<engine::Object>> MarkAll(const std::string& name, const std::vector<Spot>& spots) {
    engine::Object& group = engine::Object::MakeAsleep(name, &_island);
    std::vector<engine::Ref<engine::Object>> places;
    for (const Spot& spot : spots) places.emplace_back(Mark(std::to_string(places.size()), spot, &group));
    return places;
  }

  void MarkBoxes(const std::vector<std::vector<Spot>>& boxes) {
    engine::Object& group = engine::Object::MakeAsleep("Boxes", &_island);
    for (size_t number = 0; number < boxes.size(); ++number)
      for (const Spot& spot : boxes[number])
        Mark(std::to_string(number), spot, &group).Add<world::IslandDropComponent>().SpawingGroup =
            static_cast<int>(number);
  }

  void Grow(const Stand& plants) {
    for (engine::Object* const plant : plants.Put(_island)) {
      plant->SetLayer(engine::LayerNumber("ResOnIslandExisting"));
      Lift(*plant);
    }
  }

  engine::Ref<world::DropContainerComponent> Put(const Crate& crate) {
    const auto boxes = Stand{crate.Use, {crate.At}}.Put(_island);
    auto* const loot = boxes.empty() ? nullptr : boxes[0]->Find<world::DropContainerComponent>();
    if (!loot) return nullptr;
    loot->Uid = crate.Uid;
    Lift(*boxes[0]);
    return loot;
  }

 private:
  void Lift(engine::Object& thing) const {
    const glm::vec3& at = thing.LocalPosition();
    thing.SetLocalPosition({at.x, _ground.HeightAt({at.x, at.z}), at.z});
  }

  engine::Object& _island;
  const TerrainMesh& _ground;
};

}  // namespace

void Spot::Place(engine::Object& thing) const {
  // Without a turn the direction depends on the place, so it is always the same.
  thing.SetLocalPosition({at.x, 0, at.y});
  thing.SetLocalAngles({0, turn.value_or(at.x * 97 + at.y * 61), 0});
}

std::vector<engine::Object*> Stand::Put(engine::Object& island) const {
  std::vector<engine::Object*> things;
  engine::Object* const original = engine::FindTemplate(Use);
  if (!original) return engine::LogWarning(island.Name() + ": expected a template, found no " + Use), things;
  for (const Spot& spot : At) {
    things.push_back(&engine::CopyAsleep(*original, &island));
    things.back()->SetName(original->Name());
    spot.Place(*things.back());
  }
  return things;
}

void ReadValue(engine::JsonReader& reader, Spot& spot) {
  std::vector<float> numbers;
  reader.Value(numbers);
  if (numbers.size() != 2 && numbers.size() != 3) return reader.Complain("[x, z] or [x, z, degrees]");
  spot = {{numbers[0], numbers[1]}, numbers.size() == 3 ? std::optional(numbers[2]) : std::nullopt};
}

void Places::Lay(engine::Object& island, const TerrainMesh& ground) const {
  Surveyor surveyor(island, ground);
  auto& points = island.FindOrAdd<world::IslandPoints>();
  points.PlayerSpawn = surveyor.Mark("Spawn", Spawn);
  points.View = surveyor.Mark("View", View);
  auto& model = island.FindOrAdd<world::EnvironmentModel>();
  model._placesForEnemy = surveyor.MarkAll("Enemies", Enemies);
  model._placesForTrash = surveyor.MarkAll("Trash", Trash);
  for (const auto& place : model._placesForTrash) surveyor.LayDown(*place);
  model._resOnIslandPlaces = surveyor.MarkAll("Ore", Ore);
  surveyor.MarkBoxes(Boxes);
  for (const Crate& crate : Crates)
    if (const auto box = surveyor.Put(crate)) model._myDropContainers.push_back(box);
  for (const Stand& plants : Growing) surveyor.Grow(plants);
}

}  // namespace game::terrain
