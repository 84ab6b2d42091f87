// The course of each journey, as a moving line on the sea of the map.
#pragma once

#include "engine/graphics/Effects.hpp"
#include "game/map/PathwaySignals.hpp"

namespace game::map {

class PathView : public engine::Component {
 public:
  void Show(const std::vector<glm::vec3>& points, bool isFast);
  void SetFast(bool isFast);

 private:
  void OnLateFrame() override;

  engine::Ref<engine::Line> _line;
  engine::Gradient _usual, _fast;
  float _speed = 0.1f;  // of the pattern, in parts of it a second; four times as much in a hurry
  FIELDS(PathView, _line, _usual, _fast, _speed)

  bool _isFast = false;
};

class PathsViewer : public engine::Component {
 public:
  void Create(PathOwner owner, const std::vector<glm::vec3>& points, bool isFast);
  /// From now on it goes fast.
  void Change(PathOwner owner);
  void Delete(PathOwner owner);

 private:
  engine::Ref<PathView> _boatPath, _dovePath;  // one of each kind
  FIELDS(PathsViewer, _boatPath, _dovePath)

  std::map<PathOwner, engine::Ref<PathView>> _createdPaths;
};

}  // namespace game::map
