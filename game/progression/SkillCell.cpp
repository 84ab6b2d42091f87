#include "game/progression/SkillCell.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::progression {

COMPONENT(SkillCell)

std::vector<SkillLine> LinesOf(const SkillValue& skill, int level, const std::string& sign,
                               const SkillsData& skills, ui::LocalizationManager& localization) {
  const bool hasNext = level < static_cast<int>(skill.Levels.size());
  std::vector<SkillLine> lines;
  for (const SkillEffectType type : skill.Effects) {
    const SkillEffect* const effect = skills.GetEffect(type);
    if (!effect) continue;
    const auto amount = [&](int step) {
      const int gift = effect->At(step);
      return (gift > 0 ? sign : "") + std::to_string(gift) + effect->Unit;
    };
    lines.push_back({.Icon = effect->Icon,
                     .Name = localization.Get(effect->Localization),
                     .Value = amount(level),
                     .Arrow = hasNext,
                     .NextValue = hasNext ? amount(level + 1) : ""});
  }
  return lines;
}

void SkillCell::Set(const Look& look) {
  ui::UISupport::SetSprite(_icon, look.Icon);
  if (_name) _name->SetText(look.Name);
  _steps->Fill = static_cast<float>(look.Level) / static_cast<float>(std::max(look.Steps, 1));
  _look->Alpha = look.IsActive ? 1 : 0.55f;
  _level->SetText(std::to_string(look.Level));
  ui::SceneObjectHelpers::SetActive(_levelTriangle, look.IsActive && look.Level > 0);
  ui::SceneObjectHelpers::SetActive(_greenFillBack, look.IsActive && look.IsMoneyEnough);
  ui::SceneObjectHelpers::SetActive(_lockImage, !look.IsActive);
  ui::SceneObjectHelpers::SetActive(_ready, look.IsReady);
  for (const auto& way : _ways) way->Color.a = look.IsActive ? 1 : 0.25f;
}

void SkillCell::Select(bool isSelected) { ui::SceneObjectHelpers::SetActive(_selectedBack, isSelected); }

void SkillCell::SetYellowLight(bool isOn) { ui::SceneObjectHelpers::SetActive(_yellowLight, isOn); }

}  // namespace game::progression
