#include "engine/container/Signal.hpp"

#include <malloc.h>

#include "engine/base/Tally.hpp"
#include "engine/base/Type.hpp"

namespace engine {
namespace {

/// Where the listeners of the whole process are, one entry for each handler.
auto& Listeners() {
  static auto& listeners = *new std::multimap<const std::byte*, AnySignal*>;  // outlives every signal
  return listeners;
}

const Tally kListeners("listeners", [] {
  Counts counts;
  for (const auto& [listener, signal] : Listeners()) ++counts[ReadableName(typeid(*signal))];
  return counts;
});

}  // namespace

size_t AnySignal::Forget(const void* object, size_t size) {
  const auto* begin = static_cast<const std::byte*>(object);
  auto& listeners = Listeners();
  const auto first = listeners.lower_bound(begin), last = listeners.lower_bound(begin + size);
  const size_t count = std::distance(first, last);
  for (auto entry = first; entry != last; ++entry) entry->second->Drop(entry->first);
  listeners.erase(first, last);
  return count;
}

void Discard::Forget(void* object) { AnySignal::Forget(object, malloc_usable_size(object)); }

void AnySignal::Remember(const std::byte* listener, AnySignal* signal) {
  Listeners().emplace(listener, signal);
}

void AnySignal::Release(const std::byte* listener, AnySignal* signal) {
  const auto [first, last] = Listeners().equal_range(listener);
  Listeners().erase(std::find_if(first, last, [=](const auto& entry) { return entry.second == signal; }));
}

void AnySignal::Refuse(const std::type_info& listener, const char* why) const {
  throw SignalError("a handler of " + ReadableName(listener) + why + ReadableName(typeid(*this)));
}

}  // namespace engine
