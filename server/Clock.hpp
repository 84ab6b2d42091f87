// Tells the time whatever the clock of this machine is set to.
#pragma once

#include "engine/base/Clock.hpp"
#include "engine/storage/Database.hpp"

namespace server {

/// Counts what really passes. How long nobody ran it only the machine's clock knows; when that was set back,
/// it goes on from where it was.
class Clock {
 public:
  explicit Clock(engine::Database& database);

  engine::clock::Ticks Utc() const;
  /// So that the next run goes on from here.
  void Keep();

 private:
  engine::Database& _database;
  engine::clock::Ticks _ahead = 0;  // of the steady clock
};

}  // namespace server
