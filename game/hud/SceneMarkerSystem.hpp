// Marks that hang in the scene over what can be used: workshops, chests, plants, doors. Each frame decides
// whether a mark shows its icon, only a dot or nothing.
//   _marks.AddStation({.Root = station, .OnClick = [this] { Open(); }, .Icon = "campfire"}, true, 1);
#pragma once

#include <map>

#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/hud/AdditionalMarkerForInvisible.hpp"
#include "game/hud/MarkerHints.hpp"
#include "game/hud/SpriteMarkerFabric.hpp"
#include "game/hud/StationProgressManager.hpp"
#include "game/hud/StoryMarkers.hpp"
#include "game/hud/WallCheck.hpp"

namespace game::hud {

struct MarkerSettings {
  engine::Ref<engine::Object> Root;     // the marked object, which has only one mark
  std::optional<glm::vec3> LayerPoint;  // the ground below, if the caller knows it
  std::function<void()> OnClick;
  std::string Icon;  // "": the usual icon
  bool IsOn = true;
  // Metres from which the mark shows; 0 for the usual distance. Only `AddDot` uses `MinDistance`.
  float Distance = 0, MinDistance = 0;
  bool OnMinHeightStick = false;
  stations::StationKind StationKind = stations::StationKind::None;
  bool IsShowBeforeRadarQuestEnd = false;  // hidden until the radar's quest has ended

  /// Sets the icon of the tool that the thing takes, such as "Axe".
  void SetIcon(const std::string& typeRes);
};

struct MarkData : engine::Alive {
  engine::Ref<engine::Object> Root;
  std::string Name;  // of the object when it was marked
  bool IsOn = true;
  std::function<void()> OnClick;  // as in its `MarkerSettings`

  std::unique_ptr<hud::Winker> Winker;
  engine::Ref<DotMarker> Dot;
  engine::Ref<AbstractListenMarker> Icon;
  engine::Ref<DotListenMarker> DotListen;
  engine::Ref<StoryMarkerView> Story;
  std::string IconName;
  bool IsShowBeforeRadarQuestEnd = false;
  bool IsIgnoreMotion = false;  // keeps its icon while the player walks
  bool IsStation = false;       // floors and nearer stations hide the mark, too
  hud::WallCheck Wall;
};

class SceneMarkerSystem : public engine::ILateTickable {
 public:
  SceneMarkerSystem();

  // All of these return none when there is nothing to mark. `AddStation` and `Add` also do when `Root` has a
  // mark already.
  /// Adds a mark that shows the station's progress. `height`: metres from the ground to the mark's head,
  /// which lies higher on a taller station. A `WinkMarkerComponent` of the station replaces `height`.
  MarkData* AddStation(const MarkerSettings& settings, bool stickOn, float height);
  MarkData* Add(const MarkerSettings& settings, bool stickOn, float height);
  /// Adds a dot that can be tapped, in place of an older mark. `withPure`: also a second dot, seen from afar.
  MarkData* AddDot(const MarkerSettings& settings, bool stickOn, float height, bool withPure);
  /// Turns the mark that `root` has into one that tells a story when the player is near.
  MarkData* AddStory(engine::Object& root, std::function<void()> click, engine::Object& pivot,
                     const std::string& key);
  /// Calls `AddStory` for a radar. Returns none for anything else.
  MarkData* InitStory(engine::Object& root, std::function<void()> click, engine::Object& pivot);
  /// Shows a station's progress at once.
  void InitStation(engine::Object& root);
  MarkData* Get(const engine::Object& root);
  void Delete(const engine::Object& root);
  void ClearAll();
  void SetOn(const engine::Object& root, bool on);
  /// Switches the mark on. From now on a tap on its icon only calls `click`.
  void SetOnListen(const engine::Object& root, std::function<void()> click);
  /// Leaves only the dot of the mark, as for a chest that has been opened.
  void ChangeForDrop(const engine::Object& root);
  /// At home an arrow leads to `thing` while the player looks elsewhere, until `thing` is inactive or gone.
  void LeadTo(engine::Object& thing, const std::string& icon);

  /// The distance from the middle of the screen to the nearest icon, in parts of the screen's height.
  float NearestToCrosshair() const { return _nearest; }
  /// Taps the icon nearest to the middle of the screen whose thing can be reached. Leaves out the player's
  /// own workshops, which have to be aimed at. Returns false without such an icon.
  bool UseNearestThing() const;

  /// Whether the player walks about the dove.
  bool IsMoveOnDove() const;
  // Seconds that icons wait before they open. The getter tells those of the last icon, the setter sets all.
  float GetTimerStMark() const;
  void SetTimerMarks(float seconds);

  void LateTick() override;
  engine::clock::Ticks TimeLateTick = 0;  // how long the last `LateTick` took

 private:
  /// Where the player looks from, for one frame.
  struct Eye;

  MarkData* Register(const MarkerSettings& settings, const SpriteMarkerFabric::Views& views);
  void SetOn(MarkData& mark, bool on);
  void Forget(int root);

  bool IsWalking();
  void Update(MarkData& mark, const Eye& eye, bool isWalking, bool isSelected);
  /// Whether a wall hides the mark. A station's mark is also hidden by that of a nearer station. Other marks
  /// shine through walls when they are dots to tap, or when a lesson or quest points at them.
  bool IsHidden(MarkData& mark, const glm::vec3& pivot, const Eye& eye, bool isSelected) const;
  void ShowData(MarkData& mark);
  bool IsAskedFor(const MarkData& mark) const;  // by a lesson
  void PointAt(const glm::vec3& place, const std::string& icon);

  void OnPause(bool isPause);
  void OnScreenStateChange(core::ScreenState state) { _screenState = state; }
  void OnInitReplace();
  void OnResetReplace() { _isReplaceNow = false; }

  const WinkFabric& _winkFabric = engine::Bound();
  const SpriteMarkerFabric& _fabric = engine::Bound();
  StationProgressManager& _progress = engine::Bound();
  SceneMarkerInteractionHint& _hints = engine::Bound();
  StoryMarkerController& _stories = engine::Bound();
  const UiPointer& _uiPointer = engine::Bound();
  engine::Ref<AdditionalMarkerForInvisible> _pointer = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  const stations::Stations& _stations = engine::Bound();
  std::shared_ptr<core::IObserverLite<glm::vec3>> _playerVelocity = core::kPlayerVelosity.Read();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition = core::kPlayerPosition.Read();

  std::map<int, MarkData> _markers;  // by the id of what is marked
  engine::Ref<engine::Object> _wanted;
  std::string _wantedIcon;
  bool _isPause = false, _isReplaceNow = false;
  core::ScreenState _screenState = core::ScreenState::None;
  float _motion = 0;  // grows while the player walks, 0 when standing
  float _delay = 0;   // seconds for which the icons still stay away
  float _nearest = 1, _nearestThing = 1;
  engine::Ref<AbstractListenMarker> _thing;  // the icon that `UseNearestThing` taps
};

}  // namespace game::hud
