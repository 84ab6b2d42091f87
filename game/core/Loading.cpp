#include "game/core/Loading.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/services/Dialog.hpp"

namespace game::core {
namespace {

/// How long the cover stays after the player has come back. An answer that never came must not lock the game.
/// The time in which a dialog waits for the player doesn't count.
constexpr float kLongestAfterAway = 12;  // seconds

}  // namespace

COMPONENT(Loading)

void Loading::Inject(LevelManager& levelManager, engine::AppPaused& onAppPause) {
  _levelManager = &levelManager;
  onAppPause.Leave(this, &Loading::OnAppPause);
  onAppPause.Listen(this, &Loading::OnAppPause);
}

bool Loading::IsShown() const { return Owner().IsActive(); }

void Loading::Run() { Owner().SetActive(true); }
void Loading::Hold() {
  Run();
  engine::clock::SetScale(0);
}
void Loading::Stop() { Owner().SetActive(false); }
void Loading::OnDisabled() { engine::clock::SetScale(1); }

void Loading::LoadScene(const std::string& name) {
  Run();
  Component::Run(Load(name));
}

engine::Routine Loading::Load(std::string name) {
  const auto change = _levelManager->LoadAsyncScene(name);
  co_await engine::Until{[=] { return change->IsDone(); }};
  Stop();
}

void Loading::OnAppPause(bool isPaused) {
  if (!isPaused && IsShown()) Component::Run(StopLater());
}

engine::Routine Loading::StopLater() {
  for (float waited = 0; waited < kLongestAfterAway;) {
    co_await engine::NextFrame{};
    if (!engine::Dialog::IsShown()) waited += engine::clock::RealDelta();
  }
  Stop();
}

}  // namespace game::core
