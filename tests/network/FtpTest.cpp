#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <thread>

#include "engine/network/Ftp.hpp"
#include "tests/TempFolder.hpp"

namespace {

using namespace engine;

/// Serves some visits of one user, whose password is "sea".
class FtpServer {
 public:
  explicit FtpServer(int visits)
      : _thread([=, this] {
          for (int visit = 0; visit < visits; ++visit) Serve(accept(_door, nullptr, nullptr));
        }) {}
  ~FtpServer() {
    _thread.join();
    close(_door);
  }

  std::string Address() const { return "127.0.0.1:" + std::to_string(Port(_door)); }
  std::map<std::string, std::string> files;

 private:
  static int Listen() {
    const int door = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in at{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    bind(door, reinterpret_cast<sockaddr*>(&at), sizeof at);
    listen(door, 1);
    return door;
  }
  static int Port(int door) {
    sockaddr_in at{};
    socklen_t length = sizeof at;
    getsockname(door, reinterpret_cast<sockaddr*>(&at), &length);
    return ntohs(at.sin_port);
  }
  static void Say(int visitor, const std::string& text) {
    EXPECT_EQ(write(visitor, text.data(), text.size()), static_cast<ssize_t>(text.size()));
  }

  void Serve(int visitor) {
    int data = -1;
    const auto transfer = [&](auto move) {
      Say(visitor, "150 go\r\n");
      const int way = accept(data, nullptr, nullptr);
      move(way);
      close(way);
      close(data);
      Say(visitor, "226 done\r\n");
    };
    Say(visitor, "220 hello\r\n");
    std::string line;
    for (char letter; read(visitor, &letter, 1) == 1;) {
      if (letter != '\n') {
        line += letter;
        continue;
      }
      const std::string word = line.substr(0, 4), rest = line.substr(std::min<size_t>(5, line.size()));
      const std::string name = rest.substr(0, rest.find('\r'));
      line.clear();
      if (word == "USER") {
        Say(visitor, "331 password\r\n");
      } else if (word == "PASS") {
        Say(visitor, name == "sea" ? "230 in\r\n" : "530 no\r\n");
      } else if (word == "EPSV") {
        data = Listen();
        Say(visitor, "229 here (|||" + std::to_string(Port(data)) + "|)\r\n");
      } else if (word == "SIZE" && files.contains(name)) {
        Say(visitor, "213 " + std::to_string(files[name].size()) + "\r\n");
      } else if (word == "STOR") {
        transfer([&](int way) {
          char bytes[4096];
          std::string& file = files[name];
          for (ssize_t more; (more = read(way, bytes, sizeof bytes)) > 0;) file.append(bytes, more);
        });
      } else if (word == "RETR" && files.contains(name)) {
        transfer([&](int way) { Say(way, files[name]); });
      } else {
        Say(visitor, word == "TYPE" ? "200 good\r\n" : "550 no\r\n");
      }
    }
    close(visitor);
  }

  const int _door = Listen();
  std::thread _thread;
};

TEST(Ftp, StoresAFileAndFetchesItAgain) {
  const TempFolder folder;
  const std::string layout = std::string(10'000, 'x') + "\r\n\n";  // has to arrive unchanged, line ends too
  files::Write(folder / "my dove#1", layout);
  FtpServer server(4);
  const std::string at = server.Address();
  EXPECT_TRUE(Ftp::Upload(folder / "my dove#1", at, "user", "sea", "doves"));
  EXPECT_TRUE(Ftp::Download("my dove#1", at, "user", "sea", "doves") == layout);
  EXPECT_EQ(Ftp::Download("other", at, "user", "sea", "doves"), "");
  EXPECT_FALSE(Ftp::Upload(folder / "my dove#1", at, "user", "land", "doves"));
  EXPECT_FALSE(Ftp::Upload(folder / "none", at, "user", "sea", "doves"));
  EXPECT_EQ(server.files.size(), 1u);
}

}  // namespace
