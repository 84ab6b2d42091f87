#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/app/LogFile.hpp"
#include "engine/base/Log.hpp"
#include "tests/TempFolder.hpp"

namespace engine {
namespace {

TEST(LogFile, OutlivesAGameThatFalls) {
  const TempFolder folder;
  const Path file = folder / "log.txt";
  for (const char* const said : {"the first run", "the second run"}) {
    const pid_t game = fork();
    if (game == 0) {
      ShowLogFrom(LogLevel::Exception);
      close(STDERR_FILENO);
      KeepLog(file);
      LogWarning(said);
      raise(SIGSEGV);
      _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    EXPECT_FALSE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << "it was to crash";
  }
  EXPECT_THAT(files::Read(file).value(), testing::HasSubstr("warning: the second run\n"));
  EXPECT_THAT(files::Read(folder / "log.txt.old").value(), testing::HasSubstr("the first run"));
#if !__has_feature(address_sanitizer)  // which reports crashes itself
  EXPECT_THAT(files::Read(file).value(), testing::HasSubstr("crashed here:\n"));
#endif
}

}  // namespace
}  // namespace engine
