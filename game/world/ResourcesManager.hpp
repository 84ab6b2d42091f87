// Things of the world that give an item after some blows, look empty for a while, and fill up again. No
// template has a `ResourcesId` yet.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/RecordNames.hpp"
#include "game/core/Stepable.hpp"
#include "game/items/Items.hpp"

namespace game::world {

struct Resource {
  std::string Uid;
  core::ItemName Item;  // the item that the thing gives
  items::ThingUse Types = items::ThingUse::None;
  int Min = 1, Max = 4;  // how many of the item
  int Refresh = 240;     // seconds until the thing fills up again
  int Health = 10;       // blows until the thing gives the item
  FIELDS(Resource, Uid, Item, Types, Min, Max, Refresh, Health)
};

class ResourcesDataBase {
 public:
  /// Throws unless exactly one row has this uid.
  const Resource& Find(const std::string& uid) const;

 private:
  std::vector<Resource> _resources;
  FIELDS(ResourcesDataBase, _resources)
};

class ResourcesId;

class ResourcesManager : public core::IStepable {
 public:
  void Register(ResourcesId& node);
  /// Counts one blow on the node. Only a tool of the right `use` counts.
  void Take(const ResourcesId& node, items::ThingUse use);

  bool IsPaused() const override { return false; }
  void Step() override;

 private:
  /// The state of a node that has been hit.
  struct ResourceInstance {
    std::string Instance, Resource;
    double Time = -1;  // game time at which the node fills up again; -1 while it is full
    int Health = 0;
  };

  ResourceInstance& StateOf(const ResourcesId& node);
  ResourcesId* Find(const std::string& uid) const;

  const ResourcesDataBase& _db = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  std::vector<engine::Ref<ResourcesId>> _resourcesIds;
  std::vector<ResourceInstance> _instances;
  int _step = 0;
};

class ResourcesId : public engine::Component {
 public:
  void Inject(ResourcesManager& manager);

  const std::string& Uid() const { return _uid; }  // random, and new in each scene
  const std::string& Resource() const { return _resource; }
  void Full() { Show(true); }
  void Empty() { Show(false); }

 private:
  void Show(bool isFull);

  std::string _uid, _resource;
  engine::Ref<engine::Object> _full, _empty;
  FIELDS(ResourcesId, _resource, _full, _empty)
};

}  // namespace game::world
