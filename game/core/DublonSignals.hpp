// The premium currency. During the game only these requests change the balance.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"

namespace game::core {

struct DublonSubstractData {
  int Value = 0;
  std::function<void()> OnEnough;     // called when the price is paid
  std::function<void()> OnNotEnough;  // called when the balance is too small; an offer opens
  std::string Placement;              // where the price is paid, for the analytics
};

/// The four signals together, for services that use several of them.
struct DublonSignals {
  struct Add : engine::Signal<int, std::string> {};  // how much, from where
  struct Subtract : engine::Signal<DublonSubstractData> {};
  /// For a price that is due only when something else has succeeded: the price; a function that gets `pay` if
  /// the balance covers the price; a function that `pay` runs before it takes the price; where it is spent.
  struct DelayedSubtract : engine::Signal<int, std::function<void(std::function<void()> pay)>,
                                          std::function<void()>, std::string> {};
  struct DublonsRefresh : engine::Signal<int, int> {};  // the old balance and the new one

  Subtract& DublonSubtract = engine::Bound();
  DelayedSubtract& DublonDelayedSubtract = engine::Bound();
  Add& DublonAdd = engine::Bound();
  DublonsRefresh& Refresh = engine::Bound();
};

}  // namespace game::core
