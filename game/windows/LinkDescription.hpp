// A tooltip that explains a word of a text, and is as large as the explanation.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/items/DescriptionSources.hpp"
#include "game/ui/AutosizeTextRect.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/BaseDescription.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::windows {

class LinkDescription : public BaseDescription {
 public:
  void Init(const std::string& title, const std::string& text, const engine::Rect& source,
            ui::Action onHide = nullptr);

 private:
  engine::Ref<engine::Label> _title;
  engine::Ref<ui::AutosizeTextRect> _text;
  FIELDS_AFTER(BaseDescription, LinkDescription, _title, _text)
};

/// A linked word of a text.
class LinkObjectDescription : public items::ObjectDescription {
 public:
  void Show(const std::string& link) {
    SetName(link);
    ObjectDescription::Show();
  }

 private:
  void OnPointerDown(engine::PointerEvent&) override {}
};

/// The link "Station.Sawmill" opens the sawmill if there is one, "Craft.Rope" opens the recipe of rope once
/// the lessons are over, and "Rope" tells what rope is.
class LinkDescriptionManager {
 public:
  LinkDescriptionManager();

  void Show(const LinkObjectDescription& source);

 private:
  void OnPause(bool isPaused) { _isPause = isPaused; }
  void ShowStationReciept(const std::string& station) const;
  void ShowItemInCraft(const std::string& item) const;
  void ShowItemDescription(const std::string& key, const LinkObjectDescription& source);

  engine::Ref<LinkDescription> _view = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::OpenStation& _openStation = engine::Bound();
  bool _isPause = false;
};

}  // namespace game::windows
