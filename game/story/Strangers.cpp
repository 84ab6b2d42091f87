#include "game/story/Strangers.hpp"

#include "engine/container/Inject.hpp"

namespace game::story {

void StrangerExecutor::OnFindMarker(FindMarkerComponent&) {
  if (_isEnable && !IsEnable()) Meet(_placeBotGenerator.Create(_stranger));
}

/// Makes the icon that led to the stranger's place follow the stranger, alive or dead.
void StrangerExecutor::Meet(const enemies::IEnemyManager* stranger) {
  if (stranger) _bot = stranger->GetObject();
  FindMarkerComponent* const place = _getterForFindMarkers.Get(_type);
  if (!_bot || !place) return;
  auto& lead = _bot->Add<FindMarkerComponent>();
  lead.Quests = place->Quests;
  engine::InjectInto(_scene, lead);
  lead.Show(true);
  place->Owner().SetActive(false);
}

bool StrangerExecutor::IsEnable() const { return _isEnable && _bot; }

void StrangerExecutor::OnStatistics(const std::string& key) {
  if (key != "kill.Bot" || !_bot) return;
  _bot = nullptr;
  _statisticsAdd.Fire("kill.all.bots", 1);
}

}  // namespace game::story
