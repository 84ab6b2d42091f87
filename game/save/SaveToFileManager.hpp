// Writes all that is stored into a readable file. Nothing in the game uses it at present.
#pragma once

#include <functional>

#include "engine/storage/Files.hpp"
#include "game/save/GameData.hpp"

namespace game::save {

struct FileSaveData {
  engine::Path FolderPath;  // created when missing
  std::string FileName;
};

class SaveToFileManager {
 public:
  SaveToFileManager(IGameData& data, FileSaveData file) : _data(data), _file(std::move(file)) {}

  /// Writes the file, and calls `onSave` with whether that worked.
  void StartSave(const std::function<void(bool)>& onSave = nullptr) {
    const bool isWritten = engine::files::Write(_file.FolderPath / _file.FileName, _data.GetJson());
    if (onSave) onSave(isWritten);
  }

 private:
  IGameData& _data;
  const FileSaveData _file;
};

}  // namespace game::save
