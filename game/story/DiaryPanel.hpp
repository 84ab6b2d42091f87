// The journal's diary: its chapters, and the pages of each that were found.
#pragma once

#include "game/story/DiarySaver.hpp"
#include "game/story/Journal.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"

namespace game::story {

struct DiaryTheme {
  std::string Name;
  bool New = false;    // has unread pages
  bool Whole = false;  // all pages were found and read once
  bool Chosen = false;
  FIELDS(DiaryTheme, Name, New, Whole, Chosen)
};

struct DiaryPage {
  std::string Title, Text;
  bool New = false;
  FIELDS(DiaryPage, Title, Text, New)
};

class UltraModernDiaryPanelView : public ui::AbstractPanel {
 public:
  void ShowThemes(const std::vector<DiaryTheme>& themes);
  void ShowPages(const std::vector<DiaryPage>& pages);  // scrolls to the first new page
  void Listen(const std::function<void(int)>& onTheme) { ListenTo(_themes, onTheme); }

 private:
  engine::Ref<ui::List> _themes, _pages;
  engine::Ref<engine::Object> _none;
  FIELDS(UltraModernDiaryPanelView, _themes, _pages, _none)
};

class UltraModernDiaryPanelManager : public ui::AbstractPanelManager<UltraModernDiaryPanelView, IQuest> {
 public:
  std::string Uid() const override { return "DiaryPanel"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  /// The chapter at which the diary opens next. With "" that is the first one with a new page, or else the
  /// one that was open last.
  void SetTheme(const std::string& theme) { _asked = theme; }

 private:
  std::vector<const DiaryValue*> PagesOf(const std::string& theme) const;  // pages that were found
  bool HasNew(const std::string& theme) const;
  bool IsShown(const std::string& theme) const;
  std::string FirstTheme();
  void OnThemeClick(const std::string& theme);
  void ShowThemes();

  const DiaryData& _diary = engine::Bound();
  DiarySaver& _saver = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<std::string> _themes;
  std::string _asked, _chosen;
};

}  // namespace game::story
