// The window that sells packs of lockpicks to players who stand before a lock without one.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/store/Products.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::world {

class LockpickShopWindowView : public ui::SlidingWindowPrefab {
 public:
  struct LockpickPack {
    std::string Count;
    int Cost = 0;       // in dublons
    bool Best = false;  // the cheapest for each lockpick
    FIELDS(LockpickPack, Count, Cost, Best)
  };

  void SetPacks(const std::vector<LockpickPack>& packs) { _packs->Show(packs); }
  void Listen(const std::function<void(int)>& onPack, const ui::Action& onClose) {
    ListenTo(_packs, onPack);
    ListenToClose(onClose);
  }

 private:
  engine::Ref<ui::List> _packs;
  FIELDS(LockpickShopWindowView, _packs)
};

class LockpickShopWindowManager : public ui::AbstractWindowManager<LockpickShopWindowView>,
                                  public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  /// The same packs as in the shop. Here they go to the pockets, and to the mailbox only if those are full.
  std::vector<const store::IAPItem*> Packs() const;
  void Buy(const store::IAPItem& pack);

  const store::IAPsDataBase& _products = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::world
