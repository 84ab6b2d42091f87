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
  float _speed = 0.1f;  // lengths of the pattern a second; four times as many in a hurry
  FIELDS(PathView, _line, _usual, _fast, _speed)

  bool _isFast = false;
};

class PathsViewer : public engine::Component {
 public:
  void Create(PathOwner owner, const std::vector<glm::vec3>& points, bool isFast);
  /// Shows the journey as a hurried one.
  void Change(PathOwner owner);
  void Delete(PathOwner owner);

 private:
  engine::Ref<PathView> _boatPath, _dovePath;  // originals, which are copied for each journey
  FIELDS(PathsViewer, _boatPath, _dovePath)

  std::map<PathOwner, engine::Ref<PathView>> _createdPaths;
};

}  // namespace game::map
