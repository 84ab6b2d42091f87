#include "game/shop/GiveMoneyManager.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/windows/OfferPopups.hpp"

namespace game::shop {

bool GiveMoneyManager::IsDue() {
  const core::Ticks now = engine::clock::Local();
  std::int64_t last = _dataService.GetLong(LAST_DAY_GIVE);
  if (core::ClampToNow(last, now)) _dataService.SetLong(LAST_DAY_GIVE, last);
  return last < now - now % engine::clock::kTicksPerDay;
}

void GiveMoneyManager::GiveMoney() {
  if (IsDue()) _sequencer.AddInQueue([this] { Open(); });
}

/// Sleeping twice queues the gift twice. Once the first is taken, the second doesn't open.
void GiveMoneyManager::Open() {
  if (!IsDue()) return;
  _windows.Window<windows::GiveMoneyPopupManager, windows::GiveMoneyValue>().Fire(
      {_extraSettings.DublonEveryDay, [this] { Take(); }});
}

void GiveMoneyManager::Take() {
  _dublonSignals.DublonAdd.Fire(_extraSettings.DublonEveryDay,
                                core::SaveSwitches::SandboxEnabled ? "sandbox" : "premium");
  _dataService.SetLong(LAST_DAY_GIVE, engine::clock::Local());
  _dataService.Save(false);
}

}  // namespace game::shop
