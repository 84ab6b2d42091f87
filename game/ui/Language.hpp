// The languages that the game knows, the current language, and the languages that replace missing ones.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/container/Signal.hpp"

namespace game::ui {

enum class Language {
  Belarusian,
  Bulgarian,
  Catalan,
  Czech,
  ChineseSimplified,
  ChineseTraditional,
  Danish,
  Dutch,
  English,
  Estonian,
  Finnish,
  French,
  German,
  Greek,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Norwegian,
  Polish,
  Portuguese,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  Hindi
};
NAMES(Language, Belarusian, Bulgarian, Catalan, Czech, ChineseSimplified, ChineseTraditional, Danish, Dutch,
      English, Estonian, Finnish, French, German, Greek, Italian, Japanese, Korean, Latvian, Norwegian,
      Polish, Portuguese, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish,
      Ukrainian, Vietnamese, Hindi)

struct LanguageName {
  Language Id;
  std::string_view Name, Code;

  static const std::vector<LanguageName>& All();
  // The first match, or null.
  static const LanguageName* FindById(Language id);
  static const LanguageName* FindByCode(std::string_view code);
  static const LanguageName* FindByName(std::string_view name);
};

struct LanguageGroup {
  std::vector<Language> Desire;  // replaced by Substitution
  Language Substitution = Language::English;
  FIELDS(LanguageGroup, Desire, Substitution)
};

class LanguageGroups {
 public:
  /// The language of a system's code, such as "ru", "pt-BR" or "zh-TW"; English for other codes.
  static Language Convert(std::string_view osLanguage);
  Language FindSubstitution(Language desire) const;
  /// The wished language if it is available, else the nearest replacement, else English.
  Language FindSubstitution(const std::vector<Language>& availableLanguages, Language desire) const;

 private:
  std::vector<LanguageGroup> _groups = {{{Language::Ukrainian, Language::Belarusian}, Language::Russian},
                                        {{Language::Danish, Language::Dutch}, Language::German}};
  FIELDS(LanguageGroups, _groups)
};

/// Fired whenever the language is set, also to the same one.
struct OnLanguageChanged : engine::Signal<> {};

struct ILocalizationLanguage {
  virtual ~ILocalizationLanguage() = default;
  virtual const std::vector<Language>& AvailableLanguages() const = 0;
  virtual Language CurrentLanguage() const = 0;
  virtual void SetCurrentLanguage(Language language) = 0;
  virtual void NextLanguage() = 0;
  virtual void PreviousLanguage() = 0;
};

/// Starts with the system's language or its replacement.
class LanguageDetector : public ILocalizationLanguage {
 public:
  LanguageDetector(const std::vector<Language>& languages, const LanguageGroups& groups,
                   OnLanguageChanged& onLanguageChanged);

  const std::vector<Language>& AvailableLanguages() const override { return _availableLanguages; }
  void SetAvailableLanguages(std::vector<Language> languages) { _availableLanguages = std::move(languages); }
  Language CurrentLanguage() const override { return _currentLanguage; }
  void SetCurrentLanguage(Language language) override;
  void NextLanguage() override { Step(1); }
  void PreviousLanguage() override { Step(-1); }

 private:
  void Step(int by);

  std::vector<Language> _availableLanguages;
  Language _currentLanguage;
  OnLanguageChanged& _onLanguageChanged;
};

}  // namespace game::ui
