// Tabs of windows: those known by a uid, and those known by an index.
#pragma once

#include <string>
#include <vector>

#include "engine/interface/Controls.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {

class UITabSwitch : public engine::Component {
 public:
  const std::string& Uid() const { return _uid; }
  void Listen(std::function<void(std::string)> onClick) { _onClick = std::move(onClick); }
  void Unlisten() { _onClick = nullptr; }
  void ChooseSwitch();
  void ResetSwitch();
  void CheckSwitch(const std::string& uid) { uid == _uid ? ChooseSwitch() : ResetSwitch(); }
  void SetMark(bool isMarked) { _mark->SetActive(isMarked); }

 private:
  void OnPointerDown(engine::PointerEvent&) override {}
  void OnPointerUp(engine::PointerEvent& event) override;

  std::string _uid;
  engine::Ref<engine::Image> _highlight;
  engine::Ref<engine::Object> _mark;  // may be missing, if nothing calls `SetMark`
  std::function<void(std::string)> _onClick;
  FIELDS(UITabSwitch, _uid, _highlight, _mark)
};

class UITabSwitchGroup : public engine::Component {
 public:
  void Listen(const std::function<void(std::string)>& onClick);
  void Unlisten();
  void SetSwitch(const std::string& type);  // marks this tab as chosen; "" marks none
  void SetSwitchVisible(const std::string& type, bool active);
  void SetMarks(const std::function<bool(const std::string&)>& isMarked);
  void HideSwitches();

 private:
  std::vector<engine::Ref<UITabSwitch>> _switches;
  FIELDS(UITabSwitchGroup, _switches)
};

class UITabSwitch2 : public engine::Component {
 public:
  void Listen(std::function<void(int)> onClick, int index);
  void Unlisten() { _onClick = nullptr; }
  void SetName(const std::string& name);
  void Select(bool isSelected);

 private:
  void OnPointerDown(engine::PointerEvent&) override {}
  void OnPointerUp(engine::PointerEvent& event) override;

  engine::Ref<engine::Object> _highlight;
  engine::Ref<engine::Label> _name;
  std::function<void(int)> _onClick;
  int _index = 0;
  FIELDS(UITabSwitch2, _highlight, _name)
};

class UITabsSwitcher : public engine::Component {
 public:
  void Listen(std::function<void(int)> action);
  void Unlisten();
  void Select(int index);  // as a tap on the tab; does nothing before `Listen`
  void SetTabName(const std::string& name, int index);
  void RefreshSelect(int index);  // changes only how the tabs look

 private:
  std::vector<engine::Ref<UITabSwitch2>> _tabs;
  std::function<void(int)> _action;
  FIELDS(UITabsSwitcher, _tabs)
};

/// A tab that is a button, with one background while selected and another while not.
class BeautifulBuildTab : public UISimpleButton {
 public:
  void SetName(const std::string& name);
  void Select(bool isSelect);

 private:
  engine::Ref<engine::Label> _name;
  engine::Ref<engine::Object> _normalBack, _selectBack;
  FIELDS(BeautifulBuildTab, _name, _normalBack, _selectBack)
};

}  // namespace game::ui
