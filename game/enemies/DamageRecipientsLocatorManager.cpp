#include "game/enemies/DamageRecipientsLocatorManager.hpp"

#include <algorithm>

namespace game::enemies {

DamageRecipientsLocatorManager::DamageRecipientsLocatorManager() {
  engine::Bound<DamageRecipientsWasBorn>().Listen(this, &DamageRecipientsLocatorManager::OnWasBorn);
}

void DamageRecipientsLocatorManager::OnWasBorn(AbstractDamageRecipient& recipient) {
  if (std::ranges::none_of(_targets, [&](const auto& known) { return known.Get() == &recipient; }))
    _targets.emplace_back(recipient);
}

auto DamageRecipientsLocatorManager::GetTargets() -> const Targets& {
  std::erase_if(_targets, [](const auto& target) { return !target; });
  const auto priority = [](const auto& target) { return target->Priority; };
  if (!std::ranges::is_sorted(_targets, std::greater(), priority))  // it may change at any time
    std::ranges::stable_sort(_targets, std::greater(), priority);
  return _targets;
}

AbstractDamageRecipient* DamageRecipientsLocatorManager::GetMorePriority() {
  return GetTargets().empty() ? nullptr : GetTargets().front().Get();
}

PlayerDamageRecipient* DamageRecipientsLocatorManager::GetPlayer() {
  for (const auto& target : GetTargets())
    if (auto* const player = dynamic_cast<PlayerDamageRecipient*>(target.Get())) return player;
  return nullptr;
}

}  // namespace game::enemies
