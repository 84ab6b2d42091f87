#include "game/player/EffectLines.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/Items.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::player {

COMPONENT(EffectsInCraftView)
COMPONENT(EffectInCharacterView)

void EffectsInCraftView::Inject(const EffectsData& effectsData, const WeaponModels& weaponsData,
                                const items::Items& itemsData) {
  _effectsData = &effectsData;
  _weaponsData = &weaponsData;
  _itemsData = &itemsData;
}

void EffectsInCraftView::OnCreated() {
  for (auto* line : Owner().FindAllBelow<items::EffectInfoView>(engine::Search::InactiveToo))
    _effects.emplace_back(line);
  DisableAllEffects();
}

std::vector<WindowView> EffectsInCraftView::CollectData(const std::string& uid) const {
  std::vector<WindowView> lines = _effectsData->GetWindowView(uid);
  if (const WeaponModel* const weapon = _weaponsData->Get(uid))
    lines.push_back({"", "sword", std::to_string(weapon->GetDPS())});
  if (const int durability = _itemsData->Get(uid).Durability)
    lines.push_back({"", "durability", std::to_string(durability)});
  return lines;
}

void EffectsInCraftView::Show(const std::vector<WindowView>& lines) {
  for (size_t index = 0; index < _effects.size(); ++index) {
    const bool isShown = index < lines.size();
    ui::SceneObjectHelpers::SetActive(_effects[index], isShown);
    if (isShown) _effects[index]->Set(lines[index].Value, lines[index].Icon);
  }
}

void EffectInCharacterView::Set(const std::vector<std::string>& uids) {
  struct Sum {
    const char* icon;
    double value = 0;
  } sums[] = {{"sword"}, {"armor_icon"}, {"heat_icon"}, {"frost_icon"}};
  for (const std::string& uid : uids)
    for (const WindowView& line : CollectData(uid))
      for (Sum& sum : sums) {
        if (line.Icon != sum.icon) continue;
        const double value = engine::ToNumber<double>(line.Value).value_or(0);
        sum.value = line.Icon == "sword" ? std::max(sum.value, value) : sum.value + value;
      }
  std::vector<WindowView> lines;
  for (const Sum& sum : sums) lines.push_back({"", sum.icon, engine::NumberText(sum.value)});
  Show(lines);
}

}  // namespace game::player
