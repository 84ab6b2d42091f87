// Points the hand at controls by the path of their window and their name, such as "Main.Craft" and
// "Make.Rope". While the window is closed, the hand waits.
#pragma once

#include "game/core/SharedValues.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/MarkerHints.hpp"
#include "game/quests/QuestPointers.hpp"

namespace game::quests {

class StopTrainingManager;

/// Makes its object a window with the name `_uid`. The path of a window inside another is such as
/// "Main.Map.Islands".
class InteractableWindow : public engine::Component {
 public:
  std::string WindowPath() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::string _uid;
  FIELDS(InteractableWindow, _uid)
};

namespace InteractableInterface {

/// A control in a window. Marks in the scene have the path "Markers".
struct Select {
  std::string Path, ComponentUid;
  FIELDS(Select, Path, ComponentUid)
  bool operator==(const Select&) const = default;
};

/// What to press next in the open window, without a name if there is nothing. And what was pressed last.
inline constexpr core::SharedValue<Select> kComponentSelect{"ComponentSelect"},
    kComponentClicked{"ComponentClicked"};

struct UpdateInterfaceTree : engine::Signal<> {};  // something in an open window has come or gone
// Ask the hand to point at a control, or no longer: the path of its window, and its name.
struct RegisterInteractable : engine::Signal<std::string, std::string> {};
struct UnregisterInteractable : engine::Signal<std::string, std::string> {};
// Like the two signals above, with path and name in one text: "Main.Craft.Rope". The name has no dot in it.
// `SelectComponentNow` acts at once.
struct SelectComponentNow : engine::Signal<std::string> {};
struct DeselectComponentNow : engine::Signal<std::string> {};

class InteractableManager : public core::ILateStepable {
 public:
  /// The running instance, to which windows and their controls report. Null outside of the game scene.
  static inline engine::Lasting<InteractableManager*> Instance{nullptr};

  InteractableManager();
  ~InteractableManager() { Instance = nullptr; }

  /// Asks the hand to point at `componentUid` while the window is open. Earlier requests for that window go
  /// first.
  void AddSelectComponent(const std::string& windowsPath, const std::string& componentUid);
  void RemoveSelectComponent(const std::string& windowsPath, const std::string& componentUid);
  /// Makes the hand look for its target again at the end of the frame.
  void Update() { _isStale = true; }
  void SetVisible(bool on) { _hand.SetVisible(on); }
  /// Null if the window is closed or has no control of this name.
  engine::Object* GetComponentTransform(const std::string& windowsPath,
                                        const std::string& componentUid) const;

  void Open(InteractableWindow& window);
  void Close(const InteractableWindow& window);
  void Press(const Select& pressed) { _componentClicked->SetValue(pressed); }
  /// To call when a key did what a press on `pressed` would do. Ignored unless `pressed` is what to press
  /// next.
  void PressByKey(const Select& pressed) {
    if (_componentSelect->Value() == pressed) Press(pressed);
  }

  bool IsPaused() const override { return !_isStale; }
  void LateStep() override;

 private:
  void OnQuestAwake(const std::string& uid) { _currentQuest = uid; }
  void OnSelectNow(const std::string& fullPath);
  void OnDeselectNow(const std::string& fullPath);
  void Want(const Select& wanted);
  void Point(IInteractableComponent* target);
  std::string GetText(const IInteractableComponent& target) const;

  IInteractableComponent* Find(const std::string& path, const std::string& uid) const;
  IInteractableComponent* FindWanted(const std::string& path) const;
  /// The path of the last opened window with something to point at, or else of the last opened window. "Main"
  /// if none is open.
  std::string FindOpen() const;

  quests::InteractableManager& _hand = engine::Bound();
  const StopTrainingManager& _stopTraining = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  hud::SelectMarkerHint& _selectMarkerHint = engine::Bound();
  hud::DeselectAllMarkersHint& _deselectAllMarkersHint = engine::Bound();
  core::ObservableRef<Select> _componentSelect = kComponentSelect.Own(),
                              _componentClicked = kComponentClicked.Own();

  std::vector<engine::Ref<InteractableWindow>> _windows;  // open windows, in the order of opening
  std::vector<Select> _wanted;                            // earlier requests go first
  engine::Ref<IInteractableComponent> _selected;
  std::string _currentQuest;  // the quest that may have its own texts for targets
  bool _isStale = true;
};

}  // namespace InteractableInterface

}  // namespace game::quests
