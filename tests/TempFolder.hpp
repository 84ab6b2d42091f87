// A folder for one test, deleted after it.
#pragma once

#include <stdlib.h>

#include "engine/storage/Files.hpp"

class TempFolder {
 public:
  TempFolder() {
    std::string name = std::filesystem::temp_directory_path() / "poldra-XXXXXX";
    _path = mkdtemp(name.data());
  }
  ~TempFolder() { std::filesystem::remove_all(_path); }
  TempFolder(const TempFolder&) = delete;

  const engine::Path& Get() const { return _path; }
  engine::Path operator/(const engine::Path& name) const { return _path / name; }

 private:
  engine::Path _path;
};
