// Labels whose text is fixed by the design: the key stands beside the label, the text follows the language.
#pragma once

#include <functional>

#include "engine/graphics/Effects.hpp"
#include "engine/interface/Controls.hpp"
#include "game/core/LevelManager.hpp"
#include "game/ui/Localization.hpp"

namespace game::ui {

enum class TextCase { None, Lowwer, Upper };
NAMES(TextCase, None, Lowwer, Upper)

class TextLocalization : public engine::Component {
 public:
  void Inject(ILocalizationInternal& localization, core::UnloadLevel& onUnload);

  /// Shows another text from now on; an error when there is none of that name.
  void Set(const std::string& domain, const std::string& key);
  void Listen(std::function<void(const std::string&)> listener) { _listener = std::move(listener); }
  void Unlisten() { _listener = nullptr; }
  void OnLanguageChanged();

 private:
  void OnEnabled() override { OnLanguageChanged(); }
  void OnStarted() override { OnLanguageChanged(); }
  void Dispose();

  std::string _key;  // the whole name: "Buttons.Take"
  std::string _id;
  std::function<void(const std::string&)> _listener;
  ILocalizationInternal* _localization = nullptr;
  core::UnloadLevel* _onUnload = nullptr;

  FIELDS(TextLocalization, _key)
};

/// Writes into the label of its object. An empty text changes nothing.
class UiTextLocalization : public engine::Component {
 private:
  void OnCreated() override;
  void Refresh(const std::string& value);

  TextCase _case = TextCase::None;
  FIELDS(UiTextLocalization, _case)
};

/// The same for a text in the world; an empty text empties it.
class TextMeshLocalization : public engine::Component {
 private:
  void OnEnabled() override;
  void Refresh(const std::string& value);

  TextCase _case = TextCase::None;
  FIELDS(TextMeshLocalization, _case)
};

}  // namespace game::ui
