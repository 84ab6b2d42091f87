// The premium currency. Only these requests change the balance.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Signal.hpp"

namespace game::shop {

struct DublonSubstractData {
  int Value = 0;
  std::function<void()> OnEnough;     // the price is paid
  std::function<void()> OnNotEnough;  // nothing is; an offer opens
  std::string Placement;              // where it is spent, for the analytics
};

struct Add : engine::Signal<int, std::string> {};  // how much, from where
struct Subtract : engine::Signal<DublonSubstractData> {};
struct DublonsRefresh : engine::Signal<int, int> {};  // the old balance and the new one

/// All at once.
struct DublonSignals {
  DublonSignals(Subtract& subtract, Add& add, DublonsRefresh& refresh)
      : DublonSubtract(subtract), DublonAdd(add), Refresh(refresh) {}
  Subtract& DublonSubtract;
  Add& DublonAdd;
  DublonsRefresh& Refresh;
};

}  // namespace game::shop
