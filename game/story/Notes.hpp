// Letters, newspapers and other sheets, each read in a window of its own. The statistic "OpenNote.<text>"
// opens a sheet, and "CloseNote.<text>" tells that it was read. An unread sheet opens again at each arrival,
// and when the game is loaded at home.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::story {

/// Opens the last note that was asked for, as soon as no other window is open.
class NoteWindowStarter : public core::IStepable, public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "diary.notes.open";

  NoteWindowStarter();

  void Initialize() override;
  bool IsPaused() const override { return _note.empty(); }
  void Step() override;

 private:
  void OnStatistics(const std::string& key, int total);
  /// Opens the unread note again, once the player is back ashore or at home.
  void ReadOn();
  std::string Unread() const;

  core::IDataService& _dataService = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  std::string _note;
};

class NoteWindowView : public ui::SlidingWindowPrefab {
 public:
  void SetText(const std::string& text) { _text->SetText(text); }
  void Listen(const ui::Action& onClose) { ListenToClose(onClose); }

 private:
  engine::Ref<engine::Label> _text;
  FIELDS(NoteWindowView, _text)
};

class NoteWindowManager : public ui::AbstractWindowManager<NoteWindowView>,
                          public ui::IPopUp,
                          public ui::IPausesTime,
                          public ui::IOpen<std::string> {
 public:
  void Open(std::string note) override;
  void Listen() override { _view->Listen(OnBack()); }
  void HideWithAnimation(ui::Action onComplete) override;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  std::string _note;
};

}  // namespace game::story
