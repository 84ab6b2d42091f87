// Keeps on the screen what the running quest asks for, or how far it is.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/ui/Localization.hpp"

namespace game::hud {
class HudBeltManager;
}

namespace game::quests {

class QuestCounter;
class QuestsDatabase;
class QuestsNewManager;
struct Quest;

class QuestTextMessage : public core::IStepable {
 public:
  QuestTextMessage();

  bool IsPaused() const override { return _isPause; }
  void Step() override;

 private:
  void OnAwake(const std::string& uid);
  void OnDone(const std::string& uid);
  void OnPause(bool isPause) { _isPause = isPause; }
  bool IsDue();
  void ShowDescription(const Quest& lesson);
  void ShowCounter(const Quest& lesson);

  const QuestsDatabase& _quests = engine::Bound();
  const QuestsNewManager& _journal = engine::Bound();
  const QuestCounter& _counter = engine::Bound();
  const hud::HudBeltManager& _belt = engine::Bound();
  core::TutorialAlertsShow& _show = engine::Bound();
  core::TutorialAlertsHide& _hide = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<const Quest*> _lessons;  // running quests with a text; the last one's text is shown
  int _lastProgress = -1;
  double _next = 0;  // real time of the next text
  bool _isPause = false, _isPlacing = false;
};

}  // namespace game::quests
