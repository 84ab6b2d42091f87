#pragma once

#include "engine/container/Signal.hpp"

namespace game::save {

/// Fires when `IDataService::Save` is called. What the game still holds in memory has to go to the disk in
/// the same commit: a game killed between two commits would have both a broken wall and its planks, or
/// neither.
struct BeforeCommit : engine::Signal<> {
  bool IsPostponed = false;  // set by a listener that commits everything later
};

/// While a `SaveBatch` lives, only a save that also uploads goes to the disk. Everything else that is stored
/// meanwhile gets to the disk as a whole, at the next save.
class SaveBatch {
 public:
  explicit SaveBatch(BeforeCommit& beforeCommit) : _beforeCommit(beforeCommit) {
    _beforeCommit.Listen(this, &SaveBatch::Postpone);
  }
  ~SaveBatch() { _beforeCommit.Leave(this, &SaveBatch::Postpone); }
  SaveBatch(const SaveBatch&) = delete;

 private:
  void Postpone() { _beforeCommit.IsPostponed = true; }

  BeforeCommit& _beforeCommit;
};

/// Fires when the ordinary game is about to be stored. Listeners that hold something in memory that belongs
/// together with the inventory hand it to the `IDataService` now, so that no item is stored twice or not at
/// all.
struct BeforeGameSave : engine::Signal<> {};

}  // namespace game::save
