#include "game/story/StoryEnd.hpp"

#include "engine/scene/Describe.hpp"

namespace game::story {
namespace {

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
  const bool isHome = key == "home.arrived";
  if (!(isHome || key == kSaid || key == kHeard) || !IsOwed()) return;
  if (key == kHeard) return _windows.AddInQueue<StoryEndWindowManager>();
  const bool isSaid = _statistics.Get(kSaid) > 0 || _statistics.GetGlobalEntry(kSaid);
  if (isHome && !isSaid) return _dialogSignals.Start.Fire(kLastWord);
  _storyStart.Fire(kTold);
}

bool StoryEndWindowStarter::IsOwed() const {
  return _gameData.Contain("quest.end.BunkerDiary47") && !_gameData.Contain(StoryEndWindowManager::kSeen);
}

}  // namespace game::story
