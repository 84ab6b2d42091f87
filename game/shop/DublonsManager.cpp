#include "game/shop/DublonsManager.hpp"

#include <algorithm>
#include <climits>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/interface/Pointer.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/FreezeShownDublons.hpp"
#include "game/core/Lessons.hpp"
#include "game/shop/DublonOffersManager.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::shop {

DublonsManager::DublonsManager() {
  _signals.DublonAdd.Listen(this, &DublonsManager::OnAdd);
  _signals.DublonSubtract.Listen(this, &DublonsManager::SubtractDublons);
  _signals.DublonDelayedSubtract.Listen(this, &DublonsManager::OnDelayedSubtract);
  engine::Bound<core::FreezeShownDublons>().Listen(this, &DublonsManager::OnFreeze);
}

void DublonsManager::Initialize() {
  if (const auto* player = _players.GetPlayerJson()) _signals.Refresh.Fire(player->Dublon, player->Dublon);
}

void DublonsManager::OnFreeze(bool isFrozen) {
  _isShownFrozen = isFrozen;
  const auto* const player = _players.GetPlayerJson();
  if (isFrozen || !player || !_shown) return;
  Tell(*std::exchange(_shown, std::nullopt), player->Dublon);
}

void DublonsManager::Tell(int before, int after) {
  if (_isShownFrozen) {
    _shown = _shown.value_or(before);
    return;
  }
  _signals.Refresh.Fire(before, after);
  core::AudioPlayer::PlayInScene(core::SoundType::Earn);
}

/// True without a player, or when `value` is negative, which the log tells.
bool DublonsManager::IsWrong(const char* operation, int value, const std::string& placement) const {
  if (value < 0)
    engine::LogError(
        engine::Format("[Dublons.DublonsManager] {0}| The value must not be less than 0. value "
                       "= {1}. placement = {2}",
                       operation, value, placement));
  return value < 0 || !_players.GetPlayerJson();
}

bool DublonsManager::IsEnough(int value) const { return _players.GetPlayerJson()->Dublon >= value; }

void DublonsManager::OnAdd(int value, const std::string& placement) {
  engine::LogInfo(
      engine::Format("[Poldra] DublonsManager OnAddDublons value = {0} placement = {1}", value, placement));
  AddDublons(value, placement);
}

void DublonsManager::AddDublons(int value, const std::string& placement) {
  if (IsWrong("Add", value, placement)) return;
  int& balance = _players.GetPlayerJson()->Dublon;
  const int before = balance;
  balance += std::min(value, INT_MAX - balance);
  _analytics.OnDublonAdd(placement);
  _players.SaveData();
  Tell(before, balance);
}

void DublonsManager::SubtractDublons(const core::DublonSubstractData& data) {
  if (IsWrong("Subtract", data.Value, data.Placement)) return;
  if (!IsEnough(data.Value)) {
    if (data.OnNotEnough) data.OnNotEnough();
    return OpenDublonOffer(data.Value, data.Placement);
  }
  Pay(data.Value, data.Placement, data.OnEnough);
}

void DublonsManager::OnDelayedSubtract(int value, const std::function<void(std::function<void()>)>& onEnough,
                                       const std::function<void()>& onYes, const std::string& placement) {
  if (IsWrong("DelayedSubstract", value, placement)) return;
  if (!IsEnough(value)) return OpenDublonOffer(value, placement);
  onEnough([=, self = engine::Ref<DublonsManager>(this)] {
    if (!self) return;
    if (onYes) onYes();
    self->Pay(value, placement, nullptr);
    self->_analytics.PlayerSpend20Coins(value);
  });
}

/// Gives what was bought before it saves the balance, so that nobody pays and gets nothing.
void DublonsManager::Pay(int value, const std::string& placement, const std::function<void()>& onPaid) {
  int& balance = _players.GetPlayerJson()->Dublon;
  const int before = balance;
  balance = std::max(balance - value, 0);  // some doubloons may have been spent since the check
  if (onPaid) onPaid();
  if (value > 0) {
    _analytics.OnDublonSubstract(placement);
    _signals.Refresh.Fire(before, _shown.value_or(balance));  // added doubloons may not be shown yet
    core::AudioPlayer::PlayInScene(core::SoundType::Pay);
    engine::Pointer::Renew();  // a double click mustn't press what opens next
  }
  _players.SaveData();
}

/// Offers a pack of doubloons. During the lessons, or when none can be bought, it only tells where to find
/// some.
void DublonsManager::OpenDublonOffer(int value, const std::string& place) {
  const int own = _players.GetPlayerJson()->Dublon;
  const std::string text = _localization.GetText("Popups.NoDublons.Description", own, value - own);
  if (core::Lessons::TutorialDone && _offers && _offers->Open(value, place, text)) return;
  _windows.Window<ui::SimpleAlertManager, ui::SimpleAlertValue>().Fire(
      {.Header = _localization.Get("Popups.NoDublons.Header"), .Text = text, .OnClose = [this] {
         _onBack.Fire();
       }});
}

}  // namespace game::shop
