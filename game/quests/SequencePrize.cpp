#include "game/quests/SequencePrize.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::quests {

using Block = UltraModernPrizeForSequence::Block;

COMPONENT(UltraModernPrizeForSequence)

void UltraModernPrizeForSequence::Show(Block block) {
  _tutorial->SetActive(block == Block::Tutorial);
  _time->SetActive(block == Block::Time);
  _counter->SetActive(block == Block::Counter);
  _prize->SetActive(block == Block::Prize);
}

void UltraModernPrizeForSequence::SetTime(int seconds) {
  _remaining->SetText(core::TimeUtil::GetHMS(seconds));
}

void UltraModernPrizeForSequence::SetCount(int done, int all) {
  _count->SetText(std::to_string(done) + "/" + std::to_string(all));
  for (size_t mark = 0; mark < _marks.size(); ++mark) {
    _marks[mark]->SetActive(static_cast<int>(mark) < all);
    _marks[mark]->Child("Check")->SetActive(static_cast<int>(mark) < done);
  }
}

UltraModernPrizeForSequenceManager::UltraModernPrizeForSequenceManager() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &UltraModernPrizeForSequenceManager::OnStatistics);
}

std::string UltraModernPrizeForSequenceManager::KeyOf(TypeQuestSequencePrize type) {
  return "sequence.quest.prize." + std::string(engine::NameOf(type));
}
QuestSequencePrizeValue UltraModernPrizeForSequenceManager::Load(TypeQuestSequencePrize type) const {
  return _dataService.GetObject(KeyOf(type), QuestSequencePrizeValue());
}
void UltraModernPrizeForSequenceManager::Save(TypeQuestSequencePrize type,
                                              const QuestSequencePrizeValue& value) {
  _dataService.SetObject(KeyOf(type), value);
  _dataService.Save(false);
  if (type == _type) _value = value;
}

int UltraModernPrizeForSequenceManager::Most(TypeQuestSequencePrize type) const {
  return type == TypeQuestSequencePrize::DailyQuests ? _settings.QuestSequencePrizeMaxForDaily
                                                     : _settings.QuestSequencePrizeMaxForOrdinary;
}

void UltraModernPrizeForSequenceManager::OnStatistics(const std::string& key, int total) {
  constexpr std::string_view kEnd = "quest.end.";
  if (!core::Lessons::TutorialDone || !key.starts_with(kEnd)) return;
  const Quest* const quest = _quests.Get(key.substr(kEnd.size()));
  if (!quest || quest->Quiet) return;
  const bool isDaily = quest->Tab == QuestTabType::Daily;  // daily quests come again, and count again
  if (!isDaily && total > 1) return;
  const auto type = isDaily ? TypeQuestSequencePrize::DailyQuests : TypeQuestSequencePrize::OrdinaryQuests;
  QuestSequencePrizeValue value = Load(type);
  if (value.StartWaitTime && IsWaitOver(value)) value = {};  // `Step` does this only in an open journal
  ++value.Count;
  Save(type, value);
  SetView();
}

void UltraModernPrizeForSequenceManager::InitView(UltraModernPrizeForSequence& view,
                                                  TypeQuestSequencePrize type) {
  _view = view;
  _type = type;
  _value = Load(type);
  SetView();
}

void UltraModernPrizeForSequenceManager::SetView() {
  if (IsPaused()) return;
  if (!core::Lessons::TutorialDone) return _view->Show(Block::Tutorial);
  if (_value.StartWaitTime) return _view->Show(Block::Time);
  const int most = Most(_type);
  _view->SetCount(std::min(_value.Count, most), most);
  _view->Show(_value.Count >= most ? Block::Prize : Block::Counter);
  _view->Listen([this] { Take(); });
}

bool UltraModernPrizeForSequenceManager::IsReady(TypeQuestSequencePrize type) const {
  const QuestSequencePrizeValue value = Load(type);
  return core::Lessons::TutorialDone && !value.StartWaitTime && value.Count >= Most(type);
}

void UltraModernPrizeForSequenceManager::Take() {
  if (!IsReady(_type)) return;
  _value.StartWaitTime = engine::clock::Local();
  _mail.PutMessage({_settings.QuestSequencePrizeUid, 1});
  Save(_type, _value);
  SetView();
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
      {.IsBigIcon = true,
       .Icon = "Items/" + _settings.QuestSequencePrizeUid,
       .IsSuperBox = true,
       .Things = {{_settings.QuestSequencePrizeUid}}});
}

core::Ticks UltraModernPrizeForSequenceManager::Left(const QuestSequencePrizeValue& value) const {
  const core::Ticks whole = _settings.QuestSequencePrizeHoursForReset * 3600 * engine::clock::kTicksPerSecond;
  return value.StartWaitTime + whole - engine::clock::Local();
}

bool UltraModernPrizeForSequenceManager::IsWaitOver(const QuestSequencePrizeValue& value) const {
  return Left(value) < engine::clock::kTicksPerSecond;
}

void UltraModernPrizeForSequenceManager::Step() {
  if (!_value.StartWaitTime) return;
  const core::Ticks now = engine::clock::Local();
  if (_value.StartWaitTime > now) {  // a clock that was set back must not lengthen the wait
    _value.StartWaitTime = now;
    Save(_type, _value);
  }
  _view->SetTime(static_cast<int>(std::max<core::Ticks>(0, Left(_value)) / engine::clock::kTicksPerSecond));
  if (!IsWaitOver(_value)) return;
  Save(_type, {});
  SetView();
}

}  // namespace game::quests
