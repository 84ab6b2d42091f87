#include "game/world/InteractionManager.hpp"

#include <algorithm>

#include "game/hud/SceneMarkerSystem.hpp"
#include "game/world/LongUnlockManager.hpp"

namespace game::world {

InteractionManager::InteractionManager() {
  engine::Bound<InteractionSignal>().Listen(this, &InteractionManager::OnSignalFromComponent);
}

void InteractionManager::OnSignalFromComponent(InteractionObjectComponent& object, InteractionAction action) {
  if (action == InteractionAction::IDestroyed) {
    std::erase_if(_components, [&](const Object& each) { return each.Get() == &object; });
    return Unmark(object);
  }
  const InteractionObject* const row = _model.Get(object.Uid);
  if (!row || row->Events.empty()) return;
  if (action == InteractionAction::IWasBorn) return OnBorn(object, *row);
  const bool isThere = std::ranges::find(_components, &object, &Object::Get) != _components.end();
  const int step = object.GetStep();
  const bool isArea = step < std::ssize(row->Events) && row->Events[step].Rule == InteractionRules::EnterArea;
  if (isThere && isArea && Choose(object)) Count("EnterArea.");
}

void InteractionManager::OnBorn(InteractionObjectComponent& object, const InteractionObject& row) {
  object.ClearRepeats();
  for (const EventsByRules& step : row.Events) object.AddRepeatsInSteps(step.Repeat);
  if (std::ranges::find(_components, &object, &Object::Get) != _components.end()) return;
  _components.emplace_back(object);
  Mark(object, row);
}

void InteractionManager::Mark(InteractionObjectComponent& object, const InteractionObject& row) {
  const auto told = _markers.find(row.Uid);
  if (!object.MarkerPosition || (row.Marker.empty() && told == _markers.end())) return;
  engine::Object& root = *object.MarkerPosition;
  const hud::MarkerSettings settings{.Root = root,
                                     .LayerPoint = root.Position(),
                                     .OnClick =
                                         [this, object = Object(object)] {
                                           if (object) OnMarkerClick(*object);
                                         },
                                     .Icon = row.Events.front().Picture,
                                     .Distance = row.MarkerDistance};
  _sceneMarkerSystem.Delete(root);
  const bool isDot = told == _markers.end() ? row.Marker == "Dot" : !told->second;
  const hud::MarkData* const mark = isDot ? _sceneMarkerSystem.AddDot(settings, false, 0, true)
                                          : _sceneMarkerSystem.Add(settings, false, 0);
  if (!mark) return;
  if (isDot)
    object.SetMarkerToClickCatcher(*mark->DotListen);
  else
    object.SetMarkerToClickCatcher(*mark->Icon);
}

void InteractionManager::Unmark(const InteractionObjectComponent& object) {
  if (object.MarkerPosition) _sceneMarkerSystem.Delete(*object.MarkerPosition);
}

void InteractionManager::CreateMarker(const std::string& uid, bool isOrdinary) {
  _markers[uid] = isOrdinary;
  for (const Object& object : _components)
    if (object && object->Uid == uid) Mark(*object, *_model.Get(uid));
}

bool InteractionManager::Choose(InteractionObjectComponent& object) {
  const InteractionObject* const row = _model.Get(object.Uid);
  const size_t step = object.GetStep();
  if (!row || step >= row->Events.size()) return false;
  _current = object;
  _row = row;
  _step = &row->Events[step];
  return true;
}

void InteractionManager::OnMarkerClick(InteractionObjectComponent& object) {
  if (!Choose(object)) return;
  const std::string event = _step->Event;
  switch (_step->Rule) {
    case InteractionRules::NothingDo:
      return;
    case InteractionRules::Take:
    case InteractionRules::Give:
      return Trade();
    case InteractionRules::EnterArea:
      return Count("EnterArea.");
    case InteractionRules::Dialog:
      _startDialog.Fire("Interaction." + _row->Uid);
      return NextStep();
    case InteractionRules::PopUp:
      return _alertsShow.Fire(event);
    case InteractionRules::LongUnlock:
      _statisticsAdd.Fire("open." + event, 1);
      LongUnlockManager::LockUid = event;
      return Open("LongUnlock");
    case InteractionRules::JustEvent:
      _noticeShow.Fire(_row->Uid + ".Description");
      if (!event.empty()) _statisticsAdd.Fire(event, 1);
      return NextStep();
  }
}

void InteractionManager::Trade() {
  const Items have = InteractionObjectsModel::ItemsOf(_step->Have);
  const Items items = InteractionObjectsModel::ItemsOf(_step->Event);
  const bool isExchange = !have.empty() && !items.empty(), gives = _step->Rule == InteractionRules::Give;
  const Items& only = have.empty() ? items : have;
  if (only.empty()) return;
  _wanted = InteractionObjectsModel::WantedBy(*_step);
  _offered = isExchange ? items : gives ? only : Items();
  Open(_wanted.empty() ? "ItemGiver" : "Exchange");
}

bool InteractionManager::CheckItems(const std::vector<std::string>& uids) const {
  const auto carried = _backpacks.GetLargeBackpack();
  return std::ranges::any_of(uids, [&](const std::string& uid) { return carried->Contains(uid); });
}

void InteractionManager::Open(const std::string& panel) {
  _opening->Run([=, this] {
    _screenStateChange.Fire(core::ScreenState::Backpack);
    _windows.Window<windows::BackpackManager, std::string>().Fire(panel);
  });
}

void InteractionManager::Count(const std::string& what) {
  _statisticsAdd.Fire(what + _row->Uid, 1);
  NextStep();
}

void InteractionManager::NextStep() {
  if (!_current) return;
  InteractionObjectComponent& object = *_current;
  object.IncStep();
  if (object.GetStep() >= static_cast<int>(_row->Events.size())) EndObjectInteraction(object);
}

void InteractionManager::EndObjectInteraction(InteractionObjectComponent& object) {
  Unmark(object);
  std::erase_if(_components, [&](const Object& each) { return each.Get() == &object; });
  if (_current.Get() == &object) _current = nullptr;
  object.End();
}

}  // namespace game::world
