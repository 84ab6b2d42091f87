// Lessons and quests point at marks in the scene by name: "Markers.Campfire".
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/container/Bound.hpp"
#include "game/hud/MarkerViews.hpp"

namespace game::hud {

struct SelectMarkerHint : engine::Signal<std::string, bool> {};
struct DeselectAllMarkersHint : engine::Signal<> {};

/// The ornament on a mark that a lesson or quest points at: `_gear` while the mark shows its icon alone,
/// `_head` while it shows all.
class MarkerHintComponent : public engine::Component {
 public:
  void SetOn();
  void SetOn(StateMarker state) {  // until the mark's own state changes
    ChangeActive(state == StateMarker::Extended, state == StateMarker::Initial);
  }
  void ChangeActive(bool head, bool gear);
  void AllOff();

 private:
  void OnCreated() override;
  void OnState(StateMarker state);

  engine::Ref<engine::Object> _head, _gear;
  FIELDS(MarkerHintComponent, _head, _gear)

  engine::Ref<AbstractListenMarker> _marker;
  bool _on = false;
};

struct MarkerHint {
  int Root = 0;  // the id of what is marked
  engine::Ref<MarkerHintComponent> Hint;
  std::string Name;  // "" when no lesson can point at the mark
};

class SceneMarkerInteractionHint {
 public:
  static constexpr const char* MARKER_HEAD = "Markers";

  SceneMarkerInteractionHint();

  /// Adds the mark's hint. Returns what a tap on the mark has to call as well, or none when the mark has no
  /// hint or `root` has one already.
  std::function<void()> Add(const engine::Object& root, const engine::Component& marker);
  void Delete(int root);
  void Clear() { _hints.clear(); }
  /// `action` gets `MARKER_HEAD` and the name of each mark that is tapped.
  void SetPress(std::function<void(std::string, std::string)> action) { _action = std::move(action); }
  /// Points at the mark that the present quest is about, also if that mark is added later. "" is none.
  void SetSelectedHit(const std::string& name);
  /// The id of the thing whose mark was pointed at last, or 0. That mark is seen from any distance.
  int SelectedRoot() const;
  void Select(const std::string& name) { ChangeMarker(name, true); }
  void Deselect(const std::string& name) { ChangeMarker(name, false); }
  void ChangeMarker(std::string name, bool select);
  void DeselectAll();

 private:
  MarkerHint* Find(const std::string& name);

  std::vector<MarkerHint> _hints;
  std::function<void(std::string, std::string)> _action;
  std::string _selected;      // the mark that was pointed at last, or ""
  std::string _needToSelect;  // the quest's mark, which may not be there yet
};

}  // namespace game::hud
