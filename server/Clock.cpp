#include "server/Clock.hpp"

#include <algorithm>

#include "server/Tables.hpp"

namespace server {

using engine::clock::Ticks;

Clock::Clock(engine::Database& database) : _database(database) {
  const Ticks machine = engine::clock::Utc();
  engine::Query kept = database.Prepare("SELECT told, machine FROM clock WHERE number = 1");
  const Ticks now = kept.Next() ? kept.Number(0) + std::max<Ticks>(0, machine - kept.Number(1)) : machine;
  _ahead = now - engine::clock::Steady();
}

Ticks Clock::Utc() const { return engine::clock::Steady() + _ahead; }

void Clock::Keep() {
  WriteRow(_database, "clock", [this] {
    _database.Prepare("INSERT OR REPLACE INTO clock(number, told, machine) VALUES(1, ?, ?)")
        .Run(Utc(), engine::clock::Utc());
    return 1;
  });
}

}  // namespace server
