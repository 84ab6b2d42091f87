// Marks that hang in the scene over what can be used: workshops, chests, plants, doors.
//   _marks.AddStation({.Root = station, .OnClick = [this] { Open(); }, .Icon = "campfire", .Distance = 4},
//   true, 1);
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/base/Ref.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Object.hpp"

namespace game::hud {

struct MarkerSettings {
  engine::Ref<engine::Object> Root;     // what is marked; there is one mark for each
  std::optional<glm::vec3> LayerPoint;  // the ground there, if the caller knows it
  std::function<void()> OnClick;
  std::string Icon;  // "" is the usual one
  bool IsOn = true;
  float Distance = 0, MinDistance = 0;  // metres at which it shows; 0: the usual way
  bool OnMinHeightStick = false;
  std::string StationKind;
  bool IsShowBeforeRadarQuestEnd = false;  // stays as it is made until that quest has ended

  /// By the tool that it takes, such as "Axe".
  void SetIcon(const std::string& typeRes);
};

struct MarkData : engine::Alive {
  engine::Ref<engine::Object> Root;
  std::string Name;  // the object's, when it was marked
  bool IsOn = true;
  bool IsShowBeforeRadarQuestEnd = false;
  std::function<void()> OnClick;
};

class SceneMarkerSystem {
 public:
  // None when there is nothing to mark, or a mark already.
  MarkData* AddStation(const MarkerSettings& settings, bool stickOn, float height);
  MarkData* Add(const MarkerSettings& settings, bool stickOn, float height);
  /// A dot that can be tapped; takes the place of an older mark.
  MarkData* AddDot(const MarkerSettings& settings, bool stickOn, float height, bool withPure);
  /// Turns the mark of an object into one that tells a story when the player is near.
  MarkData* AddStory(engine::Object& root, std::function<void()> click, engine::Object& pivot,
                     const std::string& key);
  /// Shows a station's progress at once.
  void InitStation(engine::Object& root);
  MarkData* Get(const engine::Object& root);
  void Delete(const engine::Object& root);
  void ClearAll();
  void SetOn(const engine::Object& root, bool on);
  void SetOnListen(const engine::Object& root, std::function<void()> click);
  /// An opened chest keeps just a dot.
  void ChangeForDrop(const engine::Object& root);

 private:
  MarkData* Make(const MarkerSettings& settings);
  std::map<int, MarkData> _markers;  // by the id of what is marked
};

}  // namespace game::hud
