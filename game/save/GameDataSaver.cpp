#include "game/save/GameDataSaver.hpp"

namespace game::save {

GameDataSaver::GameDataSaver(core::IDataService& service, GameDataChange& gameDataChange)
    : _data("Game.DataInt", service, [](const int& held, const int& added) { return held + added; }),
      _gameDataChange(gameDataChange) {
  Load();
}

void GameDataSaver::Add(const std::string& key) {
  _data.Add(key, 1);
  _gameDataChange.Fire(key, Get(key));
  _data.Save();
}

}  // namespace game::save
