// Events that tell the makers how the game is played. Each channel is a service of its own.
//   analytics.Send(Channel::Metrics, "game.shop", {{"place", "bank"}, {"item", EventValues{{"Log", 2}}}});
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/services/ServiceStubs.hpp"

namespace engine {

enum class Channel { Metrics, Attribution, Social, Mobile };
NAMES(Channel, Metrics, Attribution, Social, Mobile)

struct EventValue;
/// In the order in which they were added.
using EventValues = std::vector<std::pair<std::string, EventValue>>;

struct EventValue {
  std::variant<std::string, std::int64_t, double, EventValues> value;

  template <std::convertible_to<std::string> Text>
  EventValue(const Text& text) : value(std::string(text)) {}
  template <std::integral Number>
  EventValue(Number number) : value(static_cast<std::int64_t>(number)) {}
  template <std::floating_point Number>
  EventValue(Number number) : value(static_cast<double>(number)) {}
  EventValue(EventValues values) : value(std::move(values)) {}
};

class Analytics {
 public:
  virtual ~Analytics() = default;

  /// Starts a channel. `done` gets whether it can take events.
  virtual void Start(Channel channel, Ref<Alive> owner, std::function<void(bool)> done) = 0;
  virtual void Send(Channel channel, const std::string& event, const EventValues& values = {}) = 0;
};

/// A stand-in that sends nothing anywhere. It writes each event into the services' log, under its channel's
/// name.
std::unique_ptr<Analytics> MakeStubAnalytics(ServiceStubs& stubs);

}  // namespace engine
