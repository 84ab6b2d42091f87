// Sources of the present time that a feature can trust more or less.
#pragma once

#include <string>

#include "engine/app/AppEvents.hpp"
#include "engine/container/Container.hpp"
#include "engine/network/Http.hpp"
#include "game/core/CoRoutine.hpp"
#include "game/core/TimeProvider.hpp"

namespace game::core {

/// Whether the time is valid, and the time.
struct OnTimeFetched : engine::Signal<bool, Ticks> {};

struct ITimestamp {
  virtual ~ITimestamp() = default;
  virtual Ticks Timestamp() const = 0;
  virtual bool IsValid() const = 0;
  virtual void Refresh() = 0;
  virtual void Refresh(float delay) = 0;  // in seconds, half a second at least
};

struct ITimestampParser {
  virtual ~ITimestampParser() = default;
  virtual Ticks Timestamp() const = 0;  // -1 after a text that is no time
  virtual bool Parse(const std::string& timestamp) = 0;
};

/// Reads Unix seconds.
class EpochLinuxTimeParser : public ITimestampParser {
 public:
  Ticks Timestamp() const override { return _timestamp; }
  bool Parse(const std::string& timestamp) override;

 private:
  Ticks _timestamp = -1;
};

/// Reads ticks as they are. Nothing uses it at present.
class LongTimeParser : public ITimestampParser {
 public:
  Ticks Timestamp() const override { return _timestamp; }
  bool Parse(const std::string& timestamp) override;

 private:
  Ticks _timestamp = -1;
};

/// Advances steps once a frame, for services that have no frame of their own.
class AsyncProcessor : public engine::ITickable {
 public:
  void Process(Steps steps) { _running.emplace_back(std::move(steps)); }
  void Tick() override;

 private:
  std::vector<CoRoutine> _running;
};

/// The device's local clock, always trusted.
class MockTimestamp : public ITimestamp {
 public:
  Ticks Timestamp() const override { return engine::clock::Local(); }
  bool IsValid() const override { return true; }
  void Refresh() override { _onTimeFetched.Fire(true, Timestamp()); }
  void Refresh(float delay) override;

 private:
  OnTimeFetched& _onTimeFetched = engine::Bound();
  AsyncProcessor& _asyncProcessor = engine::Bound();
};

/// Fetches Unix seconds from an address and counts on from there. Nothing in the game uses it at present.
class RobustTimestamp : public ITimestamp {
 public:
  Ticks Timestamp() const override;
  bool IsValid() const override { return _isValid; }
  void Refresh() override { _asyncHandler.Process(Fetch(0)); }
  void Refresh(float delay) override;

 private:
  Steps Fetch(float delay);

  OnTimeFetched& _onTimeFetched = engine::Bound();
  AsyncProcessor& _asyncHandler = engine::Bound();
  ITimestampParser& _parser = engine::Bound();
  engine::Http& _http = engine::Bound();
  const std::string& _timeApiUrl = engine::Bound("TimeApiUrl");
  bool _isValid = false, _isRequest = false;
  Ticks _timestamp = -1;
  double _timeSinceStartup = 0;
};

/// A clock that follows a trusted timestamp, and counts on by itself while that has no answer. Nothing in the
/// game uses it at present.
class ServerTimeProvider : public BaseTimeProvider, public engine::IInitializable {
 public:
  ServerTimeProvider() { engine::Bound<engine::AppPaused>().Listen(this, &ServerTimeProvider::OnPause); }

  using BaseTimeProvider::GetTicks;
  void Initialize() override { _timestamp.Refresh(); }
  Ticks GetTicks() const override;
  Steps WaitInitialize();  // until the timestamp can be trusted

 private:
  void OnPause(bool isPause);

  ITimestamp& _timestamp = engine::Bound();
  Ticks _applicationPauseTime = 0;
  double _applicationResumeTime = 0;
};

}  // namespace game::core
