// Named counters of the story: a quest has ended, an object was repaired, something was shown once.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"
#include "game/core/Storage.hpp"

namespace game::save {

struct GameDataChange : engine::Signal<std::string, int> {};  // the counter and its new value

class GameDataSaver {
 public:
  GameDataSaver();

  /// Adds one to this counter and stores all counters.
  void Add(const std::string& key);
  bool Contain(const std::string& key) const { return _data.ContainsKey(key); }
  int Get(const std::string& key) const { return _data.Get(key); }
  /// Deletes the counter, and tells whether it existed. Neither this nor `Clear` is stored before the next
  /// `Add`.
  bool Delete(const std::string& key) { return _data.Remove(key); }
  void Clear() { _data.Clear(); }
  /// Reads the counters anew, after another save has taken the place of the stored one.
  void Load() { _data.Load(); }

 private:
  core::Storage<int> _data;
  GameDataChange& _gameDataChange = engine::Bound();
};

}  // namespace game::save
