// The home dove and the player's boat on the map.
#pragma once

#include <optional>

#include "engine/scene/Object.hpp"
#include "game/map/PathwaySignals.hpp"

namespace game::map {

class PlayerView : public engine::Component {
 public:
  void Inject(UpdatePath& updatePath, PathDone& pathDone);

  void Show(const glm::vec3& dove, const glm::vec3& boat);
  engine::Object& Dove() const { return *_dove; }
  engine::Object& Boat() const { return *_boat; }
  /// The object that the player's pin follows. It moves from the boat to `point`, the place that was reached.
  engine::Object& BringMeToThePoint(const glm::vec3& point);
  /// Puts the object that the player's pin follows at its goal at once, for a map that has just opened.
  void EndBringing() const;

 private:
  void OnLateFrame() override;
  void OnUpdatePath(PathOwner owner, const glm::vec3& point, core::Ticks left);
  void OnPathDone(PathOwner, core::MapPoint) { _bow->SetActive(false); }
  /// Moves the ship to `point`, and turns it only a little each time, so that it comes around gently.
  static void Sail(engine::Object& ship, const glm::vec3& point);
  void ShowBoat();

  engine::Ref<engine::Object> _dove, _boat;
  engine::Ref<engine::Object> _bow;       // sounds while the dove or the boat sails
  engine::Ref<engine::Object> _bringer;   // followed by the player's pin on arrival
  float _speed = 4.8f, _minSpeed = 0.6f;  // of `_bringer`, in units of the map a second; slowest at the end
  FIELDS(PlayerView, _dove, _boat, _bow, _bringer, _speed, _minSpeed)

  std::optional<glm::vec3> _bringingFinish;
};

}  // namespace game::map
