#include "game/store/CrashHandler.hpp"

#include <optional>

#include "engine/app/Device.hpp"
#include "engine/base/Clock.hpp"
#include "engine/storage/Files.hpp"

namespace game::store {
namespace {

constexpr std::int64_t kLongest = 1 << 20;

std::string TextOf(const engine::NativeValues& values, size_t place) {
  return place < values.size() ? engine::Native::As<std::string>(values[place]) : "";
}

engine::NativeValue WriteDown(std::string_view, const engine::NativeValues& report) {
  const engine::Path file = engine::files::Saved() / CrashHandler::kFile;
  if (engine::files::Size(file) > kLongest) engine::files::Delete(file);
  engine::files::Append(file, engine::clock::DateText(engine::clock::Local()) + " Poldra " +
                                  engine::device::Version() + "\n" + TextOf(report, 0) + "\n" +
                                  TextOf(report, 1) + "\n\n");
  return {};
}

}  // namespace

CrashHandler::CrashHandler() {
  _native.Provide("sdk.CrashReportHandler", WriteDown);
  _listening = engine::ListenToLog(
      [this](const auto& message, const auto& stack, auto level) { HandleLog(message, stack, level); });
}

/// Reports an exception, unless the same one was reported before. The stack tells only where it was caught,
/// so the message counts, too.
void CrashHandler::HandleLog(const std::string& message, const std::string& stackTrace,
                             engine::LogLevel type) {
  if (type != engine::LogLevel::Exception) return;
  const std::lock_guard lock(_mutex);
  if (_cacheHandledExceptions.insert(stackTrace + message).second)
    _reports.push_back({"Exception:" + message, stackTrace});
}

void CrashHandler::Tick() {
  std::optional<Report> oldest;
  {
    const std::lock_guard lock(_mutex);
    if (_reports.empty()) return;
    oldest = std::move(_reports.front());
    _reports.pop_front();
  }
  SendCrash(*oldest);
}

void CrashHandler::SendCrash(const Report& report) {
  _handler.Invoke("sendCrash", {report.Message, report.StackTrace});
}

engine::NativeValue IosCrashBridge::Invoke(const std::string&, const engine::NativeValues& arguments) {
  _analytics.Send(engine::Channel::Metrics, "error",
                  {{"condition", TextOf(arguments, 0)}, {"stackTrace", TextOf(arguments, 1)}});
  return {};
}

}  // namespace game::store
