// The glow around marked things that the player is near, and what an object says about its own mark.
#pragma once

#include <glm/geometric.hpp>
#include <optional>

#include "engine/graphics/Model.hpp"
#include "engine/scene/Layers.hpp"

namespace game::hud {

/// A mark: an icon, mostly on a stick.
struct WinkMakerData {
  engine::Ref<engine::Object> Parent;
  glm::vec3 Pivot{0};
  std::optional<glm::vec3> LayerPoint;  // the ground below the mark, if known
  engine::LayerMask Layer;              // what counts as ground
  bool IsCastToGetPivot = false;        // the mark stands on the ground below `Pivot`
  float Height = 0.7f;                  // of the stick
  bool IsAnchorHeight = false;
  float AnchorHeight = 0;  // of the icon above the ground, in place of `Height`
  bool IsStickOn = true, OnMinHeightStick = true;
  bool IsNotAbowe = false;  // things in front of the mark hide it
  std::string Icon;
  float DistanceDotIcon = 4;  // metres, from which on a dot takes the icon's place
  float MinDistanceDotIcon = 0;
};

/// Gives the mark over its object a position or a glow of its own.
class WinkMarkerComponent : public engine::Component {
 public:
  WinkMakerData GetMarkerData() const;
  const std::vector<engine::Ref<engine::Model>>& GetWinkMeshes() const { return _winkMeshes; }

  void SetPivot(engine::Object& pivot) { _pivot = pivot; }
  /// Lets the mark move with `anchor` instead of the object itself.
  void SetAnchor(engine::Object& anchor) { _anchor = anchor; }
  /// Sets the height of the icon above the ground.
  void SetHeigtAnchor(float height) {
    _isAnchorHeight = true;
    _heightAnchor = height;
    _onMinHeightStick = false;
  }

 private:
  std::vector<engine::Ref<engine::Model>> _winkMeshes;  // what glows; none: the whole object
  engine::Ref<engine::Object> _pivot;                   // none: the object itself
  bool _isNotAbowe = false, _isCastToGetPivot = false;
  engine::LayerMask _supportLayer;
  bool _onMinHeightStick = true, _stickOn = true;
  float _height = 0.7f;
  bool _isAnchorHeight = false;
  float _heightAnchor = 0.7f;
  engine::Ref<engine::Object> _anchor;
  FIELDS(WinkMarkerComponent, _winkMeshes, _pivot, _isNotAbowe, _isCastToGetPivot, _supportLayer,
         _onMinHeightStick, _stickOn, _height, _isAnchorHeight, _heightAnchor, _anchor)
};

/// The glow of one thing.
class Winker {
 public:
  Winker(std::vector<engine::Ref<engine::Model>> meshes, float maxDistance)
      : _meshes(std::move(meshes)), _maxSqrDistance(maxDistance * maxDistance) {}
  ~Winker() { Destroy(); }
  Winker(const Winker&) = delete;

  void Show(float sqrDistance) { SetOn(sqrDistance < _maxSqrDistance); }
  void Show(const glm::vec3& player, const glm::vec3& thing) {
    Show(glm::dot(player - thing, player - thing));
  }
  void SetOn(bool on);
  void Destroy();

 private:
  std::vector<engine::Ref<engine::Model>> _meshes;  // models to glow; empty once their glow is made
  std::vector<engine::Ref<engine::Object>> _winks;
  float _maxSqrDistance;
  bool _isOn = false;
};

class WinkFabric {
 public:
  std::unique_ptr<Winker> Create(const engine::Object& parent, float maxDistance) const;
};

}  // namespace game::hud
