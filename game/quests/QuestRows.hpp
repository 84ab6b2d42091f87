// Rows of the journal: what there is to do, how far it is and what it pays. Quests and achievements share
// them.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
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
  bool IsStory = false;  // has a broad row at the top
  // Which buttons the row has.
  bool CanShow = false, CanTake = false, CanDouble = false;
  bool IsCompleted = false;  // the prize is taken
};

struct QuestRowActions {
  using Action = std::function<void(std::string)>;  // with the row's uid

  Action OnShow, OnTake, OnDouble;
};

class UltraModernQuestInLine : public engine::Component {
 public:
  void Set(const QuestRow& row, const QuestRowActions& actions);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _description, _progressText;
  engine::Ref<ui::List> _rewards;
  engine::Ref<ui::UISimpleButton> _showButton, _takeButton, _doubleButton;
  engine::Ref<engine::Object> _completedBlock;
  FIELDS(UltraModernQuestInLine, _icon, _description, _progressText, _rewards, _showButton, _takeButton,
         _doubleButton, _completedBlock)
};

/// Something to do, and whether it is done. Nothing in the game shows it at present.
class QuestConditionView : public engine::Component {
 public:
  void Set(const std::string& description, bool isChecked);

 private:
  engine::Ref<engine::Label> _description;
  engine::Ref<engine::Object> _galka;
  FIELDS(QuestConditionView, _description, _galka)
};

/// A button with a quest's name, to choose it by. Nothing in the game shows it at present.
class QuestInLineView : public ui::UISimpleButton {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  void Set(const std::string& quest, bool isCompleted);
  void Select(bool isSelect);
  void SetView();
  const std::string& Quest() const { return _quest; }

 private:
  std::vector<engine::Ref<engine::Label>> _names;
  engine::Ref<engine::Object> _ordinaryBlock, _completedBlock, _selectedBlock;
  FIELDS(QuestInLineView, _names, _ordinaryBlock, _completedBlock, _selectedBlock)

  ui::LocalizationManager* _localization = nullptr;
  std::string _quest;
  bool _isCompleted = false, _isSelected = false;
};

class UltraModernQuestsList : public engine::Component {
 public:
  void Show(std::vector<QuestRow> rows);
  void Listen(QuestRowActions actions) { _actions = std::move(actions); }

 private:
  engine::Ref<ui::LongList> _list;  // kinds of rows: first the story's, then the usual one
  std::vector<QuestRow> _rows;
  QuestRowActions _actions;
  FIELDS(UltraModernQuestsList, _list)
};

}  // namespace game::quests
