#include "game/ui/LocalizedText.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {
namespace {

std::string InCase(const std::string& value, TextCase textCase) {
  if (textCase == TextCase::None) return value;
  return textCase == TextCase::Upper ? engine::Upper(value) : engine::Lower(value);
}

}  // namespace

COMPONENT(TextLocalization)
COMPONENT(UiTextLocalization)
COMPONENT(TextMeshLocalization)

void TextLocalization::Inject(ILocalizationInternal& localization, core::UnloadLevel& onUnload) {
  if (_localization) return;
  _localization = &localization;
  _onUnload = &onUnload;
  onUnload.Listen(this, &TextLocalization::Dispose);
  localization.OnLanguageChanged().Listen(this, &TextLocalization::OnLanguageChanged);
  const size_t point = _key.rfind('.');
  if (point == _key.npos || !localization.Has(_key)) {
    if (!_key.empty()) engine::LogWarning(Owner().Name() + ": no text is called " + _key);
    return;
  }
  _id = localization.Id(_key.substr(0, point), _key.substr(point + 1));
}

void TextLocalization::OnLanguageChanged() {
  if (_listener && _localization && !_id.empty()) _listener(_localization->GetById(_id));
}

void TextLocalization::Set(const std::string& domain, const std::string& key) {
  _key = domain + "." + key;
  if (_localization) _id = _localization->Id(domain, key);
  OnLanguageChanged();
}

void TextLocalization::Dispose() {
  _onUnload->Leave(this, &TextLocalization::Dispose);
  _localization->OnLanguageChanged().Leave(this, &TextLocalization::OnLanguageChanged);
}

void UiTextLocalization::OnCreated() {
  if (auto* text = Owner().Find<TextLocalization>())
    text->Listen([self = engine::Ref<UiTextLocalization>(this)](const std::string& value) {
      if (self) self->Refresh(value);
    });
}

void UiTextLocalization::Refresh(const std::string& value) {
  engine::Label* const label = Owner().Find<engine::Label>();
  if (value.empty()) return;
  if (!label) return engine::LogError("[UiTextLocalization] Refresh Label is null");
  label->SetText(InCase(value, _case));
}

void TextMeshLocalization::OnEnabled() {
  if (auto* text = Owner().Find<TextLocalization>())
    text->Listen([self = engine::Ref<TextMeshLocalization>(this)](const std::string& value) {
      if (self) self->Refresh(value);
    });
}

void TextMeshLocalization::Refresh(const std::string& value) {
  if (auto* label = Owner().Find<engine::WorldText>()) label->Text = InCase(value, _case);
}

}  // namespace game::ui
