#pragma once

#include "engine/container/Signal.hpp"

namespace game::save {

/// `IDataService::Save` was called. What the game still holds in memory has to go to the disk with it: a game
/// killed between two commits would find the wall without its planks, or both.
struct Committing : engine::Signal<> {
  bool IsPostponed = false;  // a listener says so, and commits all of it when this frame ends
};

/// While it lives, nothing is committed: what is stored meanwhile goes to the disk whole, at the next save.
class Together {
 public:
  explicit Together(Committing& committing) : _committing(committing) {
    _committing.Listen(this, &Together::Postpone);
  }
  ~Together() { _committing.Leave(this, &Together::Postpone); }
  Together(const Together&) = delete;

 private:
  void Postpone() { _committing.IsPostponed = true; }

  Committing& _committing;
};

/// The game is about to be stored. Whoever holds something in memory that belongs together with the inventory
/// hands it to the `IDataService` now, so that no item is stored twice or not at all.
struct Writing : engine::Signal<> {};

}  // namespace game::save
