// Tutorials that lead through windows press by press. A feature registers where to press. Nothing in the game
// does so at present:
//   _registerTutorialStep.Fire("Belt", {{.MainSteps = {{"Main.Hud", "Belt1"}, {"Main.Hud", "Belt2"}}}});
#pragma once

#include "game/core/DataService.hpp"
#include "game/quests/InteractableInterface.hpp"

namespace game::analytics {
class AnalyticsManager;
}

namespace game::quests {

using InteractableInterface::Select;

/// `MainSteps` are to be pressed one after the other. `SupportSteps` lead back to them from other windows.
struct SelectSteps {
  std::vector<Select> SupportSteps, MainSteps;
  FIELDS(SelectSteps, SupportSteps, MainSteps)

  std::string ToText() const;  // the first steps, for the log
};

/// The name of a tutorial and its steps. Without steps the tutorial ends, or begins anew if the name is
/// "set0".
struct RegisterTutorialStep : engine::Signal<std::string, std::vector<SelectSteps>> {};
struct UnregisterTutorialStep : engine::Signal<> {};

/// Knows the present tutorial, and where in it the player is, also after a restart.
class InteractableTutorialStepManager {
 public:
  InteractableTutorialStepManager();

  void Load();
  void Initialize();  // goes on with what was loaded
  void SelectStepByIndex(int index);
  void SetSelectSteps(const std::string& name, const std::vector<SelectSteps>& steps);
  void DropSelectSteps();
  void Clear();

 private:
  static constexpr const char* _saveKey = "Interactable.Tutorial";

  struct Saved {
    int I = -1;
    std::vector<SelectSteps> L;
    FIELDS(Saved, I, L)
  };

  void OnSelectElement(const Select& selected);
  void OnClickElement(const Select& pressed);
  void GoToStepByPath(const Select& reached);
  void GoOn();
  /// What the hand has to point at; empty without a tutorial.
  Select Next() const;
  void MoveTo(size_t place);
  void UnregisterStep();
  void Save();

  core::IDataService& _dataService = engine::Bound();
  InteractableInterface::InteractableManager& _interface = engine::Bound();
  std::shared_ptr<core::IObserverLite<Select>> _componentSelect, _componentClicked;
  std::vector<SelectSteps> _selectSteps;  // empty while no tutorial runs
  int _currentStepIndex = -1;
  const SelectSteps* _now = nullptr;
  size_t _place = 0;  // index in `_now->MainSteps`
};

/// Reports how far the player comes, once for each tutorial.
class InteractableTutorialAnalyticManager {
 public:
  InteractableTutorialAnalyticManager();

  void StartTutorialSteps(const std::string& name, const std::vector<SelectSteps>& steps);
  void Clear();

 private:
  static constexpr const char* _dataKey = "Interactable.Tutorial.Analytic";

  struct Step {
    std::string P, C;
    bool D = false;  // whether the control was pressed
    FIELDS(Step, P, C, D)
  };
  template <class T>
  struct Loaded {
    std::vector<T> List;
    FIELDS(Loaded, List)
  };

  void OnComponentClicked(const Select& pressed);
  std::vector<std::string> Names() const;  // names of all tutorials, the newest last
  static std::string KeyOf(const std::string& name) { return _dataKey + ("." + name); }

  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  std::shared_ptr<core::IObserverLite<Select>> _componentClicked;
};

class InteractableTutorialManager {
 public:
  InteractableTutorialManager();

  // Do what the two signals above ask for.
  void SetSelectSteps(const std::string& name, const std::vector<SelectSteps>& steps);
  void DropSelectSteps() { _steps.DropSelectSteps(); }

  void Load() { _steps.Load(); }
  /// Forgets all tutorials, for a new game.
  void Clear();

 private:
  InteractableTutorialStepManager& _steps = engine::Bound();
  InteractableTutorialAnalyticManager& _analytics = engine::Bound();
};

}  // namespace game::quests
