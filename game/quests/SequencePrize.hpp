// A prize for several finished quests, and some hours later for several more.
#pragma once

#include "game/core/ExtraSettings.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/shop/MailManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {

class QuestsDatabase;

enum class TypeQuestSequencePrize { OrdinaryQuests, DailyQuests };
NAMES(TypeQuestSequencePrize, OrdinaryQuests, DailyQuests)

struct QuestSequencePrizeValue {
  int Count = 0;                  // quests finished since the last wait was over
  core::Ticks StartWaitTime = 0;  // when the prize was taken; 0: no waiting
  FIELDS(QuestSequencePrizeValue, Count, StartWaitTime)
};

/// The view of the prize. At most one of its blocks is seen.
class UltraModernPrizeForSequence : public engine::Component {
 public:
  enum class Block { None, Tutorial, Time, Counter, Prize };

  void Show(Block block);
  void SetTime(int seconds);
  void SetCount(int done, int all);
  void Listen(const ui::Action& onTake) { _take->Listen(onTake); }

 private:
  engine::Ref<engine::Object> _tutorial, _time, _counter, _prize;
  engine::Ref<engine::Label> _remaining, _count;
  std::vector<engine::Ref<engine::Object>> _marks;  // each with a "Check"
  engine::Ref<ui::UISimpleButton> _take;
  FIELDS(UltraModernPrizeForSequence, _tutorial, _time, _counter, _prize, _remaining, _count, _marks, _take)
};

class UltraModernPrizeForSequenceManager : public core::IStepable {
 public:
  UltraModernPrizeForSequenceManager();

  void InitView(UltraModernPrizeForSequence& view, TypeQuestSequencePrize type);
  bool IsReady(TypeQuestSequencePrize type) const;  // whether the prize can be taken
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  static std::string KeyOf(TypeQuestSequencePrize type);
  QuestSequencePrizeValue Load(TypeQuestSequencePrize type) const;
  void Save(TypeQuestSequencePrize type, const QuestSequencePrizeValue& value);
  int Most(TypeQuestSequencePrize type) const;
  core::Ticks Left(const QuestSequencePrizeValue& value) const;  // until quests count for the next prize
  bool IsWaitOver(const QuestSequencePrizeValue& value) const;
  void OnStatistics(const std::string& key, int total);
  void SetView();
  void Take();

  const core::ExtraSettings& _settings = engine::Bound();
  const QuestsDatabase& _quests = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<UltraModernPrizeForSequence> _view;
  TypeQuestSequencePrize _type = TypeQuestSequencePrize::OrdinaryQuests;
  QuestSequencePrizeValue _value;  // of `_type`
};

}  // namespace game::quests
