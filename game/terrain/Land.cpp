#include "game/terrain/Land.hpp"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"

namespace game::terrain {

COMPONENT(Footing)
COMPONENT(Land)

Floor Footing::FloorOn(const Relief& relief) const {
  const glm::vec3& place = Owner().LocalPosition();
  Floor floor{{place.x, place.z}, Size / 2.f, Owner().LocalAngles().y, Rim, 0};
  const float angle = glm::radians(floor.turn);
  const glm::vec2 right(std::cos(angle), -std::sin(angle)), ahead(std::sin(angle), std::cos(angle));
  for (const glm::vec2 corner : {glm::vec2(1, 1), {1, -1}, {-1, 1}, {-1, -1}}) {
    const glm::vec2 at = floor.half * corner;
    floor.height += relief.WildHeightAt(floor.at + right * at.x + ahead * at.y) / 4;
  }
  return floor;
}

void Land::OnAuthored() {
  if (Relief.Shore.empty() || Relief.Rings.empty()) return;  // a template that islands start from
  for (const Stand& stand : Things) stand.Put(Owner());
  const std::vector<engine::Object*> things = Owner().Children();
  terrain::Relief relief = Relief;
  std::vector<Floor> taken;
  for (const engine::Object* const thing : things)
    if (const Footing* const footing = thing->Find<Footing>()) {
      taken.push_back(footing->FloorOn(relief));
      if (footing->On == Footing::Kind::Level) relief.floors.push_back(taken.back());
    }
  const TerrainMesh ground(relief, Paint);
  for (engine::Object* const thing : things) StandOnGround(*thing, ground);
  Show(ground.Meshes(), _ground);
  Show(ScatterFoliage(Plants, ground, taken, {}, false), _plants);
  std::vector<Floor> clear = taken;  // no shrub grows through a wall, or hides what is to be found
  const auto keepClear = [&](const std::vector<Spot>& places) {
    for (const Spot& place : places) clear.push_back({place.at, glm::vec2(0.8f), 0, 0, 0});
  };
  keepClear(Places.Ore);
  keepClear(Places.Trash);
  for (const std::vector<Spot>& box : Places.Boxes) keepClear(box);
  for (const Crate& crate : Places.Crates) keepClear({crate.At});
  KeepOpen(taken);
  Show(ScatterFoliage(Shrubs, ground, taken, clear, true), _shrubs);
  Places.Lay(Owner(), ground);
}

/// Adds the ways and the landing place to `taken`, so that no shrub stands there.
void Land::KeepOpen(std::vector<Floor>& taken) const {
  taken.push_back({Places.Spawn.at, glm::vec2(4), 0, 0, 0});
  for (const Way& way : Relief.Ways)
    for (size_t i = 1; i < way.Path.size(); ++i) {
      const glm::vec2 along = way.Path[i] - way.Path[i - 1];
      taken.push_back({(way.Path[i] + way.Path[i - 1]) / 2.f,
                       {way.Width / 2 + 0.8f, glm::length(along) / 2},
                       glm::degrees(std::atan2(along.x, along.y)),
                       0,
                       0});
    }
}

void Land::StandOnGround(engine::Object& thing, const TerrainMesh& ground) const {
  const glm::vec3 place = thing.LocalPosition();
  const auto heightAt = [&](const glm::vec3& at) { return ground.HeightAt({at.x, at.z}); };
  const Footing* const footing = thing.Find<Footing>();
  if (footing && footing->On == Footing::Kind::Water) return;
  if (!footing || footing->On == Footing::Kind::Level)
    return thing.SetLocalPosition(place + glm::vec3(0, heightAt(place), 0));

  const glm::quat turn = thing.LocalRotation();
  const glm::vec3 right = turn * glm::vec3(footing->Size.x / 2, 0, 0),
                  ahead = turn * glm::vec3(0, 0, footing->Size.y / 2);
  const float onRight = heightAt(place + right), onLeft = heightAt(place - right),
              before = heightAt(place + ahead), behind = heightAt(place - ahead);
  const glm::vec3 tilt(std::atan2(behind - before, footing->Size.y), 0,
                       std::atan2(onRight - onLeft, footing->Size.x));
  thing.SetLocalRotation(turn * engine::FromAngles(glm::degrees(tilt)));
  thing.SetLocalPosition(place + glm::vec3(0, (onRight + onLeft + before + behind) / 4, 0));
}

void Land::Show(const std::vector<engine::MeshRef>& meshes, const engine::TemplateRef& look) {
  engine::Object* const original = look.Get();
  if (!original) return;
  engine::Object& group = engine::Object::MakeAsleep(original->Name(), &Owner());
  for (const engine::MeshRef& mesh : meshes)
    engine::CopyAsleep(*original, &group).Find<engine::Model>()->SetMesh(mesh);
}

}  // namespace game::terrain
