// Marks what can be taken from the water, an island or a bunker, and tells what kind it is.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ItemGenerator.hpp"

namespace game::player {

class PickableComponent : public engine::Component {
 public:
  virtual std::string Uid() const { return _uid; }
  virtual void SetUid(const std::string& uid) { _uid = uid; }
  /// Whether taking this thing starts something, instead of filling the inventory.
  bool IsSpecial() const;

  void Enable();   // can be seen and caught
  void Disable();  // can't be caught any more
  void Destroy();  // has been taken

  items::TypeGeneratedItems Kind = items::TypeGeneratedItems::Floating;
  bool IsPickable = true;               // the thing doesn't hang on the hook yet
  engine::Callbacks<> ActionOnDisable;  // called once, when the thing is disabled

 protected:
  void OnDisabled() override;

  std::string _uid;

 private:
  FIELDS(PickableComponent, _uid, Kind)
};

/// Something to take in a bunker. Its whole uid has a kind, a dot and an ending of its own:
/// "Canned.LakeBunker".
class BunkerPickableComponent : public PickableComponent {
 public:
  void Inject(core::GetPickable& getPickable);

  std::string Uid() const override { return _uid.substr(0, _uid.find('.')); }
  const std::string& GetId() const { return _uid; }
  bool IsRegenerate() const { return _isRegenerate; }

  /// `onPickup` is called once with the whole uid, when the thing is taken.
  void Listen(std::function<void(const std::string&)> onPickup);
  void Unlisten();

  bool IsComponentEnable = true;

 private:
  void OnDisabled() override {}
  void OnGetPickable(int object);
  void Click();

  bool _isRegenerate = false;
  core::GetPickable* _getPickable = nullptr;
  std::function<void(const std::string&)> _onPickup;
  FIELDS_AFTER(PickableComponent, BunkerPickableComponent, _isRegenerate)
};

}  // namespace game::player
