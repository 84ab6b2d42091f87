#include "game/story/Strangers.hpp"

namespace game::story {

void StrangerExecutor::OnFindMarker(FindMarkerComponent&) {
  if (_isEnable && !IsEnable()) Meet(_placeBotGenerator.Create(_stranger));
}

void StrangerExecutor::Meet(const enemies::IEnemyManager* stranger) {
  if (stranger) _bot = stranger->GetObject();
}

bool StrangerExecutor::IsEnable() const { return _isEnable && _bot; }

void StrangerExecutor::OnStatistics(const std::string& key) {
  if (key != "kill.Bot" || !_bot) return;
  _bot = nullptr;
  _statisticsAdd.Fire("kill.all.bots", 1);
}

}  // namespace game::story
