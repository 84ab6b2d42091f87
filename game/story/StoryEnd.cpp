#include "game/story/StoryEnd.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/QuestNames.hpp"

namespace game::story {
namespace {

constexpr const char* kEnd = "quest.end.BunkerDiary47"_quest;
constexpr const char *kLastWord = "Talk.LastWord", *kSaid = "Talk.LastWord.done";
constexpr const char *kTold = "Story.Weather", *kHeard = "Story.Weather.done";

}  // namespace

COMPONENT(StoryEndWindowView)

void StoryEndWindowManager::Show() {
  AbstractWindowManager::Show();
  _gameData.Add(kSeen);
}

StoryEndWindowStarter::StoryEndWindowStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &StoryEndWindowStarter::OnStatistics);
}

void StoryEndWindowStarter::OnStatistics(const std::string& key, int) {
  if (key == kEnd) _isTelling = true;
  // Each quest that runs tells of its start when the game begins.
  const bool isBack = key == "home.arrived" || (!_isTelling && key.starts_with("start.quest."));
  if (!(isBack || key == kSaid || key == kHeard) || !IsOwed()) return;
  _isTelling = true;
  if (key == kHeard) return _windows.AddInQueue<StoryEndWindowManager>();
  const bool isSaid = _statistics.Get(kSaid) > 0 || _statistics.GetGlobalEntry(kSaid);
  if (isBack && !isSaid) return _dialogSignals.Start.Fire(kLastWord);
  _storyStart.Fire(kTold);
}

bool StoryEndWindowStarter::IsOwed() const {
  return _gameData.Contain(kEnd) && !_gameData.Contain(StoryEndWindowManager::kSeen);
}

}  // namespace game::story
