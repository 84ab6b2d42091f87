// A popup that tells how large the pockets are, and sells the next size. Nothing in the game opens it at
// present.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/ExtendableBackpackSettings.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::items {

class UIBackpackInfoPanel : public ui::SlidingWindowPrefab {
 public:
  void SetText(const std::string& levels, const std::string& slots);
  /// `isFull` means that the pockets have their largest size, so no more is for sale.
  void InventoryFull(bool isFull);
  void SetCost(int dublons) { _dublons->SetType(ui::CostType::Dublon, dublons); }
  void Listen(const ui::Action& onClose, const ui::Action& onDublons, const ui::Action& onVideo);

 private:
  engine::Ref<engine::Label> _backpackLevel, _slots;
  engine::Ref<ui::ButtonWithCost> _dublons;
  engine::Ref<ui::UISimpleButton> _video, _ok;
  FIELDS(UIBackpackInfoPanel, _backpackLevel, _slots, _dublons, _video, _ok)
};

class BackpackInfoManager : public ui::AbstractWindowManager<UIBackpackInfoPanel>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  void OnDublons();
  void OnVideo();
  void Extend();
  const StorageModel::Level* Next() const;

  const ExtendableBackpackSettings& _settings = engine::Bound();
  ContainersFactory& _containers = engine::Bound();
  core::InventoryNext& _inventoryNext = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
};

}  // namespace game::items
