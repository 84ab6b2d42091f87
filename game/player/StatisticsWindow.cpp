#include "game/player/StatisticsWindow.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(StatisticsWindowView)

void StatisticsWindowView::Refresh(const std::string& heading, const std::string& gameTime) {
  _heading->SetText(heading);
  _gameTime->SetText(gameTime);
}

void StatisticsWindowView::ShowHints(const std::vector<std::string>& hints, const ui::Action& onDone) {
  const auto block = [this](bool on) {
    for (const auto& button : {_freeButton, _paidButton}) button->SetBlockedWithChangeTransparency(on);
  };
  block(!hints.empty());
  _interactable->Show(hints, [=] {
    block(false);
    onDone();
  });
}

void StatisticsWindowView::Listen(const ui::Action& onFree, const ui::Action& onPaid) {
  ListenTo(_freeButton, onFree);
  ListenTo(_paidButton, onPaid);
}

void StatisticsWindowView::HideWindow(ui::Action onHidden) {
  Unlisten();
  _animator->SetBool("Hide", true);
  engine::Later(*this, 0.5, [this, onHidden] {
    Owner().SetActive(false);
    onHidden();
  }).RealTime();
}

StatisticsWindowManager::StatisticsWindowManager()
    : _openBuy(engine::Bound<ui::WindowsController>().Window<BlackWaterBuyManager>()) {}

void StatisticsWindowManager::Show() {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  const double lived = engine::Round(_statistics.GetLocalEntry("player.liveTime").Total);
  _view->Refresh(Heading(player ? player->Death : ""), GetDHMFromSeconsds(static_cast<std::int64_t>(lived)));
  AbstractWindowManager::Show();
  ShowHints();
}

/// Kinds that belong together may have one text: that of "Zombie" is also for "Zombie.3".
std::string StatisticsWindowManager::Heading(std::string death) {
  const auto text = [&] { return _localization.Get("GameOver.Reason", death, true); };
  std::string heading = text();
  if (heading == ui::LocalizationManager::EXEPTION) {
    death = death.substr(0, death.find('.'));
    heading = text();
  }
  if (death == "SpiderTutorial") _analytics.OnDeathInTutorial();
  return engine::Upper(heading);
}

void StatisticsWindowManager::ShowHints() {
  constexpr const char* kDone = "GameOver.Tutorial.Done";
  std::vector<std::string> hints;
  if (!_data.GetBool(kDone)) hints.push_back(_localization.Get("GameOver.Tutorial.Step3"));
  _view->ShowHints(hints, [&data = _data] { data.SetBool(kDone, true); });
}

std::string StatisticsWindowManager::Part(std::int64_t number, const char* unit) {
  return std::to_string(number) + _localization.Get("Time", unit);
}

std::string StatisticsWindowManager::GetDHMFromSeconsds(std::int64_t seconds) {
  const std::int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
  std::string text;
  if (days > 0) text += Part(days, "D") + " ";
  if (hours > 0) text += Part(hours % 24, "H") + " ";
  return text + Part(minutes % 60, "M");
}

std::string StatisticsWindowManager::GetDHMSFromSeconsds(std::int64_t seconds) {
  return GetDHMFromSeconsds(seconds) + " " + Part(seconds % 60, "S");
}

/// Runs also when the player comes back from buying, and shows the new amount of black water.
void StatisticsWindowManager::Listen() {
  _view->SetBlackWater(_blackWater.BlackWater());
  _view->Listen([this] { OnFree(); }, [this] { OnPaid(); });
}

void StatisticsWindowManager::OnFree() {
  _view->HideWindow([this] { _respawn.OnNewGame(); });
}

void StatisticsWindowManager::OnPaid() {
  if (!_blackWater.IsWaterEnough()) return _openBuy.Fire();
  _view->HideWindow([this] {
    // Stored together: if the game ends meanwhile, the player has neither paid nor woken up.
    _blackWater.GetWaterForResurrection();
    _respawn.OnPaid();
  });
}

}  // namespace game::player
