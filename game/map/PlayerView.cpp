#include "game/map/PlayerView.hpp"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/scene/Describe.hpp"

namespace game::map {

COMPONENT(PlayerView)

void PlayerView::Inject(UpdatePath& updatePath, PathDone& pathDone) {
  updatePath.Leave(this, &PlayerView::OnUpdatePath);
  updatePath.Listen(this, &PlayerView::OnUpdatePath);
  pathDone.Leave(this, &PlayerView::OnPathDone);
  pathDone.Listen(this, &PlayerView::OnPathDone);
}

void PlayerView::Show(const glm::vec3& dove, const glm::vec3& boat) {
  _dove->SetPosition(dove);
  _boat->SetPosition(boat);
  ShowBoat();
}

void PlayerView::OnUpdatePath(PathOwner owner, const glm::vec3& point, core::Ticks) {
  if (owner == PathOwner::PlayerDove) Sail(*_dove, point);
  Sail(*_boat, point);
  ShowBoat();
  _bow->SetActive(true);
}

void PlayerView::Sail(engine::Object& ship, const glm::vec3& point) {
  constexpr float kTurn = 0.2f;
  const glm::vec3 way = point - ship.Position();
  if (glm::dot(way, way) > 1e-8f) {
    const glm::quat ahead = engine::FromAngles(ship.AnglesTowards(point));
    ship.SetRotation(glm::slerp(ship.Rotation(), ahead, kTurn));
  }
  ship.SetPosition(point);
}

/// It hangs on the dove while the player is at home.
void PlayerView::ShowBoat() {
  constexpr float kMoored = 0.1f;
  _boat->SetActive(glm::distance(_boat->Position(), _dove->Position()) > kMoored);
}

}  // namespace game::map
