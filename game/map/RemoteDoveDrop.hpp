// What can be looted on the dove of strangers. The loot stays as the player left it until other strangers
// come.
#pragma once

#include "game/map/MultiBots.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/shop/MailManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::map {

class RemoteDoveDropManager {
 public:
  RemoteDoveDropManager();

  /// Turns workshops and chests of the dove into boxes to loot. `onOpen` runs whenever the player opens a
  /// box. While the stranger lives, the boxes stay shut and have no contents yet.
  void CreateDropForConstructionOnRemoteDove(const MultiBot& bot, const ui::Action& onOpen);
  /// Stores what lies in the boxes, and removes them.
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
    int BotLevel = 0;                           // 0 for the abandoned dove of the lessons
    std::string Id;                             // uid of the loot
    std::vector<std::string> Places;            // the constructions that hold the loot
    std::vector<items::ItemForAdd> Items, Own;  // all items, and those that the player has put there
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
  shop::MailManager& _mail = engine::Bound();
  SaveListValues _drops = _dataService.GetObject(SAVE_KEY, SaveListValues());
  std::vector<Box> _boxes;  // on the dove that the player visits
};

}  // namespace game::map
