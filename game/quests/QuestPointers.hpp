// Shows the control that the present step of a quest is about.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/Statistics.hpp"
#include "game/quests/InteractableSelecter.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/ui/Localization.hpp"

namespace game::quests {

// A quest may point at controls from now on, or no more. `InteractableStart` comes before the statistic
// "start.quest.<uid>".
struct InteractableStart : engine::Signal<std::string> {};
struct InteractableDone : engine::Signal<std::string> {};
struct InteractableSignals {
  InteractableStart& Start = engine::Bound();
  InteractableDone& Done = engine::Bound();
};

class InteractableManager {
 public:
  /// The running instance, to which visible controls report. Null outside of the game scene.
  static inline engine::Lasting<InteractableManager*> Instance{nullptr};

  InteractableManager();
  ~InteractableManager() { Instance = nullptr; }

  void EnableInteractable(InteractableComponent& component);
  void DisableInteractable(InteractableComponent& component);
  void ChangeInteractableUid() { Point(); }
  /// Points at a control that no quest is about, by its own name, such as "Controll.Action".
  void Select(const std::string& uid);
  void Deselect();
  void SetVisible(bool on) { _selecter->SetVisible(on); }
  /// Keeps the hand at `target`, whatever quests want, until the next call. Null gives the hand back to the
  /// quests.
  void LeadTo(IInteractableComponent* target, const std::string& text);

 private:
  void OnQuestStart(const std::string& uid);
  void OnQuestDone(const std::string& uid);
  void OnStatisticHappened(const std::string& key, int total);
  void Select(InteractableComponent& target);
  const SelectStep* Step() const;  // the step of the last quest that has one
  void Point();
  InteractableComponent* Find(const std::string& uid) const;  // the visible control of this name, or null
  InteractableComponent* Find(const SelectStep* step) const;  // the step's last visible control, or null
  InteractableComponent* FindOther() const;                   // a visible control that any quest wants

  const QuestsDatabase& _quests = engine::Bound();
  const engine::Ref<InteractableSelecter> _selecter = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<engine::Ref<InteractableComponent>> _available;
  /// A quest that points at something.
  struct Lead {
    const quests::Quest* Quest;
    const SelectStep* Step = nullptr;  // the step that the last event has begun
  };
  std::vector<Lead> _current;
  bool _isLed = false;  // whether `LeadTo` holds the hand
  bool _isPermanent = false;
  bool _isLeaving = false;  // a quest is done, but a window is still open
};

}  // namespace game::quests
