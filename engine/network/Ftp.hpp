// Single files on an FTP server, for tools of those who build the game. Nothing uses it at present. The
// caller waits for the server, which may be silent for ten seconds. The log tells the result.
#pragma once

#include <string>

#include "engine/storage/Files.hpp"

namespace engine {

class Ftp {
 public:
  /// Puts a file of this machine into the folder `initialPath`, under its own name.
  static bool Upload(const Path& file, const std::string& server, const std::string& user,
                     const std::string& password, const std::string& initialPath);
  /// The text of a file in the folder `initialPath`; empty when it can't be had.
  static std::string Download(const std::string& name, const std::string& server, const std::string& user,
                              const std::string& password, const std::string& initialPath);
};

}  // namespace engine
