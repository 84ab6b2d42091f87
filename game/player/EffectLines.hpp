// What items do, as lines of an icon and a number: of one item, or of all that the player wears and holds.
#pragma once

#include "game/items/EffectInfoView.hpp"
#include "game/items/Items.hpp"
#include "game/player/EffectsData.hpp"
#include "game/player/WeaponModels.hpp"

namespace game::player {

class EffectsInCraftView : public engine::Component {
 public:
  void Inject(const EffectsData& effectsData, const WeaponModels& weaponsData, const items::Items& itemsData);

  void Set(const std::string& uid) { Show(CollectData(uid)); }
  void DisableAllEffects() { Show({}); }

 protected:
  std::vector<WindowView> CollectData(const std::string& uid) const;
  void Show(const std::vector<WindowView>& lines);

 private:
  void OnCreated() override;

  const EffectsData* _effectsData = nullptr;
  const WeaponModels* _weaponsData = nullptr;
  const items::Items* _itemsData = nullptr;
  std::vector<engine::Ref<items::EffectInfoView>> _effects;  // the lines below this object
};

/// Always the same four lines: the best weapon, and the sums of armour, heat and frost protection.
class EffectInCharacterView : public EffectsInCraftView {
 public:
  void Set(const std::vector<std::string>& uids);
};

}  // namespace game::player
