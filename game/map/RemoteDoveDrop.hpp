// What can be looted on the dove of strangers. It stays as the player left it until others take their places.
#pragma once

#include "game/map/MultiBots.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/save/Committing.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::map {

class RemoteDoveDropManager {
 public:
  RemoteDoveDropManager();

  /// Turns its workshops and chests into boxes, each once. `onOpen` runs whenever the player opens one. While
  /// the stranger lives they stay shut, and nobody knows what is in them.
  void CreateDropForConstructionOnRemoteDove(const MultiBot& bot, const ui::Action& onOpen);
  /// The boxes go with the dove; what lies in them is kept.
  void DestroyDropContainers();
  void DeleteSave();
  void Load() { _drops = _dataService.GetObject(SAVE_KEY, SaveListValues()); }
  void Save() {
    Store();
    _dataService.Save(false);
  }

 private:
  static constexpr const char* SAVE_KEY = "remoter.dove.drop.dictionary";

  struct RemoteDoveDropSaveValue {
    int BotLevel = 0;                           // 0: of the silent dove
    std::string Id;                             // whose loot it is
    std::vector<std::string> Places;            // the constructions that it lies in
    std::vector<items::ItemForAdd> Items, Own;  // and what of it the player has put there
    bool IsDoubled = true;
    FIELDS(RemoteDoveDropSaveValue, BotLevel, Id, Places, Items, Own, IsDoubled)
  };
  struct SaveListValues {
    std::vector<RemoteDoveDropSaveValue> Values;
    FIELDS(SaveListValues, Values)
  };
  struct Box {
    engine::Ref<engine::Object> Object;
    world::ContainerRef Contents;
    int BotLevel = 0;
    std::string Place;
  };

  void Fill(construction::ConstructionInstance& instance, const std::string& loot, const MultiBot& bot,
            const ui::Action& onOpen);
  RemoteDoveDropSaveValue* Find(const std::string& loot, int botLevel);
  void OnClose(engine::Object* object, world::Container& closed);
  void OnNewWave();
  void Store();

  const RemoteRaftsData& _remoteRaftsData = engine::Bound();
  const MultiBotsManager& _bots = engine::Bound();
  const RemoteDoveBuilder& _builder = engine::Bound();
  world::DropContainerManager& _containers = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  SaveListValues _drops = _dataService.GetObject(SAVE_KEY, SaveListValues());
  std::vector<Box> _boxes;  // on the dove that is there
};

}  // namespace game::map
