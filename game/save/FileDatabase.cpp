#include "game/save/FileDatabase.hpp"

#include <algorithm>

#include "engine/app/Device.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "game/core/Strings.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::save {
namespace {

using core::StringRandom;

/// The name of the index file: the same at each start of this program, and another one in other programs.
std::string IndexName() {
  std::string identity;
  while (identity.size() < 32) identity += engine::device::Package();
  const std::string first =
      StringRandom::Secure(identity.substr(0, 32), identity.substr(2, 16), "Poldra Games", StringRandom::Q);
  return first + "." +
         StringRandom::Secure(identity.substr(8, 8), identity.substr(16, 12), "Poldra", StringRandom::P);
}

/// Scrambles or restores `data`, as `mix` does. The keys are the two parts of the file's name.
std::string SecureByName(std::string data, const std::string& file,
                         std::uint8_t (*mix)(int byte, int password, int offset)) {
  const size_t point = file.find('.');
  return FileDatabase::Secure(std::move(data), file.substr(0, point), file.substr(point + 1), mix);
}

/// Whether this is a plain name of two parts. A changed index could name files outside the folder.
bool IsName(const std::string& file) {
  const size_t point = file.find('.');
  return point > 0 && point + 1 < file.size() && engine::Path(file).filename() == file;
}

}  // namespace

FileDatabase::FileDatabase() : _database{.File = IndexName(), .Encrypted = true} {
  if (const auto index = Load(_database)) {
    const auto container = engine::FromText<FileContainer>(*index);
    if (!container) engine::LogError("[FileDatabase.Load] Error when parsing JSON");
    _container = container.value_or(FileContainer());
  }
  Actualize();
}

void FileDatabase::Actualize() {
  const size_t known = _container.List.size();
  std::erase_if(_container.List, [](const FileItem& item) {
    if (!IsName(item.File) || !engine::files::Exists(item.FullName())) return true;
    if (item.Lifetime <= 0 || core::TimeUtil::GetSecondsSince1601() - item.Timestamp <= item.Lifetime)
      return false;
    return engine::files::Delete(item.FullName());
  });
  if (_container.List.size() < known) SaveIndex();
}

std::optional<FileItem> FileDatabase::Cached(const std::string& url) const {
  const auto item = std::ranges::find(_container.List, url, &FileItem::Url);
  if (item == _container.List.end()) return std::nullopt;
  return *item;
}

bool FileDatabase::Cached(const std::string& url, int version) const {
  const auto item = Cached(url);
  return item && item->Version == version;
}

bool FileDatabase::Exists(const std::string& url) const {
  const auto item = Cached(url);
  return item && engine::files::Exists(item->FullName());
}

std::optional<std::string> FileDatabase::Load(const FileItem& item) const {
  auto data = engine::files::Read(item.FullName());
  if (data) data = Load(item, std::move(*data));
  return data;
}

std::string FileDatabase::Load(const FileItem& item, std::string data) {
  return item.Encrypted ? SecureByName(std::move(data), item.File, P) : data;
}

std::string FileDatabase::Secure(std::string data, const std::string& password, const std::string& offset,
                                 std::uint8_t (*mix)(int byte, int password, int offset)) {
  const auto letter = [](const std::string& key, size_t place) {
    return key.empty() ? 0 : static_cast<std::uint8_t>(key[place % key.size()]);
  };
  for (size_t place = 0; place < data.size(); ++place)
    data[place] = static_cast<char>(
        mix(static_cast<std::uint8_t>(data[place]), letter(password, place), letter(offset, place)));
  return data;
}

std::string FileDatabase::UniqueName() const {
  std::string name;
  do name = StringRandom::Filename(32, 8);
  while (engine::files::Exists(FileItem::GetFullName(name)));
  return name;
}

bool FileDatabase::Write(FileItem& item, const std::string& data) const {
  if (item.File.empty()) item.File = UniqueName();
  item.Timestamp = core::TimeUtil::GetSecondsSince1601();
  return engine::files::Write(item.FullName(), item.Encrypted ? SecureByName(data, item.File, Q) : data);
}

void FileDatabase::SaveIndex() { Write(_database, engine::ToText(_container)); }

bool FileDatabase::Save(FileItem& item, const std::string& data) {
  if (!Write(item, data)) return false;
  const auto known = std::ranges::find(_container.List, item.Url, &FileItem::Url);
  const std::string old = known == _container.List.end() ? item.File : known->File;
  if (known == _container.List.end())
    _container.List.push_back(item);
  else
    *known = item;
  SaveIndex();
  if (old != item.File) engine::files::Delete(FileItem::GetFullName(old));
  return true;
}

bool FileDatabase::Save(const std::string& url, int version, const std::string& data, bool encrypted) {
  FileItem item{.Url = url, .Version = version, .Encrypted = encrypted};
  return Save(item, data);
}

bool FileDatabase::Save(const std::string& url, const std::string& data) {
  FileItem item = Cached(url).value_or(FileItem{.Url = url, .Encrypted = true});
  return Save(item, data);
}

void FileDatabase::Delete(const FileItem& item) {
  std::erase_if(_container.List, [&](const FileItem& each) { return each.File == item.File; });
  SaveIndex();
  engine::files::Delete(item.FullName());
}

FileLoader::FileLoader(FileDatabase& files, engine::Http& http, IInternetReachability& internetReachability,
                       const FileItem& item)
    : _files(files), _http(http), _internetReachability(internetReachability), _item(item) {
  const auto cached = files.Cached(item.Url);
  if (cached && cached->Version >= item.Version) _item = *cached;
}

void FileLoader::Load() {
  if (_item.File.empty()) return Download();
  if (_item.Version < 0) {
    _files.Delete(_item);
    return Download();
  }
  if (_internetReachability.IsInternetNotAvailable()) return LoadFromCache();
  _http.Send({.Url = _item.Url}, this, [this](const engine::HttpResponse& response) {
    response.IsError() ? LoadFromCache() : Store(response.Body);
  });
}

void FileLoader::Download() {
  _http.Send({.Url = _item.Url}, this, [this](const engine::HttpResponse& response) {
    if (response.IsError()) return engine::LogError("Url:" + _item.Url + "\nError:" + response.Error);
    Store(response.Body);
  });
}

void FileLoader::LoadFromCache() {
  if (const auto data = _files.Load(_item)) return Finish(*data);
  _files.Delete(_item);
  Download();
}

void FileLoader::Store(const std::string& data) {
  _files.Save(_item, data);
  Finish(data);
}

void FileLoader::Finish(const std::string& data) {
  Data = data;
  _isDone = true;
  if (Callback) Callback(data);
}

}  // namespace game::save
