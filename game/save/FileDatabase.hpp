// Keeps downloaded files for the next time, under random names. Nothing in the game uses it at present.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/network/Http.hpp"
#include "engine/storage/Files.hpp"
#include "game/save/InternetReachability.hpp"

namespace game::save {

struct FileItem {
  std::string Url;
  std::string File;  // name in the folder, empty before the first save
  int Version = 0;   // set by the caller; a file with a negative one is downloaded each time
  bool Encrypted = false;
  std::int64_t Timestamp = 0;  // when the file was stored, in seconds since 1601
  std::int64_t Lifetime = 0;   // seconds; 0 or less keeps the file for good
  FIELDS(FileItem, Url, File, Version, Encrypted, Timestamp, Lifetime)

  static engine::Path Home() { return engine::files::Saved() / "Files"; }
  static engine::Path GetFullName(const std::string& name) { return Home() / name; }
  engine::Path FullName() const { return GetFullName(File); }
};

class FileDatabase {
 public:
  FileDatabase();
  /// Deletes files that have expired, and forgets missing ones.
  void Actualize();

  std::optional<FileItem> Cached(const std::string& url) const;
  bool Cached(const std::string& url, int version) const;  // whether this version is kept
  bool Exists(const std::string& url) const;               // whether the kept file is still there
  /// Stores `data` in place of the earlier file of this address. When the disk refuses, returns false and
  /// keeps the earlier file.
  bool Save(FileItem& item, const std::string& data);
  bool Save(const std::string& url, int version, const std::string& data, bool encrypted);
  /// Keeps the version of the earlier file, and whether it was scrambled. A new file is scrambled.
  bool Save(const std::string& url, const std::string& data);
  /// None when the file is missing.
  std::optional<std::string> Load(const FileItem& item) const;
  static std::string Load(const FileItem& item, std::string data);  // undoes the scrambling
  void Delete(const FileItem& item);
  std::string UniqueName() const;  // a name that no file of the folder has

  /// Mixes each byte with the next letter of both keys. `P` takes back what `Q` does.
  static std::string Secure(std::string data, const std::string& password, const std::string& offset,
                            std::uint8_t (*mix)(int byte, int password, int offset));
  static std::uint8_t Q(int byte, int password, int offset) { return (byte ^ password) + offset; }
  static std::uint8_t P(int byte, int password, int offset) { return (byte - offset) ^ password; }

 private:
  struct FileContainer {
    std::vector<FileItem> List;
    FIELDS(FileContainer, List)
  };

  bool Write(FileItem& item, const std::string& data) const;
  void SaveIndex();

  FileItem _database;  // the index file, which isn't listed in itself
  FileContainer _container;
};

/// Loads a file from its address, or the kept one when that fails.
class FileLoader : public engine::Alive {
 public:
  /// A kept file of an older version than that of `item` isn't used.
  FileLoader(FileDatabase& files, engine::Http& http, IInternetReachability& internetReachability,
             const FileItem& item);

  void Load();
  bool IsDone() const { return _isDone; }
  float Progress() const { return _isDone ? 1 : 0; }

  std::function<void(const std::string& data)> Callback;  // isn't called when there is no file at all
  std::string Data;

 private:
  void Download();
  void LoadFromCache();
  void Store(const std::string& data);
  void Finish(const std::string& data);

  FileDatabase& _files;
  engine::Http& _http;
  IInternetReachability& _internetReachability;
  FileItem _item;
  bool _isDone = false;
};

}  // namespace game::save
