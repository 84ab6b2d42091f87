// Palms that grow on a station while its recipe runs.
#pragma once

#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"
#include "game/hud/StationProgressManager.hpp"

namespace game::stations {

/// One palm and its parts, which can be scaled down from their full size.
class GrowPalm : public engine::Component {
 public:
  void ScaleTrunk(float scale);
  void ScaleLeaves1(float scale) { _leaves1->SetLocalScale(_startScaleLeaves1 * scale); }
  void ScaleLeaves2(float scale) { _leaves2->SetLocalScale(_startScaleLeaves2 * scale); }
  void ScaleCoconuts(float scale) { _coconuts->SetLocalScale(_startScaleCoconuts * scale); }
  void PositionLeaves1(float height) { _leaves1->SetLocalPosition({0, height, 0}); }
  void PositionLeaves2(float height) { _leaves2->SetLocalPosition({0, height, 0}); }

 private:
  engine::Ref<engine::Object> _leaves1, _leaves2, _trunk, _stump, _coconuts;
  glm::vec3 _startScaleLeaves1{1}, _startScaleLeaves2{1}, _startScaleCoconuts{1}, _startScaleTrunk{1};
  FIELDS(GrowPalm, _leaves1, _leaves2, _trunk, _stump, _coconuts, _startScaleLeaves1, _startScaleLeaves2,
         _startScaleCoconuts, _startScaleTrunk)
};

/// Grows the palms of a station. Belongs on a child of the station's object.
class Grow : public engine::Component {
 public:
  void Inject(hud::StationProgressManager* stationProgressManager) {
    _stationProgressManager = stationProgressManager;
  }
  /// Shows the palms at this part of their growth: 0 removes them, at 100 they can be harvested.
  void Change(float percent);
  static void GrowUp(GrowPalm& palm, float percent);

  // `index` is that of a palm.
  void EnableObj(size_t index, bool enable);
  bool IsObjVisible(size_t index) const;
  void DisableMarkerComponent(size_t index, bool disable);  // a disabled palm can't be harvested

  void DisableAll();

 private:
  void OnCreated() override;
  void OnLateFrame() override;

  hud::StationProgressManager* _stationProgressManager = nullptr;  // null: nothing grows
  float _shown = -1;
  std::vector<engine::Ref<GrowPalm>> _growObject;
  FIELDS(Grow, _growObject)
};

}  // namespace game::stations
