// The journal: quests, diary, rewards and achievements.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::story {

enum class TabNames { Empty = -1, MainQuests, DailyQuests, Diary, Rewards, Achievements };

struct OpenJournalPanelValue {
  ui::Action OnClose;
  TabNames Tab = TabNames::Empty;
  std::string Value;  // the quest or achievement, or the theme of the diary
  std::string Uid;    // the record of the diary
};

class UltraModernJournalManager : public windows::UnbuiltPopup<OpenJournalPanelValue> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

}  // namespace game::story
