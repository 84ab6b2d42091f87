#include "game/startup/StartText.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Asset.hpp"
#include "game/ui/Localization.hpp"

namespace game::startup {

std::string StartText(const std::string& name) {
  const auto& groups = engine::Asset<ui::LanguageGroups>("LanguageGroups");
  const auto texts = ui::PlainLocalizationData::Load(groups);
  const ui::Key* const text = texts.Find("Start." + name);
  return text ? text->Get(groups.FindSubstitution(texts.Languages(),
                                                  ui::LanguageGroups::Convert(engine::device::Language())))
              : name + " {0}";
}

}  // namespace game::startup
