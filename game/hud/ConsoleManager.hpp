// Tells what the player has just got, in a short line for each kind of item.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/items/Items.hpp"
#include "game/ui/Localization.hpp"

namespace game::hud {

/// A line: it fades in, glides to its place, stays for a second and fades out.
class UIConsoleElementComponent : public engine::Component {
 public:
  void Show(const glm::vec3& start, const std::string& icon, const std::string& text,
            const std::string& background, ui::Action onHide);
  void Hide();
  void Move(const glm::vec3& target) { _position = target; }
  bool IsFree() const { return !Owner().IsActiveItself(); }

 private:
  void OnFrame() override;

  engine::Ref<engine::Image> _icon, _background;
  engine::Ref<engine::Label> _label;
  engine::Ref<engine::Group> _canvas;
  glm::vec3 _position{0};  // where the line glides to, within its parent
  ui::Action _onHide;
  FIELDS(UIConsoleElementComponent, _icon, _background, _label, _canvas)
};

class UIConsoleView : public ui::AbstractPanel {
 public:
  /// Adds a line, or adds `count` to a line of the same item that still waits.
  void Show(const std::string& icon, const std::string& message, int count, const std::string& background);

 private:
  struct Element {
    std::string Icon, Background, Message;
    int Count;
  };
  struct Point {
    engine::Ref<engine::Object> transform;
    engine::Ref<UIConsoleElementComponent> Element;
  };

  void OnCreated() override;
  void OnEnabled() override { _routine = Run(ShowAll()); }
  engine::Routine ShowAll();
  void ShowNext();
  void OnHide();

  std::vector<engine::Ref<engine::Object>> _points;  // places of the lines, from the top
  std::vector<engine::Ref<UIConsoleElementComponent>> _elements;
  engine::Ref<engine::Object> _startPoint;
  FIELDS(UIConsoleView, _points, _elements, _startPoint)

  engine::RunningRoutine _routine;
  std::vector<Element> _list;  // not shown yet
  std::vector<Point> _pointsList;
};

class ConsoleManager : public ui::AbstractPanelManager<UIConsoleView, IHud>, public core::IStepable {
 public:
  ConsoleManager();

  std::string Uid() const override { return "Console"; }

  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

  void Show(const core::ThingType& item, int count);  // waits while another window covers the play screen
  void ShowNow(const core::ThingType& uid, int count);

 private:
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::vector<std::pair<core::ThingType, int>> _shows;  // got while another window covered the play screen
};

}  // namespace game::hud
