#include "game/story/Journal.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/Lessons.hpp"
#include "game/progression/WeeklyPrizes.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/story/DiaryPanel.hpp"

namespace game::story {

COMPONENT(UltraModernJournalView)
COMPONENT(JournalTab)

void JournalTab::OnCreated() {
  _startY = Owner().Find<engine::Rect>()->GetPosition().y;
  if (const engine::Object* const hud = engine::World::FindByName("HUD")) _scaleUp = hud->LocalScale().y;
  SetMark(false);
}

void JournalTab::SetMark(bool isMarked) {
  if (_mark) _mark->SetActive(isMarked);
}

void JournalTab::Highlight(bool isChosen) {
  constexpr float kRise = 20;
  constexpr double kTime = 1;  // seconds
  const engine::Color color = isChosen ? _highlightColor : engine::Color();
  if (_icon) _icon->Color = color;
  if (_txt) _txt->Color = color;
  auto& rect = *Owner().Find<engine::Rect>();
  const glm::vec2 place = rect.GetPosition();
  _way.Stop();
  _way = engine::Tween(rect).Value(place.y, _startY + (isChosen ? kRise * _scaleUp : 0), kTime,
                                   [&rect, place](float y) {
                                     rect.SetPosition({place.x, y});
                                   });
}

void UltraModernJournalView::Listen(const ui::Action& onClose,
                                    const std::function<void(std::string)>& onTab) {
  ListenToClose(onClose);
  ListenTo(_tabs, onTab);
}
void UltraModernJournalView::EnableTab(TabNames tab) { _tabs->SetSwitch(std::string(engine::NameOf(tab))); }
void UltraModernJournalView::ShowTab(TabNames tab, bool isShow) {
  _tabs->SetSwitchVisible(std::string(engine::NameOf(tab)), isShow);
}

void UltraModernJournalView::SetMarks(const std::function<bool(TabNames)>& isMarked) {
  _tabs->SetMarks([&](const std::string& tab) { return isMarked(*engine::FromName<TabNames>(tab)); });
}

UltraModernJournalManager::UltraModernJournalManager() {
  _experience.Changed.Listen(this, &UltraModernJournalManager::ShowLevel);
}

void UltraModernJournalManager::Open(OpenJournalPanelValue value) {
  _onClose = std::move(value.OnClose);
  if (value.Tab != TabNames::Empty) _currentTab = value.Tab;
  const bool isDiary = value.Tab == TabNames::Diary;
  if (isDiary) _diary.SetTheme(value.Value);
  _openUid = isDiary ? std::move(value.Uid) : "";
}

void UltraModernJournalManager::Show() {
  _view->AttachPage(_questPages);
  AbstractWindowManager::Show();
  for (const TabNames tab : {TabNames::Rewards, TabNames::Diary})
    _view->ShowTab(tab, core::Lessons::TutorialDone);
  ShowLevel();
  _gifts.Watch();
  OnTab(_currentTab);
}

void UltraModernJournalManager::Tick() {
  if (_view && _view->Owner().IsActive()) _view->SetMarks([this](TabNames tab) { return HasPrize(tab); });
}

bool UltraModernJournalManager::HasPrize(TabNames tab) const {
  return tab == TabNames::Rewards ? _gifts.IsActualDayReady() && !_gifts.IsServerSilent()
                                  : _questPages.HasPrize(tab);
}

void UltraModernJournalManager::ShowLevel() {
  if (!_view) return;
  const int level = _experience.PlayerLevel();
  _view->Level().Owner().SetActive(level < _levels.LevelMax());
  _view->Level().Set(level, _experience.CurrentExpirience(),
                     static_cast<int>(_experience.ExpirienceForLevel()));
}

void UltraModernJournalManager::Tell(const std::string& statistic) {
  _statisticsAdd.Fire(statistic, 1);
  if (_dove.IsBuild("Campfire")) _statisticsAdd.Fire(statistic + ".campfire", 1);
}

void UltraModernJournalManager::Listen() {
  _view->AttachTop(_health);
  Tell("window.journal.open");
  _resetReplace.Fire();
  _view->Listen([this] { OnClose(); },
                [this](const std::string& tab) {
                  if (const auto named = engine::FromName<TabNames>(tab)) OnTab(*named);
                });
  _questPages.Listen();
}

void UltraModernJournalManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _questPages.Unlisten();
}

void UltraModernJournalManager::OnTab(TabNames tab) {
  _view->EnableTab(tab);
  Tell("journal.tab.open");
  _statisticsAdd.Fire("journal.tab." + std::string(engine::NameOf(tab)) + ".open", 1);
  DetachPages();
  if (tab == TabNames::Diary) {
    _view->AttachPage(_diary);
  } else if (tab == TabNames::Rewards) {
    _view->AttachPage(_weeklyPrizes);
    _view->AttachPage(_dailyPrizes);
    _statisticsAdd.Fire("Journal.Daily.Click", 1);
  } else {
    _view->AttachPage(_questPages);
    _questPages.OnTab(tab);
  }
  _currentTab = tab;
}

void UltraModernJournalManager::DetachPages() {
  _questPages.Detach();
  _diary.Detach();
  _weeklyPrizes.Detach();
  _dailyPrizes.Detach();
}

void UltraModernJournalManager::Hide(ui::Action onComplete) {
  DetachPages();
  AbstractWindowManager::Hide(std::move(onComplete));
}

void UltraModernJournalManager::OnClose() {
  Close();
  ui::Do(std::exchange(_onClose, nullptr));
  if (!_openUid.empty()) _statisticsAdd.Fire("close.diary." + std::exchange(_openUid, ""), 1);
}

}  // namespace game::story
