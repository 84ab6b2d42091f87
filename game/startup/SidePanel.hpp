// The buttons beside the main menu that lead to the game's pages on social networks.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/scene/Template.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Window.hpp"

namespace game::startup {

class SocialButton : public engine::Component {
 public:
  using Settings = SocialButtonSettings::Settings;
  using Callback = std::function<void(const Settings&)>;

  void Set(const Settings& settings);
  const Settings& GetSettings() const { return _settings; }
  void Listen(const Callback& callback);
  void Unlisten() { _button->Unlisten(); }
  void Click() { _button->Click(); }

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _button;
  Settings _settings;
  FIELDS(SocialButton, _icon, _button)
};

class SidePanel : public ui::AbstractPanel {
 public:
  void Construct(const std::vector<SocialButton::Settings>& list);
  void Listen(const SocialButton::Callback& onSocial);

 private:
  engine::TemplateRef _prefab;
  engine::Ref<engine::Object> _container;
  std::vector<engine::Ref<SocialButton>> _socials;
  FIELDS(SidePanel, _prefab, _container)
};

/// Has a button for each network that the player can be sent to.
class SidePanelManager : public ui::AbstractPanelManager<SidePanel> {
 public:
  SidePanelManager();

  std::string Uid() const override { return "SidePanel"; }
  void Listen() override;
  /// Puts the panel behind its neighbours, or in front of them.
  void SetSubling(bool atFirst) { atFirst ? _view->Owner().MoveToFirst() : _view->Owner().MoveToLast(); }

 private:
  void OnSocial(const SocialButton::Settings& settings);

  analytics::AnalyticsManager& _analytics = engine::Bound();
  SocialManager& _socialManager = engine::Bound();
};

/// A window that has the panel among its own parts.
class WindowWithSidePanel : public ui::AbstractWindowPrefab {
 public:
  void SetSidePanel(SidePanelManager& panel) {
    _sidePanel = &panel;
    panel.Attach(&Owner());
    BringSidePanel(false);
  }
  /// True puts the panel behind the window's other parts, false in front of them.
  void BringSidePanel(bool showWindow) { _sidePanel->SetSubling(showWindow); }

 private:
  SidePanelManager* _sidePanel = nullptr;
};

}  // namespace game::startup
