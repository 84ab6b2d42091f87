#include "game/player/Interactions.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/QuestManager.hpp"

namespace game::player {

COMPONENT(InteractionClickCatcher)

bool PickupContainer::Check() {
  _current = _caster.Cast<world::DropContainerComponent>(_settings.Distance, _settings.RayCastLayer);
  if (!_current)
    _current = _caster.CastParent<world::DropContainerComponent>(_settings.Distance, MarkerMask());
  return _current && _boxes.MayOpen(*_current);
}

void PickupContainer::Act(const items::Item*) {
  if (!_current) return;
  _armsDrawer.ShowPickUpAction([this] {
    if (_current) _onPickupDropContainer.Fire(*_current);
  });
}

Station::Station() { engine::Bound<core::Swimming>().Listen(this, &Station::OnSwimming); }

bool Station::Check() {
  if (core::SaveSwitches::SandboxEnabled || _isSwim) return false;
  _isSecondCall = !_isSecondCall;
  if (_isSecondCall) return _previousActual;
  const engine::Camera* const camera = engine::Camera::Main();
  _current = camera ? stations::UIStationComponent::InSight(camera->CenterRay(), _settings.Distance,
                                                            _settings.RayCastLayer)
                    : nullptr;
  if (!_current)
    _current = _caster.CastParent<stations::UIStationComponent>(_settings.Distance, MarkerMask());
  const auto is = [this](const char* station) { return _current->Station == station; };
  return _previousActual = _current && _stations.MayOpen(*_current) && !is("LotteryBox") &&
                           (!is("LeadersBoard") || core::Lessons::IS_END_RADAR_QUEST);
}

void Station::Act(const items::Item*) {
  if (!_current) return;
  _armsDrawer.ShowPickUpAction([this, station = _current] {
    if (station) _open.Fire(*station);
  });
}

InteractionClickCatcher* InteractionClickCatcher::AroundPlayer() {
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return nullptr;
  const glm::vec3 eyes = camera->Owner().Position();
  float nearest = 0.5f;  // metres; some areas end before the thing itself
  InteractionClickCatcher* found = nullptr;
  for (const engine::Collider* const area : engine::physics::OverlapSphere(eyes, nearest, MarkerMask())) {
    auto* const thing = area->Owner().Find<InteractionClickCatcher>();
    const float distance = glm::distance(area->ClosestPoint(eyes), eyes);
    if (!thing || !thing->IsUsable() || distance >= nearest || !core::IsVisibleFrom(area->Owner(), eyes))
      continue;
    nearest = distance;
    found = thing;
  }
  return found;
}

void InteractionClickCatcher::RegisterMarker(const engine::Component& marker) {
  _marker = marker.Owner().FindBelow<hud::IClick>(engine::Search::InactiveToo);
}

bool Interaction::Check() {
  constexpr float kReach = 2;
  _catcher = _caster.Cast<InteractionClickCatcher>(kReach, MarkerMask());
  if (_catcher && !_catcher->IsUsable()) _catcher = nullptr;
  _marker = _catcher ? nullptr : _caster.CastParent<hud::DotListenMarker>(kReach, MarkerMask());
  return _catcher || _marker;
}

void Interaction::Act(const items::Item*) {
  if (_catcher)
    _catcher->Ineract(false);
  else if (_marker)
    _marker->Click(false);
}

bool InteractionUpClose::Check() {
  _catcher = InteractionClickCatcher::AroundPlayer();
  return static_cast<bool>(_catcher);
}

bool InteractionForBunkerDoor::IsDoorInView() {
  constexpr float kReach = 10;
  if (!_isActivityEnabled || !_movement.IsOnIsland()) return false;
  _catcher = _caster.Cast<InteractionClickCatcher>(kReach, MarkerMask());
  if (!_catcher) _catcher = InteractionClickCatcher::AroundPlayer();
  return _catcher && _catcher->Owner().Tag() == "Bunker" && _quests.IsActualQuest("BunkerDiary2"_quest);
}

bool InteractionForBunkerDoor::Check() {
  const bool isDoor = IsDoorInView();
  Point(isDoor);
  return isDoor;
}

void InteractionForBunkerDoor::Act(const items::Item*) {
  if (_catcher) _catcher->Ineract(true);
}

void InteractionForBunkerDoor::EnableActivity(bool isEnable) {
  _isActivityEnabled = isEnable;
  if (!isEnable) Point(false);
}

void InteractionForBunkerDoor::Point(bool isSelected) {
  if (std::exchange(_isSelectNow, isSelected) == isSelected) return;
  if (isSelected)
    _pointers.Select("Controll.Action");
  else
    _pointers.Deselect();
}

}  // namespace game::player
