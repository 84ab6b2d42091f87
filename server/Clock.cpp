#include "server/Clock.hpp"

#include <algorithm>

namespace server {

using engine::clock::Ticks;

Clock::Clock(engine::Database& database) : _database(database) {
  database.Run("CREATE TABLE IF NOT EXISTS clock(number INTEGER PRIMARY KEY, told INTEGER, machine INTEGER)");
  const Ticks machine = engine::clock::Utc();
  engine::Query kept = database.Prepare("SELECT told, machine FROM clock WHERE number = 1");
  const Ticks now = kept.Next() ? kept.Number(0) + std::max<Ticks>(0, machine - kept.Number(1)) : machine;
  _ahead = now - engine::clock::Steady();
}

Ticks Clock::Utc() const { return engine::clock::Steady() + _ahead; }

void Clock::Keep() {
  _database.Prepare("INSERT OR REPLACE INTO clock VALUES(1, ?, ?)").Run(Utc(), engine::clock::Utc());
}

}  // namespace server
