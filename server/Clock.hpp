// A clock that goes on when somebody sets back the clock of this machine.
#pragma once

#include "engine/base/Clock.hpp"
#include "engine/storage/Database.hpp"

namespace server {

/// Counts the time that really passes. Between two runs it follows the machine's clock. When that clock was
/// set back, this one goes on from where it stopped.
class Clock {
 public:
  explicit Clock(engine::Database& database);

  engine::clock::Ticks Utc() const;
  /// Stores the time, so that the next run goes on from here.
  void Keep();

 private:
  engine::Database& _database;
  engine::clock::Ticks _ahead = 0;  // how far `Utc` is ahead of the steady clock
};

}  // namespace server
