// The log, with one line a message.
#pragma once

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Info, Warning, Error, Exception };

/// Leaves out the passwords of addresses.
void Log(LogLevel level, const std::string& text, const std::string& stack = "");
inline void LogInfo(const std::string& message) { Log(LogLevel::Info, message); }
inline void LogWarning(const std::string& message) { Log(LogLevel::Warning, message); }
inline void LogError(const std::string& message) { Log(LogLevel::Error, message); }

/// From now on the terminal shows only messages of this level or worse.
void ShowLogFrom(LogLevel least);
/// A line of the log with all that belongs to it, as the terminal shows it.
std::string LogText(const std::string& message, const std::string& stack, LogLevel level);

/// Reports an exception that ended one callback, with where it was caught.
void LogException(const std::string& where, const std::exception& error);

using LogListener = std::function<void(const std::string& message, const std::string& stack, LogLevel level)>;

/// Hears every line, also those of other threads, until `StopListeningToLog` gets the answered number. A line
/// logged from inside a listener doesn't reach the listeners again.
int ListenToLog(LogListener listener);
void StopListeningToLog(int number);

}  // namespace engine
