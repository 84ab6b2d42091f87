#include "engine/container/Signal.hpp"

#include <malloc.h>

#include <algorithm>
#include <map>

#include "engine/base/Tally.hpp"
#include "engine/base/Type.hpp"

namespace engine {
namespace {

/// The listeners of the whole process by their address, with one entry for each handler.
auto& Listeners() {
  static auto& listeners =
      *new std::multimap<const std::byte*, AnySignal::Listening*>;  // outlives every signal
  return listeners;
}

const Tally kListeners("listeners", [] {
  Counts counts;
  for (const auto& [listener, listening] : Listeners())
    if (const AnySignal* const signal = listening->signal) ++counts[ReadableName(typeid(*signal))];
  return counts;
});

}  // namespace

AnySignal::Listening::Listening(const void* listener, AnySignal* signal)
    : listener(static_cast<const std::byte*>(listener)), signal(signal) {
  Listeners().emplace(this->listener, this);
}

AnySignal::Listening::~Listening() {
  if (gone) return;
  const auto [first, last] = Listeners().equal_range(listener);
  Listeners().erase(std::find_if(first, last, [this](const auto& entry) { return entry.second == this; }));
}

size_t AnySignal::Forget(const void* object, size_t size) {
  const auto* begin = static_cast<const std::byte*>(object);
  auto& listeners = Listeners();
  const auto first = listeners.lower_bound(begin), last = listeners.lower_bound(begin + size);
  std::vector<AnySignal*> signals;
  for (auto entry = first; entry != last; ++entry) {
    entry->second->gone = true;
    if (entry->second->signal) signals.push_back(entry->second->signal);
  }
  listeners.erase(first, last);
  for (AnySignal* const signal : signals) signal->DropGone();
  return signals.size();
}

AnySignal::~AnySignal() {
  for (const auto& handler : _handlers) handler->signal = nullptr;
}

AnySignal::Handlers::iterator AnySignal::Find(const void* listener, const Method& method) {
  return std::ranges::find_if(_handlers, [&](const auto& handler) {
    return handler->listener == listener && handler->method == method;
  });
}

void AnySignal::Add(const void* listener, const std::type_info& type, const Method& method, Call call) {
  if (Find(listener, method) != _handlers.end()) Refuse(type, " already listens to ");
  _handlers.push_back(std::make_shared<Handler>(listener, this, method, call));
}

bool AnySignal::Drop(const void* listener, const Method& method) {
  const auto handler = Find(listener, method);
  if (handler == _handlers.end()) return false;
  (*handler)->signal = nullptr;
  _handlers.erase(handler);
  return true;
}

void AnySignal::DropGone() {
  std::erase_if(_handlers, [](const auto& handler) { return handler->gone; });
}

void Discard::Forget(void* object) { AnySignal::Forget(object, malloc_usable_size(object)); }

void AnySignal::Refuse(const std::type_info& listener, const char* why) const {
  throw SignalError("a handler of " + ReadableName(listener) + why + ReadableName(typeid(*this)));
}

}  // namespace engine
