#include "game/ui/Translation.hpp"

#include "engine/base/Log.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {
namespace {

std::string InCase(const std::string& value, TextCase textCase) {
  if (textCase == TextCase::None) return value;
  return textCase == TextCase::Upper ? engine::Upper(value) : engine::Lower(value);
}

}  // namespace

COMPONENT(Translation)

void Translation::Inject(ILocalizationInternal& localization, core::UnloadLevel& onUnload) {
  if (_localization) return;
  _localization = &localization;
  _onUnload = &onUnload;
  onUnload.Listen(this, &Translation::OnUnload);
  localization.OnLanguageChanged().Listen(this, &Translation::Show);
  const size_t point = Key.rfind('.');
  if (point == Key.npos || !localization.Has(Key)) {
    if (!Key.empty()) engine::LogWarning(Owner().Name() + ": no text is called " + Key);
    return;
  }
  _id = localization.Id(Key.substr(0, point), Key.substr(point + 1));
}

void Translation::Set(const std::string& domain, const std::string& key) {
  Key = domain + "." + key;
  if (_localization) _id = _localization->Id(domain, key);
  Show();
}

/// Shows the text. If it is empty, the label keeps what it shows.
void Translation::Show() {
  if (!_localization || _id.empty()) return;
  const std::string text = InCase(_localization->GetById(_id), Case);
  if (text.empty()) return;
  if (auto* const label = Owner().Find<engine::Label>())
    label->SetText(text);
  else if (auto* const sign = Owner().Find<engine::WorldText>())
    sign->Text = text;
  else
    engine::LogError(Owner().Name() + " has no label for its text " + Key);
}

void Translation::OnUnload() {
  _onUnload->Leave(this, &Translation::OnUnload);
  _localization->OnLanguageChanged().Leave(this, &Translation::Show);
}

}  // namespace game::ui
