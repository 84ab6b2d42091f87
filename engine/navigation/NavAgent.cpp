#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(NavAgent)

bool NavAgent::IsOnMesh() const {
  return NavMesh::Current() && NavMesh::Current()->Nearest(Owner().Position(), 1);
}

bool NavAgent::SetDestination(const glm::vec3& point) {
  // Keeps the route for nearly the same point, as an agent that follows somebody asks in every frame.
  if (!_way.empty() && glm::distance(point, _destination) < 0.1f) return true;
  _way.clear();
  if (NavMesh::Current()) _way = NavMesh::Current()->FindPath(Owner().Position(), point);
  _destination = point;
  return !_way.empty();
}

void NavAgent::OnFrame() {
  const float time = clock::Delta();
  if (time <= 0) return;
  const glm::vec3 start = Owner().Position();
  const bool walks = !_stopped && !_way.empty();
  const float speed = walks ? std::min(Speed, glm::length(_velocity) + Acceleration * time) : 0;

  glm::vec3 at = start;
  for (float left = speed * time; left > 0 && !_way.empty();) {
    const bool last = _way.size() == 1;
    const glm::vec3 ahead = _way.front() - at;
    const float distance = glm::length(ahead) - (last ? StopDistance : 0);
    if (distance > left) {
      at += glm::normalize(ahead) * left;
      break;
    }
    if (distance > 0) at += glm::normalize(ahead) * distance;
    left -= std::max(distance, 0.f);
    _way.erase(_way.begin());
  }
  _velocity = (at - start) / time;
  if (at == start) return;
  Owner().SetPosition(at);
  if (!TurnsItself || std::hypot(_velocity.x, _velocity.z) < 0.01f) return;
  const float wanted = glm::degrees(std::atan2(_velocity.x, _velocity.z));
  const float turn = WrapAngle(wanted - Owner().Angles().y + 180) - 180;
  const float most = TurnSpeed * time;
  Owner().SetAngles(Owner().Angles() + glm::vec3(0, glm::clamp(turn, -most, most), 0));
}

}  // namespace engine
