// ./check shows only the failures that tools/failures.awk finds, so that must not overlook any.
#include <gtest/gtest.h>

#include <cstdio>

#include "tests/TempFolder.hpp"

namespace {

const std::string kGood = "[ RUN      ] Hook.Flies\nsplash\n[       OK ] Hook.Flies (2 ms)\n";
const std::string kBad = "[ RUN      ] Hook.Catches\nno plank\n[  FAILED  ] Hook.Catches (2 ms)\n";
const std::string kBroken = "[ RUN      ] Hook.Returns\nuse after free\n";
const std::string kEnd = "[==========] 2 tests from 1 test suite ran. (4 ms total)\n";

std::string Judge(const std::string& output) {
  TempFolder folder;
  engine::files::Write(folder / "output", output);
  const auto root = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../..";
  const std::string command =
      "awk -f " + (root / "tools/failures.awk").string() + " " + (folder / "output").string();
  FILE* const judge = popen(command.c_str(), "r");
  std::string told;
  for (int letter; (letter = fgetc(judge)) != EOF;) told += static_cast<char>(letter);
  return told + (pclose(judge) == 0 ? "good" : "bad");
}

TEST(Failures, AreShownAndCounted) {
  EXPECT_EQ(Judge(kGood + kGood + kEnd), "2 passed, 0 failed\ngood");
  EXPECT_EQ(Judge(kGood + kBad + kGood + kEnd + "exit code 1\n"), kBad + "2 passed, 1 failed\nbad");
  EXPECT_EQ(Judge(kBad + kBroken + "exit code 1\n"), kBad + kBroken + "exit code 1\n0 passed, 2 failed\nbad");
  EXPECT_EQ(Judge(kGood + kEnd + "leak\nexit code 1\n"), kEnd + "leak\nexit code 1\n1 passed, 1 failed\nbad");
  EXPECT_EQ(Judge(""), "there was nothing to run\n0 passed, 0 failed\nbad");
}

}  // namespace
