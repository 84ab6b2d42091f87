#include "engine/base/Log.hpp"

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>
#include <string_view>

namespace engine {
namespace {

struct Listeners {
  std::recursive_mutex mutex;
  std::map<int, LogListener> all;
  int last = 0;
  bool telling = false;
};

Listeners& TheListeners() {
  static auto& listeners = *new Listeners;
  return listeners;
}

std::atomic<LogLevel> shownFrom = LogLevel::Info;

/// Shortens addresses such as http://user:password@host to http://host, since logs are shown to others.
std::string WithoutPasswords(std::string text) {
  static constexpr std::string_view kBegin = "://";
  for (size_t at = text.find(kBegin); at != std::string::npos; at = text.find(kBegin, at)) {
    at += kBegin.size();
    const size_t end = text.find_first_of("@/?# \n", at);
    if (end != std::string::npos && text[end] == '@') text.erase(at, end + 1 - at);
  }
  return text;
}

}  // namespace

void ShowLogFrom(LogLevel least) { shownFrom = least; }

std::string LogText(const std::string& message, const std::string& stack, LogLevel level) {
  static constexpr const char* kNames[] = {"", "warning: ", "error: ", "exception: "};
  return kNames[static_cast<int>(level)] + message + "\n" + stack + (stack.empty() ? "" : "\n");
}

void Log(LogLevel level, const std::string& text, const std::string& stack) {
  const std::string message = WithoutPasswords(text);
  if (level >= shownFrom) std::fputs(LogText(message, stack, level).c_str(), stderr);

  Listeners& listeners = TheListeners();
  const std::lock_guard lock(listeners.mutex);
  if (listeners.telling) return;
  listeners.telling = true;
  const auto now = listeners.all;
  for (const auto& [number, listener] : now) {
    try {
      listener(message, stack, level);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "exception: a listener to the log: %s\n", error.what());
    }
  }
  listeners.telling = false;
}

void LogException(const std::string& where, const std::exception& error) {
  Log(LogLevel::Exception, where + ": " + error.what(), where);
}

int ListenToLog(LogListener listener) {
  Listeners& listeners = TheListeners();
  const std::lock_guard lock(listeners.mutex);
  listeners.all.emplace(++listeners.last, std::move(listener));
  return listeners.last;
}

void StopListeningToLog(int number) {
  Listeners& listeners = TheListeners();
  const std::lock_guard lock(listeners.mutex);
  listeners.all.erase(number);
}

}  // namespace engine
