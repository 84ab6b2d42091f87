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
  virtual void Refresh(float delay) = 0;  // half a second at least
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

/// Reads ticks as they are.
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
  MockTimestamp(OnTimeFetched& onTimeFetched, AsyncProcessor& asyncProcessor)
      : _onTimeFetched(onTimeFetched), _asyncProcessor(asyncProcessor) {}

  Ticks Timestamp() const override { return engine::clock::Local(); }
  bool IsValid() const override { return true; }
  void Refresh() override { _onTimeFetched.Fire(true, Timestamp()); }
  void Refresh(float delay) override;

 private:
  OnTimeFetched& _onTimeFetched;
  AsyncProcessor& _asyncProcessor;
};

/// Fetches Unix seconds from an address and counts on from there.
class RobustTimestamp : public ITimestamp {
 public:
  RobustTimestamp(OnTimeFetched& onTimeFetched, AsyncProcessor& asyncHandler, ITimestampParser& parser,
                  engine::Http& http, engine::Named<std::string, "TimeApiUrl"> timeApiUrl)
      : _onTimeFetched(onTimeFetched),
        _asyncHandler(asyncHandler),
        _parser(parser),
        _http(http),
        _timeApiUrl(*timeApiUrl) {}

  Ticks Timestamp() const override;
  bool IsValid() const override { return _isValid; }
  void Refresh() override { _asyncHandler.Process(Fetch(0)); }
  void Refresh(float delay) override;

 private:
  Steps Fetch(float delay);

  OnTimeFetched& _onTimeFetched;
  AsyncProcessor& _asyncHandler;
  ITimestampParser& _parser;
  engine::Http& _http;
  std::string _timeApiUrl;
  bool _isValid = false, _isRequest = false;
  Ticks _timestamp = -1;
  double _timeSinceStartup = 0;
};

/// A clock that follows a trusted timestamp, and counts on by itself while that has no answer.
class ServerTimeProvider : public BaseTimeProvider, public engine::IInitializable {
 public:
  ServerTimeProvider(ITimestamp& timestamp, engine::AppPaused& paused) : _timestamp(timestamp) {
    paused.Listen(this, &ServerTimeProvider::OnPause);
  }

  using BaseTimeProvider::GetTicks;
  void Initialize() override { _timestamp.Refresh(); }
  Ticks GetTicks() const override;

 private:
  void OnPause(bool isPause);

  ITimestamp& _timestamp;
  Ticks _applicationPauseTime = 0;
  double _applicationResumeTime = 0;
};

}  // namespace game::core
