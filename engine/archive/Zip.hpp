// Reads zip archives, also those that can't be trusted.
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/Files.hpp"

namespace engine {

/// Thrown when the archive or an entry is damaged, missing, too large or not to be trusted.
struct ZipError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
/// Thrown when an entry can't be written to the disk.
struct ZipWriteError : ZipError {
  using ZipError::ZipError;
};

class Zip {
 public:
  struct Entry {
    std::string Name;
    std::int64_t Size = 0;  // unpacked
  };

  explicit Zip(const Path& file);
  ~Zip();
  Zip(const Zip&) = delete;

  /// In the archive's order.
  const std::vector<Entry>& Entries() const { return _entries; }
  /// The content of the first entry with exactly this name, `limit` bytes at most.
  std::string Read(std::string_view name, std::int64_t limit);
  /// Writes the entry into a folder, under its own name. An existing file is replaced only when unpacking
  /// works. Refuses links and names that lead out of the folder.
  void Unpack(std::string_view name, const Path& folder, std::int64_t limit);

 private:
  struct Data;
  std::unique_ptr<Data> _data;
  std::vector<Entry> _entries;
};

}  // namespace engine
