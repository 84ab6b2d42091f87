// A fixture for stations on the dove, in the whole game.
#pragma once

#include <gmock/gmock.h>

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"
#include "tests/startup/GameFixture.hpp"

struct Homestead : GameFixture {
  Homestead() { Begin(); }

  /// Enters the dove, as at a start of the game.
  void Begin() {
    Enter("Game");
    Play(0.1);
  }
  void SaveAndBegin() {
    Get<game::save::SaveGameManager>().Save(false, "test");
    Begin();
  }

  static game::stations::StationManager& Stations() { return Get<game::stations::StationManager>(); }
  static game::stations::StationInstance& Build(const std::string& uid, float x = 1.5f) {
    const auto* const row = engine::Asset<game::construction::NewConstructions>("NewConstructions").Get(uid);
    const bool isNet = row->Type == game::construction::NewConstructionTypes::InWater;
    Get<game::construction::INewBuild>().Build({.Uid = uid, .Position = {x, 0, isNet ? -1.5f : 1.5f}});
    return *Stations().GetAllStations().back();
  }
  static game::stations::StationInstance& Station(const std::string& type) {
    return *Stations().FindStations(type).front();
  }
  static void Remove(const std::string& uid) {
    for (const auto& each : Get<game::construction::NewBuildProxyHelper>().GetAll())
      if (each.Value->Uid == uid)
        return Get<game::construction::NewBuildProxyHelper>().Destroy(each.Value->InstanceId);
  }
  static void Put(game::items::IStorage& storage, int cell, const std::string& item, int count) {
    storage.Cells()[cell]->Set(&Get<game::items::Items>().Get(item), count);
  }

  /// Begins a recipe. Opens a locked place when none is free.
  static void Make(game::stations::StationInstance& station, const std::string& recipe) {
    using game::stations::CellState;
    const auto production = game::stations::ProductionOf(station);
    if (production->Find(CellState::Empty) < 0) production->Open(production->Find(CellState::Locked));
    production->Start(*Get<game::stations::Stations>().GetRecipe(recipe));
  }
  /// Sets the clock forward by so many seconds.
  static void Later(double seconds) {
    engine::clock::Set(engine::clock::Utc() +
                       static_cast<engine::clock::Ticks>(seconds * engine::clock::kTicksPerSecond));
  }

  /// What the player carries and has in the mailbox.
  static std::map<std::string, int> Owned() {
    std::map<std::string, int> owned;
    for (const auto& cell : Get<game::items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
      if (cell->Thing()) owned[cell->Thing()->GetUid()] += cell->Quantity();
    for (const auto& message : Get<game::shop::MailManager>().GetMessages())
      owned[message.Item] += message.Quantity;
    return owned;
  }
  static int Value(const game::stations::StationInstance& station, const std::string& key) {
    return static_cast<int>(station.Find(key)->Value);
  }
};
