// Reports each exception to the platform, once in a run. On the desktop the reports go into a file beside the
// save, which the player can send to the developers.
#pragma once

#include <deque>
#include <mutex>
#include <set>

#include "engine/base/Log.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/services/Analytics.hpp"
#include "game/core/NativeBridge.hpp"

namespace game::store {

class CrashHandler : public engine::ITickable {
 public:
  static constexpr const char* kFile = "crashes.txt";

  CrashHandler();
  ~CrashHandler() override { engine::StopListeningToLog(_listening); }

  /// Can be called from any thread.
  void HandleLog(const std::string& message, const std::string& stackTrace, engine::LogLevel type);
  void Tick() override;  // sends the oldest report

 private:
  struct Report {
    std::string Message, StackTrace;
  };
  void SendCrash(const Report& report);

  engine::Native& _native = engine::Bound();
  core::AndroidStaticBridge _handler{_native, "sdk.CrashReportHandler"};
  std::mutex _mutex;  // guards `_reports` and `_cacheHandledExceptions`
  std::deque<Report> _reports;
  std::set<std::string> _cacheHandledExceptions;
  int _listening = 0;
};

/// Reports exceptions to the analytics, for phones without another place for them. Nothing in the game uses
/// it at present.
class IosCrashBridge : public core::EditorBridge {
 public:
  using EditorBridge::Invoke;

  explicit IosCrashBridge(engine::Analytics& analytics) : _analytics(analytics) {}
  engine::NativeValue Invoke(const std::string& method, const engine::NativeValues& arguments) override;

 private:
  engine::Analytics& _analytics;
};

}  // namespace game::store
