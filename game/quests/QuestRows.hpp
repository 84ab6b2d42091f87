// Rows of the journal: what there is to do, how far it is and what it pays. Quests and achievements share
// them.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/LongList.hpp"
#include "game/ui/Window.hpp"

namespace game::quests {

struct QuestRow {
  struct Prize {
    std::string Icon;
    int Count = 0;
    FIELDS(Prize, Icon, Count)
  };

  std::string Uid, Icon, Description, Progress;
  std::vector<Prize> Rewards;
  int Experience = 0;    // 0 shows none
  bool IsStory = false;  // has a broad row at the top
  // What its buttons offer.
  bool CanShow = false, CanTake = false, CanDouble = false;
  bool IsCompleted = false;  // and paid
};

struct QuestRowActions {
  using Action = std::function<void(std::string)>;  // with the uid

  Action OnShow, OnTake, OnDouble;
};

class UltraModernQuestInLine : public engine::Component {
 public:
  void Set(const QuestRow& row, const QuestRowActions& actions);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _description, _progressText, _xpAmount;
  engine::Ref<ui::List> _rewards;
  engine::Ref<ui::UISimpleButton> _showButton, _takeButton, _doubleButton;
  engine::Ref<engine::Object> _completedBlock;
  FIELDS(UltraModernQuestInLine, _icon, _description, _progressText, _xpAmount, _rewards, _showButton,
         _takeButton, _doubleButton, _completedBlock)
};

class UltraModernQuestsList : public engine::Component {
 public:
  void Show(std::vector<QuestRow> rows);
  void Listen(QuestRowActions actions) { _actions = std::move(actions); }

 private:
  engine::Ref<ui::LongList> _list;  // first the kind of a story's row, then the usual one
  std::vector<QuestRow> _rows;
  QuestRowActions _actions;
  FIELDS(UltraModernQuestsList, _list)
};

}  // namespace game::quests
