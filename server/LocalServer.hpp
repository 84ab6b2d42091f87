// The game's online services on the player's own machine, for tests and while no other address is set.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/storage/Files.hpp"

namespace server {

/// The addresses of the services, under the names of the settings that hold them. Those of services that know
/// something of the player have a password for this run, as in http://user:password@host.
struct Addresses {
  std::string Leaderboards;                                   // followed by the path of a request
  std::string SaveUrl, GetStatusUrl, GetDataUrl, GetSaveUrl;  // the cloud save
  std::string TimeUrl;
  std::string GeoUrl;
  std::string CrossPromoUrl;  // a folder, with a slash at its end
  std::string FeedbackUrl;
  std::string FileServer;  // host and port; a prefix and a point may stand before it
};

/// What the server does wrong, for tests of the game.
struct Fault {
  double Delay = 0;          // seconds of `engine::clock::Real` before the answer leaves
  int Status = 0;            // answers only with this status, such as 500, and does nothing
  bool CutAnswer = false;    // the connection ends in the middle of the answer
  std::string BrokenAnswer;  // sent in place of the body
  bool WholeAnswer = false;  // answers with everything, also when only a part was asked for
  bool WrongByte = false;    // a byte in the middle of the answer is changed
};

/// Listens on a free port that only this machine reaches, in a thread of its own.
class LocalServer {
 public:
  /// The file beside the server's data that keeps what comes to `FeedbackUrl`.
  static constexpr const char* kLetters = "letters.txt";

  /// Keeps its data in a file, or in memory without one.
  explicit LocalServer(const engine::Path& file = {});
  ~LocalServer();
  LocalServer(const LocalServer&) = delete;

  const Addresses& GetAddresses() const;
  /// Sets the fault of all paths that end with `path`, such as "/poldra/time". With "" it is for all paths
  /// that have no fault of their own.
  void SetFault(const Fault& fault, const std::string& path = "");
  /// Whether the server still delays the answer to the request that came from this port.
  bool IsDelaying(int port) const;
  /// The last hundred requests, such as "POST /cloud/save amid=7&fbid=" or "GET /map.zip bytes=100-", the
  /// longest ones cut.
  std::vector<std::string> GetRequests() const;

 private:
  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace server
