#include "game/ui/Language.hpp"

#include <algorithm>

#include "engine/app/Device.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"

namespace game::ui {
namespace {

template <class Matches>
const LanguageName* FindFirst(Matches matches) {
  const auto& all = LanguageName::All();
  const auto found = std::find_if(all.begin(), all.end(), matches);
  return found == all.end() ? nullptr : &*found;
}

bool Contains(const std::vector<Language>& languages, Language language) {
  return std::find(languages.begin(), languages.end(), language) != languages.end();
}

const engine::script::Command kLanguage("language NAME", [](std::string name) {
  const LanguageName* const language = LanguageName::FindByName(name);
  if (!language) throw engine::script::Failure("a language such as Russian", name);
  engine::Scenes::Services().Get<ILocalizationLanguage>().SetCurrentLanguage(language->Id);
});

}  // namespace

const std::vector<LanguageName>& LanguageName::All() {
  using enum Language;
  static const std::vector<LanguageName> all = {{Belarusian, "Belarusian", "be"},
                                                {Bulgarian, "Bulgarian", "bg"},
                                                {Catalan, "Catalan", "ca"},
                                                {Czech, "Czech", "cs"},
                                                {Danish, "Danish", "da"},
                                                {Dutch, "Dutch", "nl"},
                                                {English, "English", "en"},
                                                {Estonian, "Estonian", "et"},
                                                {Finnish, "Finnish", "fi"},
                                                {French, "French", "fr"},
                                                {German, "German", "de"},
                                                {Greek, "Greek", "el"},
                                                {Italian, "Italian", "it"},
                                                {Japanese, "Japanese", "ja"},
                                                {Korean, "Korean", "ko"},
                                                {Latvian, "Latvian", "lv"},
                                                {Norwegian, "Norwegian", "nb"},
                                                {Polish, "Polish", "pl"},
                                                {Portuguese, "Portuguese", "pt"},
                                                {Russian, "Russian", "ru"},
                                                {SerboCroatian, "Serbian", "sr"},
                                                {Slovak, "Slovak", "sk"},
                                                {Slovenian, "Slovenian", "sl"},
                                                {Spanish, "Spanish", "es"},
                                                {Swedish, "Swedish", "sv"},
                                                {Thai, "Thai", "th"},
                                                {Turkish, "Turkish", "tr"},
                                                {Ukrainian, "Ukrainian", "uk"},
                                                {Vietnamese, "Vietnamese", "vi"},
                                                {ChineseSimplified, "Chinese", "cn"},
                                                {ChineseTraditional, "Chinese", "zh"},
                                                {Hindi, "Hindi", "hi"}};
  return all;
}

const LanguageName* LanguageName::FindById(Language id) {
  return FindFirst([=](const LanguageName& each) { return each.Id == id; });
}
const LanguageName* LanguageName::FindByCode(std::string_view code) {
  return FindFirst([=](const LanguageName& each) { return each.Code == code; });
}
const LanguageName* LanguageName::FindByName(std::string_view name) {
  return FindFirst([=](const LanguageName& each) { return each.Name == name; });
}

Language LanguageGroups::Convert(std::string_view osLanguage) {
  const std::string code = engine::Lower(std::string(osLanguage));
  const std::string base = code.substr(0, code.find_first_of("-_"));
  const auto names = [&](std::initializer_list<std::string_view> parts) {
    return std::any_of(parts.begin(), parts.end(), [&](auto part) { return engine::Contains(code, part); });
  };
  if (base == "zh") {
    if (names({"hant", "tw", "hk", "mo"})) return Language::ChineseTraditional;
    return names({"hans", "cn", "sg"}) ? Language::ChineseSimplified : Language::English;
  }
  if (base == "no" || base == "nn") return Language::Norwegian;
  if (base == "hr" || base == "bs" || base == "sh") return Language::SerboCroatian;
  const LanguageName* const name = LanguageName::FindByCode(base);
  return name && name->Id != Language::Hindi && base != "cn" ? name->Id : Language::English;
}

Language LanguageGroups::FindSubstitution(Language desire) const {
  for (const LanguageGroup& group : _groups)
    if (Contains(group.Desire, desire)) return group.Substitution;
  return Language::English;
}

Language LanguageGroups::FindSubstitution(const std::vector<Language>& availableLanguages,
                                          Language desire) const {
  for (int replaced = 0; replaced <= 10; ++replaced) {
    if (Contains(availableLanguages, desire)) return desire;
    desire = FindSubstitution(desire);
  }
  return Language::English;
}

LanguageDetector::LanguageDetector(const std::vector<Language>& languages, const LanguageGroups& groups,
                                   OnLanguageChanged& onLanguageChanged)
    : _availableLanguages(languages), _onLanguageChanged(onLanguageChanged) {
  SetCurrentLanguage(groups.FindSubstitution(languages, LanguageGroups::Convert(engine::device::Language())));
}

void LanguageDetector::SetCurrentLanguage(Language language) {
  _currentLanguage = language;
  _onLanguageChanged.Fire();
}

void LanguageDetector::Step(int by) {
  const int count = static_cast<int>(_availableLanguages.size());
  if (count == 0) return;
  const auto current = std::find(_availableLanguages.begin(), _availableLanguages.end(), _currentLanguage);
  const int position = static_cast<int>(current - _availableLanguages.begin());
  // If the current language isn't available, begins with the first one.
  SetCurrentLanguage(_availableLanguages[position == count ? 0 : (position + by + count) % count]);
}

}  // namespace game::ui
