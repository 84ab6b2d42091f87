#include "game/land/Places.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Template.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace game::land {
namespace {

class Surveyor {
 public:
  Surveyor(engine::Object& island, const Ground& ground) : _island(island), _ground(ground) {}

  engine::Object& Mark(const std::string& name, const Spot& spot, engine::Object* parent = nullptr) {
    engine::Object& place = engine::Object::MakeAsleep(name, parent ? parent : &_island);
    Stand(place, spot);
    return place;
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

  void Put(const land::Stand& stand, const char* layer = nullptr) {
    engine::Object* const thing = engine::FindTemplate(stand.Use);
    if (!thing) return engine::LogWarning(_island.Name() + ": expected a template, found no " + stand.Use);
    for (const Spot& spot : stand.At) {
      engine::Object& copy = engine::CopyAsleep(*thing, &_island);
      copy.SetName(thing->Name());
      if (layer) copy.SetLayer(engine::LayerNumber(layer));
      Stand(copy, spot);
    }
  }

 private:
  void Stand(engine::Object& thing, const Spot& spot) {
    thing.SetLocalPosition({spot.at.x, _ground.HeightAt(spot.at), spot.at.y});
    thing.SetLocalAngles({0, spot.turn.value_or(_chance.Float(0, 360)), 0});
  }

  engine::Object& _island;
  const Ground& _ground;
  engine::Random _chance{31};
};

}  // namespace

void ReadValue(engine::Reader& reader, Spot& spot) {
  std::vector<float> numbers;
  reader.Value(numbers);
  if (numbers.size() != 2 && numbers.size() != 3) return reader.Complain("[x, z] or [x, z, degrees]");
  spot = {{numbers[0], numbers[1]}, numbers.size() == 3 ? std::optional(numbers[2]) : std::nullopt};
}

void Places::Lay(engine::Object& island, const Ground& ground) const {
  Surveyor surveyor(island, ground);
  auto& points = island.FindOrAdd<world::IslandPoints>();
  points.PlayerSpawn = surveyor.Mark("Spawn", Spawn);
  points.View = surveyor.Mark("View", View);
  auto& model = island.FindOrAdd<world::EnvironmentModel>();
  model._placesForEnemy = surveyor.MarkAll("Enemies", Enemies);
  model._placesForTrash = surveyor.MarkAll("Trash", Trash);
  model._resOnIslandPlaces = surveyor.MarkAll("Ore", Ore);
  surveyor.MarkBoxes(Boxes);
  for (const Stand& stand : Growing) surveyor.Put(stand, "ResOnIslandExisting");
  for (const Stand& stand : Things) surveyor.Put(stand);
}

}  // namespace game::land
