#include "game/story/DiaryPanel.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::story {

COMPONENT(UltraModernDiaryPanelView)

void UltraModernDiaryPanelView::ShowThemes(const std::vector<DiaryTheme>& themes) {
  _none->SetActive(themes.empty());
  _themes->Show(themes);
}

void UltraModernDiaryPanelView::ShowPages(const std::vector<DiaryPage>& pages) {
  _pages->Show(std::vector<DiaryPage>());  // so that the marks of new pages fade anew
  _pages->Show(pages);
  const auto first = std::ranges::find(pages, true, &DiaryPage::New);
  _pages->ScrollTo(first == pages.end() ? 0 : first - pages.begin());
}

void UltraModernDiaryPanelManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _themes.clear();
  for (const DiarySaveValue& saved : _saver.List()) {
    const DiaryValue* const page = _diary.Get(saved.Uid);
    const bool isFound = page && saved.State == DiaryValueState::Taken && !page->Theme.empty();
    if (isFound && !IsShown(page->Theme)) _themes.push_back(page->Theme);
  }
  _view->Listen([this](int place) { OnThemeClick(_themes[place]); });
  OnThemeClick(FirstTheme());
}

std::string UltraModernDiaryPanelManager::FirstTheme() {
  if (const std::string asked = std::exchange(_asked, ""); IsShown(asked)) return asked;
  const auto news = std::ranges::find_if(_themes, [this](const std::string& theme) { return HasNew(theme); });
  if (news != _themes.end()) return *news;
  return IsShown(_chosen) || _themes.empty() ? _chosen : _themes.front();
}

bool UltraModernDiaryPanelManager::IsShown(const std::string& theme) const {
  return std::ranges::find(_themes, theme) != _themes.end();
}

void UltraModernDiaryPanelManager::Detach() {
  _view->Unlisten();
  AbstractPanelManager::Detach();
}

std::vector<const DiaryValue*> UltraModernDiaryPanelManager::PagesOf(const std::string& theme) const {
  std::vector<const DiaryValue*> pages = _diary.GetWithTheme(theme);
  std::erase_if(pages, [this](const DiaryValue* page) { return !_saver.IsRecordTaken(page->Uid); });
  return pages;
}

bool UltraModernDiaryPanelManager::HasNew(const std::string& theme) const {
  return std::ranges::any_of(PagesOf(theme),
                             [this](const DiaryValue* page) { return _saver.IsNew(page->Uid); });
}

/// Shows the chapter's pages, the last one on top. Unread pages are marked this one time, and count as read
/// from now on.
void UltraModernDiaryPanelManager::OnThemeClick(const std::string& theme) {
  constexpr double kRead = 5;  // seconds until the mark of the chapter goes
  _chosen = theme;
  ShowThemes();
  std::vector<DiaryPage> pages;
  for (const DiaryValue* const page : PagesOf(theme)) {
    pages.insert(pages.begin(), {_localization.Get(page->LocalizationName),
                                 _localization.Get(page->LocalizationDescr), _saver.IsNew(page->Uid)});
    _saver.SetRead(page->Uid);
  }
  _view->ShowPages(pages);
  if (!pages.empty() && std::ssize(pages) == std::ranges::count(_diary.GetAll(), theme, &DiaryValue::Theme))
    _saver.SetFinishedTheme(theme);
  engine::Later(*_view, kRead, [this] { ShowThemes(); }).RealTime();
}

void UltraModernDiaryPanelManager::ShowThemes() {
  std::vector<DiaryTheme> rows;
  for (const std::string& theme : _themes)
    rows.push_back({.Name = _localization.Get(theme + ".Theme"),
                    .New = HasNew(theme),
                    .Whole = _saver.IsThemeFinished(theme),
                    .Chosen = theme == _chosen});
  _view->ShowThemes(rows);
}

}  // namespace game::story
