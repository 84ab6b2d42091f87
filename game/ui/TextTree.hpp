// The texts as a tree of domains, each with its keys, for code that walks through them or exports them.
// Nothing uses it yet: the game reads its texts from `PlainLocalizationData`.
#pragma once

#include <deque>
#include <map>
#include <memory>

#include "engine/container/Bound.hpp"
#include "game/ui/Localization.hpp"

namespace game::ui {

struct Domain {
  std::string Name;
  std::vector<std::unique_ptr<Domain>> Domains;  // pointers, so that the address of each stays valid
  std::deque<Key> Keys;                          // named without their domain

  bool Exists(const std::string& key) const;
  // Searches this domain first, then those below. Null when there is no such key, an error when several
  // domains below have it.
  const Key* Find(const std::string& key) const;
  const Key* FindById(const std::string& id) const;
  Domain* Path(const std::vector<std::string>& segments);
  Domain& AddPath(const std::vector<std::string>& segments);  // makes what is missing
  void Add(const std::string& name, const std::string& id, const std::vector<Language>& languages);
  void Deserialize(std::string& text, const std::string& path) const;
};

class LocalizationData {
 public:
  explicit LocalizationData(std::vector<Language> languages) : _languages(std::move(languages)) {}

  const std::vector<Language>& Languages() const { return _languages; }
  const std::vector<std::unique_ptr<Domain>>& Domains() const { return _domains; }
  Domain* Find(const std::string& domain);
  const Key* Get(const std::string& domain, const std::string& key);
  const Key* Get(const std::string& search);  // "Domain:Key"
  const Key* FindKeyById(const std::string& id) const;
  const Domain* FindById(const std::string& id) const;  // the top domain that holds this key
  Domain& AddDomain(const std::string& domain);
  void AddKey(const std::string& domain, const std::string& key);
  std::string GenerateId();
  /// Writes one line for each key, such as "Buttons.Take[id];Take;Взять;".
  std::string Deserialize() const;

 private:
  std::vector<Language> _languages;
  std::vector<std::unique_ptr<Domain>> _domains;
  engine::Random _random;
};

/// Remembers what was looked up, also that a domain or an id is missing.
class LocalizationCache {
 public:
  const Key* Find(const std::string& domain, const std::string& key);
  const Key* Find(const std::string& search);  // "Domain:Key", or "Domain.Key" of a key found before
  const Key* FindById(const std::string& id);
  const Domain* FindDomain(const std::string& search);

 private:
  LocalizationData& _data = engine::Bound();
  std::map<std::string, const Domain*> _cachedDomain;
  std::map<std::string, const Key*> _cachedKey, _cachedId;
};

/// Gives the texts of the tree. A missing text is an error here, not a marker such as "Exception".
class LocalizationProvider : public ILocalizationInternal {
 public:
  std::string GetById(const std::string& id) override;
  std::string Get(const std::string& domainKey) override;  // always an error: the tree needs domain and key
  std::string Get(const std::string& domain, const std::string& key, bool ignoreExeption) override;
  std::string Get(const std::string& domain, const std::string& key, Language language) override;
  std::string Id(const std::string& domain, const std::string& key) override;
  bool Has(const std::string&) override { return false; }
  ui::OnLanguageChanged& OnLanguageChanged() override { return _onLanguageChanged; }

 private:
  const Key& Need(const std::string& domain, const std::string& key);

  LocalizationCache& _data = engine::Bound();
  ILocalizationLanguage& _language = engine::Bound();
  ui::OnLanguageChanged& _onLanguageChanged = engine::Bound();
};

}  // namespace game::ui
