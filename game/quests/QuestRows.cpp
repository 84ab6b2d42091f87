#include "game/quests/QuestRows.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::quests {

COMPONENT(UltraModernQuestInLine)
COMPONENT(UltraModernQuestsList)
COMPONENT(QuestConditionView)
COMPONENT(QuestInLineView)

void UltraModernQuestInLine::Set(const QuestRow& row, const QuestRowActions& actions) {
  _icon->SetSprite(ui::UIAtlases::GetSprite(row.Icon));
  _description->SetText(row.Description);
  _progressText->SetText(row.IsCompleted ? "" : row.Progress);
  _rewards->Show(row.IsCompleted ? std::vector<QuestRow::Prize>() : row.Rewards);
  _completedBlock->SetActive(row.IsCompleted);
  const auto offer = [&](const engine::Ref<ui::UISimpleButton>& button, bool isThere,
                         const QuestRowActions::Action& action) {
    button->Owner().SetActive(isThere && !row.IsCompleted);
    button->Listen([action, uid = row.Uid] {
      if (action) action(uid);
    });
  };
  offer(_showButton, row.CanShow && !row.CanDouble, actions.OnShow);
  offer(_takeButton, row.CanTake, actions.OnTake);
  offer(_doubleButton, row.CanDouble, actions.OnDouble);
}

void QuestConditionView::Set(const std::string& description, bool isChecked) {
  _description->SetText(description);
  _description->Color.a = isChecked ? 0.5f : 1;
  _galka->SetActive(isChecked);
}

void QuestInLineView::Set(const std::string& quest, bool isCompleted) {
  _quest = quest;
  _isCompleted = isCompleted;
  std::string name = _localization->Get("Quest.Name", quest);
  if (isCompleted) name += " " + _localization->Get("Completed.InBrackets");
  for (engine::Label* const label : _names) label->SetText(name);
  SetView();
}

void QuestInLineView::Select(bool isSelect) {
  _isSelected = isSelect;
  SetView();
}

void QuestInLineView::SetView() {
  _selectedBlock->SetActive(_isSelected);
  _ordinaryBlock->SetActive(!_isSelected && !_isCompleted);
  _completedBlock->SetActive(!_isSelected && _isCompleted);
}

void UltraModernQuestsList::Show(std::vector<QuestRow> rows) {
  enum Kind { Story, Usual };
  std::ranges::stable_partition(rows, &QuestRow::IsStory);
  _rows = std::move(rows);
  std::vector<int> kinds(_rows.size(), Usual);
  if (!_rows.empty() && _rows.front().IsStory) kinds.front() = Story;
  _list->Show(kinds, [this](int place, engine::Object& row) {
    row.Find<UltraModernQuestInLine>()->Set(_rows[place], _actions);
  });
}

}  // namespace game::quests
