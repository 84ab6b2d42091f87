#include "game/enemies/DamageRecipientsLocatorManager.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game::enemies {

DamageRecipientsLocatorManager::DamageRecipientsLocatorManager() {
  engine::Bound<DamageRecipientsWasBorn>().Listen(this, &DamageRecipientsLocatorManager::OnWasBorn);
}

void DamageRecipientsLocatorManager::OnWasBorn(AbstractDamageRecipient& recipient) {
  const engine::Object* const parent = recipient.Owner().Parent();
  Targets& targets = parent && parent->Tag() == "Enemy" ? _own : _targets;
  if (std::ranges::none_of(targets, [&](const auto& known) { return known.Get() == &recipient; }))
    targets.emplace_back(recipient);
}

auto DamageRecipientsLocatorManager::GetTargets() -> const Targets& {
  std::erase_if(_targets, [](const auto& target) { return !target; });
  const auto priority = [](const auto& target) { return target->Priority; };
  if (!std::ranges::is_sorted(_targets, std::greater(), priority))  // priorities may change at any time
    std::ranges::stable_sort(_targets, std::greater(), priority);
  return _targets;
}

AbstractDamageRecipient* DamageRecipientsLocatorManager::GetMorePriority(const engine::Object& enemy) {
  constexpr float kAround = 150;
  std::erase_if(_own, [](const auto& target) { return !target; });
  AbstractDamageRecipient* first = nullptr;
  const auto compare = [&](AbstractDamageRecipient& target) {
    if (!first || target.Priority > first->Priority) first = &target;
  };
  for (const auto& target : _own)
    if (target->Owner().Parent() == enemy.Parent()) compare(*target);
  for (const auto& target : GetTargets())
    if (glm::distance(target->Owner().Position(), enemy.Position()) < kAround) compare(*target);
  return first;
}

PlayerDamageRecipient* DamageRecipientsLocatorManager::GetPlayer() {
  for (const auto& target : GetTargets())
    if (auto* const player = dynamic_cast<PlayerDamageRecipient*>(target.Get())) return player;
  return nullptr;
}

}  // namespace game::enemies
