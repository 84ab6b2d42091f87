#include "game/player/ThingInHand.hpp"

#include <algorithm>
#include <array>

#include "engine/graphics/Model.hpp"
#include "engine/graphics/Portrait.hpp"
#include "engine/scene/Template.hpp"

namespace game::player {
namespace {

constexpr float kLong = 0.26f, kThick = 0.11f;
constexpr glm::vec3 kPalm{-0.01f, 0.03f, 0.02f};
constexpr glm::vec3 kTurn{0, 255, 0};  // the front faces the player as in the item's icon

}  // namespace

engine::Object* PutInHand(engine::Container& container, const std::string& uid, engine::Object& hand) {
  engine::Object* const look = uid.empty() ? nullptr : engine::FindLook("Items/" + uid);
  if (!look || !look->FindBelow<engine::Model>()) return nullptr;
  const engine::Box bounds = engine::BoundsOf(*look);
  std::array sides = {2 * bounds.half.x, 2 * bounds.half.y, 2 * bounds.half.z};
  std::sort(sides.begin(), sides.end());
  const float scale = std::min(kLong / sides[2], kThick / sides[1]);
  const auto* const portrait = look->Find<engine::Portrait>();
  const glm::quat turn =
      engine::FromAngles(kTurn) * engine::FromAngles(portrait ? portrait->Turn : glm::vec3(0));

  engine::Object& held = engine::Object::Make(uid, &hand);
  held.SetLocalScale(glm::vec3(scale));
  held.SetLocalRotation(turn);
  held.SetLocalPosition(kPalm - turn * (scale * glm::vec3(bounds.center.x, bounds.Min().y, bounds.center.z)));
  engine::Instantiate(container, *look, &held);
  return &held;
}

}  // namespace game::player
