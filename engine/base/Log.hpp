// The log, with one line a message.
#pragma once

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Info, Warning, Error, Exception };

/// Writes a message. Leaves out names and passwords in addresses, as in http://user:password@host.
void Log(LogLevel level, const std::string& text, const std::string& stack = "");
inline void LogInfo(const std::string& message) { Log(LogLevel::Info, message); }
inline void LogWarning(const std::string& message) { Log(LogLevel::Warning, message); }
inline void LogError(const std::string& message) { Log(LogLevel::Error, message); }

/// From now on the terminal shows only messages of this level or worse.
void ShowLogFrom(LogLevel least);
/// A message with its level and its stack, as the terminal shows it.
std::string LogText(const std::string& message, const std::string& stack, LogLevel level);

/// Reports an exception that ended one callback, with where it was caught.
void LogException(const std::string& where, const std::exception& error);

using LogListener = std::function<void(const std::string& message, const std::string& stack, LogLevel level)>;

/// Calls `listener` for every message, also of other threads, until `StopListeningToLog` gets the returned
/// id. A message from inside a listener reaches no listener.
int ListenToLog(LogListener listener);
void StopListeningToLog(int number);

}  // namespace engine
