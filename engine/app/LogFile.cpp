#include "engine/app/LogFile.hpp"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <iterator>

#include "engine/app/Device.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"

namespace engine {
namespace {

constexpr off_t kLongest = 4 << 20;

int file = -1;

void OnCrash(int signal) {
  static constexpr char kHeader[] = "the game crashed here:\n";
  void* calls[64];
  const int count = backtrace(calls, std::size(calls));
  for (const int to : {file, STDERR_FILENO})
    if (write(to, kHeader, sizeof kHeader - 1) > 0) backtrace_symbols_fd(calls, count, to);
  raise(signal);  // the program ends, as this handler is called only once
}

/// Sets the handler for crashes. It has a stack of its own, in case the usual one is full.
void InstallCrashHandler() {
  static char room[1 << 16];
  const stack_t stack{.ss_sp = room, .ss_flags = 0, .ss_size = sizeof room};
  sigaltstack(&stack, nullptr);
  void* ready[1];
  backtrace(ready, 1);  // loads its library, which can't be done in a crash
  struct sigaction own {};
  own.sa_handler = OnCrash;
  own.sa_flags = SA_ONSTACK | SA_RESETHAND;
  for (const int fault : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
    struct sigaction known {};
    sigaction(fault, nullptr, &known);
    if (known.sa_handler == SIG_DFL) sigaction(fault, &own, nullptr);  // else a sanitizer reports it better
  }
}

}  // namespace

void KeepLog(const Path& path) {
  std::error_code error;
  std::filesystem::rename(path, path.string() + ".old", error);
  file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return;
  dprintf(file, "Poldra %s, %s\n", device::Version().c_str(), clock::DateText(clock::Local()).c_str());
  ListenToLog([](const std::string& message, const std::string& stack, LogLevel level) {
    if (lseek(file, 0, SEEK_CUR) < kLongest) dprintf(file, "%s", LogText(message, stack, level).c_str());
  });
  InstallCrashHandler();
}

}  // namespace engine
