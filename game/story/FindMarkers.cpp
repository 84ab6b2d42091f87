#include "game/story/FindMarkers.hpp"

#include <algorithm>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/world/InteractionObjectComponent.hpp"

namespace game::story {

COMPONENT(FindMarkerComponent)
COMPONENT(FindAdvancedMarkerComponent)
COMPONENT(SoundFindMarkerComponent)

void FindMarkerComponent::Inject(GetterForFindMarkers* getter, quests::QuestManager* quests,
                                 quests::QuestChange* change, core::PlayerLookAt* lookAt,
                                 hud::ListenMarker* listen, hud::UnlistenMarker* unlisten) {
  if (_change) _change->Leave(this, &FindMarkerComponent::OnQuest);
  _quests = quests;
  _change = change;
  _lookAt = lookAt;
  _listen = listen;
  _unlisten = unlisten;
  if (change) change->Listen(this, &FindMarkerComponent::OnQuest);
  if (getter && !Owner().IsTemplate()) getter->Add(*this);
}

void FindMarkerComponent::OnCreated() { _wasUsable = Owner().Find<world::InteractionObjectComponent>(); }

bool FindMarkerComponent::IsDone() const {
  return _wasUsable && !Owner().Find<world::InteractionObjectComponent>();
}

void FindMarkerComponent::Show(bool isShown) {
  if (MarkerPivot && !IsDone()) MarkerPivot->SetActive(isShown);
  Refresh();
}

const quests::QuestEntry* FindMarkerComponent::Running() const {
  if (!_quests) return nullptr;
  const auto& started = _quests->Started();
  const auto found = std::ranges::find_if(started, [&](const quests::QuestEntry& quest) {
    return quest.State == quests::QuestState::Awake && std::ranges::find(Quests, quest.Uid) != Quests.end();
  });
  return found == started.end() ? nullptr : &*found;
}

void FindMarkerComponent::Refresh() {
  const quests::QuestEntry* const quest = Running();
  quest && !IsDone() && IsRunning() ? Mark(*quest) : Unmark();
}

void FindMarkerComponent::Mark(const quests::QuestEntry& quest) {
  constexpr float kNear = 7;     // metres; the icon is hidden when the player is nearer
  constexpr float kStorey = 50;  // metres of height; no icon pulses between an island and its bunker
  if (_marker || !_listen) return;
  _marker = std::make_shared<hud::Marker>(hud::Marker{.Uid = "Story" + std::to_string(Owner().Id()),
                                                      .Icon = quest.Icon,
                                                      .DrawDistance = kNear,
                                                      .Scale = 0.75f});
  _marker->OnClick = [lookAt = _lookAt, mark = _marker.get()] {
    if (lookAt) lookAt->Fire(mark->Position, 1);
  };
  _marker->Pulses = [mark = _marker.get()] {
    const engine::Camera* const eyes = engine::Camera::Main();
    const glm::vec3 way = eyes ? mark->Position - eyes->Owner().Position() : glm::vec3(0);
    return glm::length(way) > kNear && std::abs(way.y) < kStorey;
  };
  Follow();
  _listen->Fire(_marker);
}

void FindMarkerComponent::Follow() {
  constexpr float kAbove = 1.8f;  // metres
  if (_marker) _marker->Position = Owner().Position() + glm::vec3(0, kAbove, 0);
}

void FindMarkerComponent::Unmark() {
  if (_marker && _unlisten) _unlisten->Fire(std::exchange(_marker, nullptr));
}

engine::Object* FindAdvancedMarkerComponent::Get(const std::string& name) const {
  const auto found = std::ranges::find(AdditionalObjects, name, &AdditionalObject::Name);
  return found == AdditionalObjects.end() ? nullptr : found->Go.Get();
}

void SoundFindMarkerComponent::OnCreated() {
  FindMarkerComponent::OnCreated();
  _audio = Owner().FindBelow<engine::AudioSource>();
  if (_audio) _audio->SetLoop(true);
}

void SoundFindMarkerComponent::OnEnabled() {
  FindMarkerComponent::OnEnabled();
  if (!_isPlaying) return;
  engine::Later(*this, 0, [this] {  // by then the AudioSource is active, too
    if (_isPlaying) _audio->Play();
  });
}

void SoundFindMarkerComponent::Play(bool isPlay) {
  if (!_audio) return engine::LogError(Owner().Name() + " is to be heard and has no AudioSource");
  _isPlaying = isPlay;
  isPlay ? _audio->Play() : _audio->Stop();
}

void GetterForFindMarkers::SetMarkerWait(const IDiaryExecutor& who, TypeDiaryExecutors kind, Answer answer) {
  _awaitingList[{&who, kind}] = answer;
  for (const auto& marker : GetAll(kind))
    if (marker) answer(*marker);
}

void GetterForFindMarkers::RemoveMarkerWait(const IDiaryExecutor& who, TypeDiaryExecutors kind) {
  _awaitingList.erase({&who, kind});
}

auto GetterForFindMarkers::GetAll(TypeDiaryExecutors kind) const -> Markers {
  Markers found;
  for (const auto& marker : _markers)
    if (marker && marker->ForExecutor == kind) found.push_back(marker);
  return found;
}

FindMarkerComponent* GetterForFindMarkers::Get(TypeDiaryExecutors kind) const {
  const auto all = GetAll(kind);
  return all.empty() ? nullptr : all.front().Get();
}

void GetterForFindMarkers::Add(FindMarkerComponent& marker) {
  if (std::ranges::find(_markers, &marker, &Marker::Get) == _markers.end() &&
      std::ranges::find(_new, &marker, &Marker::Get) == _new.end())
    _new.emplace_back(marker);
}

/// Tells executors of new objects, once their whole island is built.
void GetterForFindMarkers::Tick() {
  if (_new.empty()) return;
  std::erase(_markers, nullptr);
  const auto built = std::exchange(_new, {});
  _markers.insert(_markers.end(), built.begin(), built.end());
  for (const auto& marker : built)
    for (const auto& [wait, answer] : std::map(_awaitingList))
      if (marker && wait.second == marker->ForExecutor && _awaitingList.contains(wait)) answer(*marker);
}

}  // namespace game::story
