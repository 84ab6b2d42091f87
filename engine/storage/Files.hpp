// Files of the game: a folder that belongs to the player and is kept between runs, and the game's own
// read-only `data/` folder. Nothing here throws: what an operation returns tells whether it failed.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Path = std::filesystem::path;

namespace files {

/// The folder for everything that the game keeps, as in `files::Saved() / "dove.jpg"`. Made when missing, and
/// then closed to other accounts.
const Path& Saved();
/// Takes `folder` in place of the player's usual folder, or the usual one again when `folder` is empty. Has
/// to come before anything is read or written.
void SetSaved(const Path& folder);
/// Keeps other programs from using the same folder until this one ends. False when another one holds it.
bool HoldSaved();
/// Why nothing can be written in the player's folder.
enum class SaveTrouble { None, DiskIsFull, MayNotWrite };
SaveTrouble WhyNotSaved();
/// A file that came with the game, such as `files::Authored("texts/English/hud.json")`, or that the build
/// made in the same way.
Path Authored(const Path& name);
/// The names of all authored files in a folder, in alphabetical order.
std::vector<std::string> AuthoredIn(const Path& folder);
/// For tests: files of this folder take the place of the game's own files of the same name from now on.
void LayOver(const Path& folder);
/// A file that the build made beside the program, such as `files::Made("atlas.json")`.
Path Made(const Path& name);

/// The whole file; none when it isn't there or can't be read.
std::optional<std::string> Read(const Path& file);
/// Puts a whole file in place of what was there, with the folders it lies in. When it fails or the game is
/// killed meanwhile, the old file stays as it was.
bool Write(const Path& file, std::string_view bytes);
/// Like `Write`, for a file that only the player's own account may read.
bool WritePrivate(const Path& file, std::string_view bytes);
/// Adds to the end of a file, which may be missing.
bool Append(const Path& file, std::string_view bytes);
/// In bytes; -1 without a file.
std::int64_t Size(const Path& file);
bool Exists(const Path& file);
bool FolderExists(const Path& folder);
bool MakeFolder(const Path& folder);
/// Deletes a file. A missing file is no failure.
bool Delete(const Path& file);
/// Bytes that still fit on the disk of an existing folder; -1 when the system doesn't tell.
std::int64_t FreeSpace(const Path& folder);
/// For tests and scripts: pretends that the disk has this much room left, until this is called with none.
void SetRoom(std::optional<std::int64_t> bytes);
/// Takes room on the pretended disk. For code that writes files without `Write`. The real disk never refuses
/// here.
bool TakeRoom(size_t bytes);
/// A random name that no file in the folder has.
Path NewName(const Path& folder);

/// A small secret, such as the password that a server gave out. It lies apart from everything that is
/// uploaded or shared, and only the player's own account can read it.
std::optional<std::string> ReadSecret(std::string_view name);
bool WriteSecret(std::string_view name, std::string_view secret);
bool DeleteSecret(std::string_view name);

}  // namespace files
}  // namespace engine
