// Labels whose text is fixed by the design: `"Translation": {"Key": "Buttons.Take"}` beside the label.
#pragma once

#include "engine/scene/Component.hpp"
#include "game/core/LevelManager.hpp"
#include "game/ui/Localization.hpp"

namespace game::ui {

enum class TextCase { None, Lowwer, Upper };
NAMES(TextCase, None, Lowwer, Upper)

/// Writes a text into the label of its object, or onto its sign in the world, in the player's language.
class Translation : public engine::Component {
 public:
  void Inject(ILocalizationInternal& localization, core::UnloadLevel& onUnload);

  /// Shows another text from now on; an error when there is none of that name.
  void Set(const std::string& domain, const std::string& key);

 private:
  void OnEnabled() override { Show(); }
  void OnStarted() override { Show(); }
  void Show();
  void OnUnload();

  std::string Key;  // the whole name: "Buttons.Take"
  TextCase Case = TextCase::None;
  std::string _id;
  ILocalizationInternal* _localization = nullptr;
  core::UnloadLevel* _onUnload = nullptr;

  FIELDS(Translation, Key, Case)
};

}  // namespace game::ui
