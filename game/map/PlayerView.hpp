// The home dove and the player's boat on the map.
#pragma once

#include <optional>

#include "engine/scene/Object.hpp"
#include "game/map/PathwaySignals.hpp"

namespace game::map {

class PlayerView : public engine::Component {
 public:
  void Inject(UpdatePath& updatePath, PathDone& pathDone);

  /// Where both lie, or lay when the journey began.
  void Show(const glm::vec3& dove, const glm::vec3& boat);
  engine::Object& Dove() const { return *_dove; }
  engine::Object& Boat() const { return *_boat; }
  /// What leads the player's mark from the boat to the place that he has reached.
  engine::Object& BringMeToThePoint(const glm::vec3& point);
  /// Whoever opens the map finds the mark where it belongs.
  void EndBringing() const;

 private:
  void OnLateFrame() override;
  void OnUpdatePath(PathOwner owner, const glm::vec3& point, core::Ticks left);
  void OnPathDone(PathOwner, core::MapPoint) { _bow->SetActive(false); }
  /// A little towards where it goes, so that it comes around gently.
  static void Sail(engine::Object& ship, const glm::vec3& point);
  void ShowBoat();

  engine::Ref<engine::Object> _dove, _boat;
  engine::Ref<engine::Object> _bow;  // heard while one of them sails
  engine::Ref<engine::Object> _bringer;
  float _speed = 4.8f, _minSpeed = 0.6f;  // of the bringer, in units of the map a second; slowest at the end
  FIELDS(PlayerView, _dove, _boat, _bow, _bringer, _speed, _minSpeed)

  std::optional<glm::vec3> _bringingFinish;
};

}  // namespace game::map
