// The mark over a station or a timed chest: an icon while the station rests, else what is made, how far that
// is, and what is ready.
#pragma once

#include <optional>

#include "engine/interface/Controls.hpp"
#include "game/hud/MarkerViews.hpp"
#include "game/hud/StationProgress.hpp"

namespace game::hud {

struct DataFromLongEntry;

/// One place of the station: an item's icon in a ring that fills up.
class FieldMarker : public engine::Component {
 public:
  void SetProgress(float progress);  // ready once it reaches 1
  void SetIcon(const std::string& name);

 private:
  engine::Ref<engine::Image> _back, _fill, _icon;
  engine::Color _backColor, _fullColor;
  FIELDS(FieldMarker, _back, _fill, _icon, _backColor, _fullColor)
};

class StationMarker : public AbstractListenMarker {
 public:
  void SetIcon(const std::string& iconName) override;
  StateMarker GetState() const override { return _isGear ? StateMarker::Initial : StateMarker::Extended; }
  /// From now on the mark is seen from up to 5 metres while everything is done.
  void SetNeedChangeDistanceOnDone() { _startSqrDistance = _maxSqrDistance; }

  /// Shows the progress. Sorts its places if needed, and returns whether they were sorted.
  virtual bool SetData(StationProgress& progress);
  void SetData(const DataFromLongEntry& data);  // of a collector, which fills up
  void SetData(int second, float progress);     // of a chest that can be opened in so many seconds
  void SetFirstCellEmpty();

 protected:
  void ShowOne(const std::string& icon, float progress);
  void ShowTimeOf(const CellProgress* running);  // none: nothing is under way
  void OnDone(bool isDone);
  void ChangeGear(bool on);
  const std::string& IconName() const { return _iconName; }

 private:
  void Fade(float canvas, float icons) override;
  float Turn(const glm::vec3& uvCoord) override;
  FieldMarker& Field(size_t place);
  void ShowFields(size_t count);
  void SetTime(const std::string& text);

  engine::Ref<engine::Group> _canvas, _gear, _content;
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<FieldMarker>> _fields;  // more are made when a station has more places
  engine::Ref<engine::Label> _time;
  bool _keepsOrder = false;
  float _iconsAlpha = 0.9f;
  glm::vec4 _insideRect{0.2f, 0.25f, 0.75f, 1.15f};  // the part of the screen in which the mark is opaque
  float _radiusRect = 0.1f;                          // how far outside `_insideRect` the mark is invisible
  FIELDS_AFTER(AbstractListenMarker, StationMarker, _canvas, _gear, _content, _icon, _fields, _time,
               _keepsOrder, _iconsAlpha, _insideRect, _radiusRect)

  std::string _iconName;
  bool _isGear = true;
  std::optional<float> _startSqrDistance;
};

/// One ring for all places of a catcher, with a lamp for each place that has caught something. A wheel turns
/// while the catcher waits for more.
class StationCatcherMarker : public StationMarker {
 public:
  /// What is nearly caught comes first.
  bool SetData(StationProgress& progress) override;

 private:
  void OnFrame() override;

  std::vector<engine::Ref<engine::Object>> _bullets;
  engine::Ref<engine::Object> _inProcess, _processDone;
  FIELDS_AFTER(StationMarker, StationCatcherMarker, _bullets, _inProcess, _processDone)
};

}  // namespace game::hud
