#include "engine/storage/Files.hpp"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"

namespace engine::files {
namespace {

std::optional<std::int64_t> pretendedRoom;

class OpenFile {
 public:
  OpenFile(const Path& file, int how, mode_t rights = 0666)
      : _number(open(file.c_str(), how | O_CLOEXEC, rights)) {}
  ~OpenFile() { Close(); }
  OpenFile(const OpenFile&) = delete;

  explicit operator bool() const { return _number >= 0; }
  int Number() const { return _number; }

  bool Write(std::string_view bytes) {
    if (!TakeRoom(bytes.size())) return errno = ENOSPC, false;
    while (!bytes.empty()) {
      const ssize_t written = write(_number, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written < 0) return false;
      bytes.remove_prefix(written);
    }
    return true;
  }
  bool Close() { return _number < 0 || close(std::exchange(_number, -1)) == 0; }

 private:
  int _number;
};

bool Fail(const char* what, const Path& file) {
  LogWarning(std::string("can't ") + what + " " + file.string() + ": " + std::strerror(errno));
  return false;
}
bool Fail(const char* what, const Path& file, const std::error_code& error) {
  errno = error.value();
  return Fail(what, file);
}

Path UsualFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  if (data && *data == '/') return Path(data) / "poldra";
  const char* home = std::getenv("HOME");
  if (home && *home) return Path(home) / ".local/share/poldra";
  const passwd* user = getpwuid(getuid());
  return Path(user ? user->pw_dir : ".") / ".local/share/poldra";
}

Path& SavedFolder() {
  static Path folder;
  return folder;
}

Path ProgramFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path(); }

/// The `data` folder nearest above the program, so that it runs from its build folder as well as beside its
/// data.
Path FindAuthored() {
  for (Path folder = ProgramFolder(); folder != folder.root_path(); folder = folder.parent_path())
    if (FolderExists(folder / "data")) return folder / "data";
  return "data";
}

/// Where authored files are looked for, in this order.
std::vector<Path>& AuthoredFolders() {
  static std::vector<Path> folders{FindAuthored(), Made("data")};
  return folders;
}

/// Writes beside the old file first: a rename replaces it whole, whenever the game or the machine stops.
bool Replace(const Path& file, std::string_view bytes, mode_t rights) {
  if (file.has_parent_path() && !MakeFolder(file.parent_path())) return false;
  Path fresh = file;
  fresh += ".new";
  unlink(fresh.c_str());
  OpenFile out(fresh, O_WRONLY | O_CREAT | O_EXCL, rights);
  const bool whole = out && out.Write(bytes) && fdatasync(out.Number()) == 0 && out.Close();
  if (whole && rename(fresh.c_str(), file.c_str()) == 0) return true;
  Fail("write", file);
  unlink(fresh.c_str());
  return false;
}

Path SecretFile(std::string_view name) { return Saved() / "secrets" / name; }

}  // namespace

const Path& Saved() {
  if (SavedFolder().empty()) SetSaved(UsualFolder());
  return SavedFolder();
}

void SetSaved(const Path& folder) {
  std::error_code error;  // not every disk knows rights
  if (!folder.empty() && !FolderExists(folder) && MakeFolder(folder))
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
  SavedFolder() = folder;
}

bool HoldSaved() {
  static std::unique_ptr<OpenFile> held;
  auto lock = std::make_unique<OpenFile>(Saved() / "lock", O_RDWR | O_CREAT);
  if (*lock && flock(lock->Number(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) return false;
  held = std::move(lock);
  return true;
}

SaveTrouble WhyNotSaved() {
  constexpr size_t kRoom = 1 << 18;  // bytes
  const Path trial = Saved() / "trial";
  const bool isWritten = Write(trial, std::string(kRoom, ' '));
  Delete(trial);
  if (isWritten) return SaveTrouble::None;
  const std::int64_t free = FreeSpace(Saved());
  return free >= 0 && free < 2 * std::int64_t(kRoom) ? SaveTrouble::DiskIsFull : SaveTrouble::MayNotWrite;
}

Path Authored(const Path& name) {
  std::error_code error;
  for (const Path& folder : AuthoredFolders())
    if (std::filesystem::exists(folder / name, error)) return folder / name;
  return AuthoredFolders().back() / name;
}

std::vector<std::string> AuthoredIn(const Path& folder) {
  std::set<std::string> names;
  std::error_code error;
  for (const Path& root : AuthoredFolders())
    for (const auto& entry : std::filesystem::directory_iterator(root / folder, error))
      if (entry.is_regular_file(error)) names.insert(entry.path().filename());
  return {names.begin(), names.end()};
}

void LayOver(const Path& folder) { AuthoredFolders().insert(AuthoredFolders().begin(), folder); }

Path Made(const Path& name) {
  static const Path folder = ProgramFolder() / "made";
  return folder / name;
}

std::optional<std::string> Read(const Path& file) {
  OpenFile in(file, O_RDONLY);
  struct stat about {};
  if (!in || fstat(in.Number(), &about) != 0) {
    if (errno != ENOENT) Fail("read", file);
    return std::nullopt;
  }
  std::string bytes(about.st_size + 1, '\0');  // one byte more, which shows that the file ends there
  size_t length = 0;
  for (ssize_t more = 1; more != 0;) {
    if (length == bytes.size()) bytes.resize(2 * length);  // a pipe doesn't tell how much comes
    more = read(in.Number(), bytes.data() + length, bytes.size() - length);
    if (more < 0 && errno != EINTR) {
      Fail("read", file);
      return std::nullopt;
    }
    if (more > 0) length += more;
  }
  bytes.resize(length);
  return bytes;
}

bool Write(const Path& file, std::string_view bytes) { return Replace(file, bytes, 0666); }
bool WritePrivate(const Path& file, std::string_view bytes) { return Replace(file, bytes, 0600); }

bool Append(const Path& file, std::string_view bytes) {
  if (file.has_parent_path() && !MakeFolder(file.parent_path())) return false;
  OpenFile out(file, O_WRONLY | O_CREAT | O_APPEND);
  return (out && out.Write(bytes) && out.Close()) || Fail("write", file);
}

std::int64_t Size(const Path& file) {
  std::error_code error;
  const auto size = std::filesystem::file_size(file, error);
  return error ? -1 : static_cast<std::int64_t>(size);
}

bool Exists(const Path& file) {
  std::error_code error;
  return std::filesystem::is_regular_file(file, error);
}

bool FolderExists(const Path& folder) {
  std::error_code error;
  return std::filesystem::is_directory(folder, error);
}

bool MakeFolder(const Path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  return !error || Fail("make", folder, error);
}

bool Delete(const Path& file) { return unlink(file.c_str()) == 0 || errno == ENOENT || Fail("delete", file); }

std::int64_t FreeSpace(const Path& folder) {
  if (pretendedRoom) return *pretendedRoom;
  std::error_code error;
  const auto space = std::filesystem::space(folder, error);
  return error ? -1 : static_cast<std::int64_t>(space.available);
}

void SetRoom(std::optional<std::int64_t> bytes) { pretendedRoom = bytes; }
bool TakeRoom(size_t bytes) {
  if (!pretendedRoom) return true;
  if (*pretendedRoom < static_cast<std::int64_t>(bytes)) return false;
  *pretendedRoom -= static_cast<std::int64_t>(bytes);
  return true;
}

Path NewName(const Path& folder) {
  // Not from the shared generator: what lies on the disk must not change how a seeded game plays.
  static Random names(clock::Utc() ^ getpid());
  Path name;
  do name = folder / names.Guid();
  while (std::filesystem::exists(name));
  return name;
}

std::optional<std::string> ReadSecret(std::string_view name) { return Read(SecretFile(name)); }
bool WriteSecret(std::string_view name, std::string_view secret) {
  return WritePrivate(SecretFile(name), secret);
}
bool DeleteSecret(std::string_view name) { return Delete(SecretFile(name)); }

}  // namespace engine::files
