#include "game/story/Executors.hpp"

#include "engine/base/Log.hpp"
#include "game/hud/MapButton.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/stations/StationManager.hpp"
#include "game/story/Dialogs.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"
#include "game/world/InteractionManager.hpp"

namespace game::story {

void BaseExecutorWaitStatistics::EnableAction(bool isEnable) {
  if (std::exchange(_isEnable, isEnable) == isEnable) return;
  if (isEnable)
    _statisticsHappened.Listen(this, &BaseExecutorWaitStatistics::OnHappened);
  else
    _statisticsHappened.Unlisten(this, &BaseExecutorWaitStatistics::OnHappened);
}

void BaseExecutorSwitcherFindMarker::EnableAction(bool isEnable) {
  BaseExecutorWaitStatistics::EnableAction(isEnable);
  _getterForFindMarkers.SetMarkerWait(*this, Type(),
                                      [this](FindMarkerComponent& marker) { OnFindMarker(marker); });
  if (!isEnable) _getterForFindMarkers.RemoveMarkerWait(*this, Type());
}

void BaseExecutorSwitcherFindMarker::OnFindMarker(FindMarkerComponent& marker) {
  marker.Show(_isEnable);
  const auto* const advanced = dynamic_cast<FindAdvancedMarkerComponent*>(&marker);
  if (!advanced) return;
  for (const auto& [name, object] : advanced->AdditionalObjects)
    if (object) object->SetActive(name == engine::NameOf(Type()));
}

void PlainExecutor::EnableAction(bool isEnable) {
  BaseExecutorSwitcherFindMarker::EnableAction(isEnable);
  if (!Row.Dot.empty()) _interactionManager.CreateMarker(Row.Dot, !isEnable);
  if (isEnable && !Row.Talk.empty() && Row.When.empty()) BeginTalk();
}

void PlainExecutor::OnStatistics(const std::string& key) {
  if (!Row.When.empty() && key == Row.When) BeginTalk();
}

void PlainExecutor::BeginTalk() {
  Row.Speaker ? _windows.AddInQueue([this] { TurnAndTalk(); }) : _dialogSignals.StartInstantly.Fire(Row.Talk);
}

void PlainExecutor::TurnAndTalk() {
  constexpr float kTurn = 0.6f, kKnee = 0.4f;  // seconds; metres, so the speaker shows above the window
  const FindMarkerComponent* const speaker = _getterForFindMarkers.Get(*Row.Speaker);
  const auto begin = [this] { _dialogSignals.StartInstantly.Fire(Row.Talk); };
  if (!speaker || !speaker->Owner().IsActive()) return begin();
  _lockInput.Fire(kTurn);
  _lookAt.Fire(speaker->Owner().Position() + glm::vec3(0, kKnee, 0), kTurn);
  engine::Later(kTurn, begin);
}

/// Shows a card on the dove's radar that says who calls. A click on the card opens the map.
class BaseExecutorRadarMarker : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind; }
  void EnableAction(bool isEnable) override;

  TypeDiaryExecutors Kind{};

 private:
  void EnableRadar(FindMarkerComponent& radar);
  void OnClickRadar();

  hud::SceneMarkerSystem& _sceneMarker = engine::Bound();
  hud::MapButton& _mapButton = engine::Bound();
  DiaryExecutorSignal& _diaryExecutorSignal = engine::Bound();
  GetterForFindMarkers& _getterForPiPi = engine::Bound();
  const hud::MarkerSettingsData& _storyMarkers = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  engine::Ref<hud::MarkData> _markerData;  // null while the executor is off
};

void BaseExecutorRadarMarker::EnableAction(bool isEnable) {
  constexpr TypeDiaryExecutors kRadar = TypeDiaryExecutors::PiPiRadar;
  if (isEnable)
    return _getterForPiPi.SetMarkerWait(*this, kRadar,
                                        [this](FindMarkerComponent& radar) { EnableRadar(radar); });
  _getterForPiPi.RemoveMarkerWait(*this, kRadar);
  if (_markerData) _stationManager.InitMarker(*_markerData->Root);
}

void BaseExecutorRadarMarker::EnableRadar(FindMarkerComponent& radar) {
  const std::string key = _storyMarkers.GetKeyForDiary(std::string(engine::NameOf(Kind)));
  if (key.empty()) return engine::LogError("Не найден ключ для радар-маркера");
  if (_markerData) return;
  engine::Object& pivot = radar.MarkerPivot ? *radar.MarkerPivot : radar.Owner();
  _markerData = _sceneMarker.AddStory(
      radar.Owner(), [this] { OnClickRadar(); }, pivot, key);
}

void BaseExecutorRadarMarker::OnClickRadar() {
  _mapButton.Click();
  _diaryExecutorSignal.Fire(TypeDiaryExecutors::PiPiRadar, false);
}

void BindRadarMarker(engine::Container& scene, TypeDiaryExecutors type) {
  scene.BindMethod<BaseExecutorRadarMarker, IDiaryExecutor>(
      [type](engine::Container& container, const engine::Asker&) {
        auto executor = container.New<BaseExecutorRadarMarker>();
        executor->Kind = type;
        return executor;
      });
}

void BindExecutor(engine::Container& scene, const ExecutorRow& row) {
  scene.BindMethod<PlainExecutor, IDiaryExecutor>([row](engine::Container& container, const engine::Asker&) {
    auto executor = container.New<PlainExecutor>();
    executor->Row = row;
    return executor;
  });
}

}  // namespace game::story
