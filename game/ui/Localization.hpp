// The game's texts, by dotted name and in the player's language. They stand in
// `data/texts/<Language>/*.json`. A text that a language lacks is taken from another language.
#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/container/Bound.hpp"
#include "game/ui/Language.hpp"

namespace game::ui {

struct Value {
  ui::Language Language = Language::English;
  std::string Text;
  FIELDS(Value, Language, Text)
};

struct Key {
  std::string Name, Id;
  std::vector<Value> Values;

  std::string Get(Language language) const;  // "" when there is none; an error when there are two
  void Set(Language language, const std::string& text);
  bool Exists(Language language) const;
  FIELDS(Key, Name, Id, Values)
};

class PlainLocalizationData {
 public:
  /// The catalogue of all authored texts.
  static PlainLocalizationData Load(const LanguageGroups& groups);

  const std::vector<Language>& Languages() const { return _languages; }
  const std::vector<Key>& Keys() const { return _keys; }

  // Null when there is no such key; an error when there are two.
  const Key* Find(const std::string& search) const;
  const Key* FindById(const std::string& uid) const;
  const Key& Get(const std::string& uid) const;  // an error when there is none

  /// Throws if the name or the id is taken.
  void Add(Key key);
  void Add(const std::string& name);  // with an empty text in each language
  std::string GenerateId();

  explicit PlainLocalizationData(std::vector<Language> languages = {}) : _languages(std::move(languages)) {}

 private:
  std::vector<Language> _languages;
  std::vector<Key> _keys;
  std::unordered_multimap<std::string, size_t> _names, _ids;  // indices into `_keys`
  engine::Random _random;
};

struct ILocalization {
  virtual ~ILocalization() = default;
  virtual std::string Get(const std::string& domainKey) = 0;
};

/// In the game, lookups return a marker such as `LocalizationManager::EXEPTION` for a missing text. Only `Id`
/// throws.
struct ILocalizationInternal {
  virtual ~ILocalizationInternal() = default;
  virtual std::string GetById(const std::string& id) = 0;
  virtual std::string Get(const std::string& domainKey) = 0;
  virtual std::string Get(const std::string& domain, const std::string& key, bool ignoreExeption) = 0;
  virtual std::string Get(const std::string& domain, const std::string& key, Language language) = 0;
  virtual std::string Id(const std::string& domain, const std::string& key) = 0;
  virtual bool Has(const std::string& domainKey) = 0;
  virtual ui::OnLanguageChanged& OnLanguageChanged() = 0;
};

class PlainLocalizationProvider : public ILocalizationInternal {
 public:
  static std::map<std::string, std::string> GetDictionary(const std::string& key, const std::string& value) {
    return {{key, value}};
  }

  std::string GetById(const std::string& id) override;
  std::string Get(const std::string& domainKey) override;
  std::string Get(const std::string& domain, const std::string& key, bool ignoreExeption) override;
  std::string Get(const std::string& domain, const std::string& key, Language language) override;
  std::string Id(const std::string& domain, const std::string& key) override;
  bool Has(const std::string& domainKey) override;
  ui::OnLanguageChanged& OnLanguageChanged() override { return _onLanguageChanged; }

 private:
  const PlainLocalizationData& _data = engine::Bound();
  ILocalizationLanguage& _language = engine::Bound();
  ui::OnLanguageChanged& _onLanguageChanged = engine::Bound();
};

/// The service that gives the whole game its texts.
class LocalizationManager : public ILocalization {
 public:
  static constexpr const char* EXEPTION = "Exception";            // the lookup failed
  static constexpr const char* NO_TRANSLATE = "No Translations";  // `Get(domainKey)` found no such text

  std::string Get(const std::string& domainKey) override { return _localizationInternal.Get(domainKey); }
  std::string Get(const std::string& domain, const std::string& key, bool ignoreExeption = false) {
    return _localizationInternal.Get(domain, key, ignoreExeption);
  }
  std::string Get(const std::string& domain, const std::string& key, Language language) {
    return _localizationInternal.Get(domain, key, language);
  }
  /// Fills "{0}", "{1}" and so on with `values`. A missing value is an engine::FormatError, but without any
  /// values the text stays as it is.
  template <class... Values>
  std::string GetText(const std::string& domainKey, const Values&... values) {
    const std::string text = Get(domainKey);
    return sizeof...(values) == 0 ? text : engine::Format(text, values...);
  }
  bool Has(const std::string& domainKey) { return _localizationInternal.Has(domainKey); }

  template <class Listener, class Owner>
  void Listen(Listener* listener, void (Owner::*method)()) {
    _localizationInternal.OnLanguageChanged().Listen(listener, method);
  }
  template <class Listener, class Owner>
  void Unlisten(Listener* listener, void (Owner::*method)()) {
    _localizationInternal.OnLanguageChanged().Leave(listener, method);
  }

 private:
  ILocalizationInternal& _localizationInternal = engine::Bound();
};

}  // namespace game::ui
