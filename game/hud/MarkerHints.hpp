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

/// The ornament on a mark that somebody points at: one for the icon alone, one for all of it.
class MarkerHintComponent : public engine::Component {
 public:
  void SetOn();
  void SetOn(StateMarker state) {  // until its mark's own changes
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
  std::string Name;  // "" for what nobody can ask for
};

class SceneMarkerInteractionHint {
 public:
  static constexpr const char* MARKER_HEAD = "Markers";

  SceneMarkerInteractionHint();

  /// What a tap on the mark has to do besides; none when it has no hint, or there is one already.
  std::function<void()> Add(const engine::Object& root, const engine::Component& marker);
  void Delete(int root);
  void Clear() { _hints.clear(); }
  /// Hears which mark was tapped: the head and the name.
  void SetPress(std::function<void(std::string, std::string)> action) { _action = std::move(action); }
  /// The mark that the present quest is about, also if it comes later; "" for none.
  void SetSelectedHit(const std::string& name);
  /// Its mark is seen from any distance. The id of what is marked, or 0.
  int SelectedRoot() const;
  void Select(const std::string& name) { ChangeMarker(name, true); }
  void Deselect(const std::string& name) { ChangeMarker(name, false); }
  void ChangeMarker(std::string name, bool select);
  void DeselectAll();

 private:
  MarkerHint* Find(const std::string& name);

  std::vector<MarkerHint> _hints;
  std::function<void(std::string, std::string)> _action;
  std::string _selected;      // the mark that shows itself, or ""
  std::string _needToSelect;  // the same, or one that isn't there yet
};

}  // namespace game::hud
