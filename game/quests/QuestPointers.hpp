// Shows the control that the present step of a quest is about, wherever it is.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/Statistics.hpp"
#include "game/quests/InteractableSelecter.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/ui/Localization.hpp"

namespace game::quests {

// A quest may point at controls from now on, or no more. The start comes before the quest's first statistic.
struct PointerStart : engine::Signal<std::string> {};
struct PointerDone : engine::Signal<std::string> {};
struct InteractableSignals {
  PointerStart& Start = engine::Bound();
  PointerDone& Done = engine::Bound();
};

class InteractableManager {
 public:
  /// Where controls announce themselves while they can be seen; none outside of the game scene.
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
  /// Keeps the hand at `target`, whatever quests want, until the next call. None gives it back to the quests.
  void LeadTo(IInteractableComponent* target, const std::string& text);

 private:
  void OnQuestStart(const std::string& uid);
  void OnQuestDone(const std::string& uid);
  void OnStatisticHappened(const std::string& key, int total);
  void Select(InteractableComponent& target);
  const SelectStep* Step() const;  // of the last quest that has one now
  void Point();
  InteractableComponent* Find(const std::string& uid) const;  // that can be seen
  InteractableComponent* Find(const SelectStep* step) const;  // the last one that can be seen
  InteractableComponent* FindOther() const;                   // a control that some quest wants

  const QuestsDatabase& _quests = engine::Bound();
  const engine::Ref<InteractableSelecter> _selecter = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<engine::Ref<InteractableComponent>> _available;
  /// A quest that points at something.
  struct Lead {
    const quests::Quest* Quest;
    const SelectStep* Step = nullptr;  // the step of its last event
  };
  std::vector<Lead> _current;
  bool _isLed = false;  // by `LeadTo`
  bool _isPermanent = false;
  bool _isLeaving = false;  // all is done in the window that is open
};

}  // namespace game::quests
