#include "engine/archive/Zip.hpp"

#include <sys/stat.h>
#include <zip.h>

#include <algorithm>

namespace engine {
namespace {

[[noreturn]] void Refuse(std::string_view name, const std::string& why) {
  throw ZipError("archive entry " + std::string(name) + ": " + why);
}

bool StaysInside(const Path& name) {
  return !name.empty() && name.is_relative() && name.has_filename() &&
         std::none_of(name.begin(), name.end(), [](const Path& part) { return part == ".."; });
}

bool IsLink(zip_t* archive, size_t index) {
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
  return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

}  // namespace

struct Zip::Data {
  ~Data() { zip_discard(archive); }
  zip_t* archive;
};

Zip::Zip(const Path& file) {
  int code = 0;
  zip_t* archive = zip_open(file.c_str(), ZIP_RDONLY, &code);
  if (!archive) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string why = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw ZipError("archive " + file.string() + ": " + why);
  }
  _data.reset(new Data{archive});

  const zip_int64_t count = zip_get_num_entries(archive, 0);
  for (zip_int64_t index = 0; index < count; ++index) {
    zip_stat_t about;
    if (zip_stat_index(archive, index, 0, &about) != 0)
      throw ZipError("archive " + file.string() + ": " + zip_strerror(archive));
    _entries.push_back({about.name, static_cast<std::int64_t>(about.size)});
  }
}

Zip::~Zip() = default;

std::string Zip::Read(std::string_view name, std::int64_t limit) {
  const auto entry =
      std::find_if(_entries.begin(), _entries.end(), [=](const Entry& one) { return one.Name == name; });
  if (entry == _entries.end()) Refuse(name, "isn't there");
  if (entry->Size < 0 || entry->Size > limit) Refuse(name, "is too large");
  const size_t index = entry - _entries.begin();
  if (IsLink(_data->archive, index)) Refuse(name, "is a link");

  const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(_data->archive, index, 0),
                                                               zip_fclose);
  if (!file) Refuse(name, zip_strerror(_data->archive));
  // Asks for one byte more than the entry should have. That shows a wrong size, and reads to the very end,
  // where the checksum is tested.
  std::string bytes(entry->Size + 1, '\0');
  size_t length = 0;
  while (length < bytes.size()) {
    const zip_int64_t more = zip_fread(file.get(), bytes.data() + length, bytes.size() - length);
    if (more < 0) Refuse(name, zip_file_strerror(file.get()));
    if (more == 0) break;
    length += more;
  }
  if (length != static_cast<size_t>(entry->Size)) Refuse(name, "has another size than it says");
  bytes.resize(length);
  return bytes;
}

void Zip::Unpack(std::string_view name, const Path& folder, std::int64_t limit) {
  if (!StaysInside(name)) Refuse(name, "would leave its folder");
  if (!files::Write(folder / name, Read(name, limit)))
    throw ZipWriteError("archive entry " + std::string(name) + ": can't be written");
}

}  // namespace engine
