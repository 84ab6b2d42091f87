// ./play builds the game in the folder of the script, but looks for files that its flags name where it was
// started.
#include <gtest/gtest.h>

#include "engine/base/Text.hpp"
#include "tests/TempFolder.hpp"

namespace {

using engine::files::Write;

TEST(Play, StartsThroughALink) {
  const auto source = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../play";
  TempFolder folder;
  const auto game = folder / "game", desk = folder / "my desk";
  for (const auto& made : {game / "tools", game / "build/play", desk})
    std::filesystem::create_directories(made);
  std::filesystem::copy(source, game / "play");
  std::filesystem::create_symlink("../game/play", desk / "poldra");
  Write(game / "tools/prepare.sh",
        "set -eu\ncd \"$(dirname \"${BASH_SOURCE[0]}\")/..\"\nbuild_game() { :; }\n");
  Write(game / "build/play/poldra", "#!/bin/sh\npwd >told\nprintf '%s\\n' \"$@\" >>told\n");
  std::filesystem::permissions(game / "build/play/poldra", std::filesystem::perms::owner_all);

  const std::string command =
      "cd '" + desk.string() + "' && ./poldra --data life --script - --script /a.play --scene Map";
  ASSERT_EQ(std::system(command.c_str()), 0);
  EXPECT_EQ(engine::files::Read(game / "told"),
            engine::Format("{0}\n--data\n{1}/life\n--script\n-\n--script\n/a.play\n--scene\nMap\n",
                           game.string(), desk.string()));
}

TEST(Play, WaitsWhileAnotherProgramInstallsPackages) {
  const auto tools = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../tools";
  TempFolder folder;
  for (const char* made : {"tools", "build", "programs"}) std::filesystem::create_directory(folder / made);
  std::filesystem::copy(tools / "prepare.sh", folder / "tools/prepare.sh");
  const auto pretend = [&](const std::string& program, const std::string& does) {
    Write(folder / "programs" / program, "#!/bin/sh\n" + does);
    std::filesystem::permissions(folder / "programs" / program, std::filesystem::perms::owner_all);
  };
  pretend("sudo", "[ $1 = -n ] || exec \"$@\"\n");
  pretend("sleep", "");
  pretend(
      "apt-get",
      "echo $1 >>called\n[ $(wc -l <called) -gt 2 ] || { echo 'E: Could not get lock /a/lock.'; exit 100; }\n"
      "[ $1 = update ] || exit $BROKEN\n");
  const std::string command = "cd " + folder.Get().string() +
                              " && PATH=$PWD/programs:$PATH LC_ALL=C bash -c '. tools/prepare.sh; "
                              "missing_packages() { echo ccache; }; install_packages play' 2>said";
  EXPECT_EQ(std::system(("export BROKEN=0; " + command).c_str()), 0);
  EXPECT_EQ(engine::files::Read(folder / "called"), "update\nupdate\nupdate\ninstall\n");
  EXPECT_EQ(engine::files::Read(folder / "said"),
            "poldra: installing ccache\n"
            "poldra: another program is installing packages, and this one waits for it\n");
  EXPECT_NE(std::system(("export BROKEN=100; " + command).c_str()), 0);
}

}  // namespace
