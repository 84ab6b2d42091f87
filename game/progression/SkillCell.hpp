// How a skill looks wherever it is shown: a disc in a ring that fills with every step, and lines that tell
// what it does.
#pragma once

#include "game/progression/SkillsData.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"

namespace game::progression {

/// What a skill gives now, and with one step more.
struct SkillLine {
  std::string Icon, Name, Value;
  bool Arrow = false;  // there is one step more
  std::string NextValue;
  FIELDS(SkillLine, Icon, Name, Value, Arrow, NextValue)
};

/// A line for each effect of the skill after `level` steps. `sign` stands before values above 0.
std::vector<SkillLine> LinesOf(const SkillValue& skill, int level, const std::string& sign,
                               const SkillsData& skills, ui::LocalizationManager& localization);

class SkillCell : public ui::UISimpleButton {
 public:
  struct Look {
    std::string Icon, Name;
    int Level = 0, Steps = 1;
    bool IsActive = true;        // all skills that come before this one are learned
    bool IsMoneyEnough = false;  // for the next step
    bool IsReady = false;        // the next step can be learned now
  };

  void Set(const Look& look);
  void Select(bool isSelected);
  /// Highlights the skill, because it has to be learned before the selected skill.
  void SetYellowLight(bool isOn);

 private:
  engine::Ref<engine::Group> _look;
  engine::Ref<engine::Image> _icon, _steps;
  engine::Ref<engine::Label> _name, _level;
  engine::Ref<engine::Object> _levelTriangle, _greenFillBack, _lockImage, _ready, _selectedBack, _yellowLight;
  std::vector<engine::Ref<engine::Image>> _ways;  // lines of the tree that lead to the cell
  FIELDS(SkillCell, _look, _icon, _steps, _name, _level, _levelTriangle, _greenFillBack, _lockImage, _ready,
         _selectedBack, _yellowLight, _ways)
};

}  // namespace game::progression
