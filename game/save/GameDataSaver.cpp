#include "game/save/GameDataSaver.hpp"

namespace game::save {

GameDataSaver::GameDataSaver()
    : _data("Game.DataInt", engine::Bound<core::IDataService>(),
            [](const int& held, const int& added) { return held + added; }) {
  Load();
}

void GameDataSaver::Add(const std::string& key) {
  _data.Add(key, 1);
  _gameDataChange.Fire(key, Get(key));
  _data.Save();
}

}  // namespace game::save
