#include "game/ui/Localization.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/scene/Texts.hpp"

namespace game::ui {
namespace {

constexpr const char* kSelf = "PlainLocalizationProvider";

const Key* FindOne(const std::vector<Key>& keys, const std::unordered_multimap<std::string, size_t>& places,
                   const std::string& search) {
  const auto [first, last] = places.equal_range(search);
  if (first == last) return nullptr;
  if (std::next(first) != last) throw std::logic_error("two texts are called " + search);
  return &keys[first->second];
}

}  // namespace

std::string Key::Get(Language language) const {
  const auto isThis = [=](const Value& value) { return value.Language == language; };
  const auto value = std::find_if(Values.begin(), Values.end(), isThis);
  if (value == Values.end()) return "";
  if (std::find_if(std::next(value), Values.end(), isThis) != Values.end())
    throw std::logic_error(Name + " has two texts in one language");
  return value->Text;
}

void Key::Set(Language language, const std::string& text) {
  const auto value = std::find_if(Values.begin(), Values.end(),
                                  [=](const Value& each) { return each.Language == language; });
  if (value == Values.end())
    Values.push_back({language, text});
  else
    value->Text = text;
}

bool Key::Exists(Language language) const {
  return std::any_of(Values.begin(), Values.end(),
                     [=](const Value& value) { return value.Language == language; });
}

PlainLocalizationData PlainLocalizationData::Load(const LanguageGroups& groups) {
  PlainLocalizationData data;
  std::unordered_map<std::string, size_t> places;
  for (const auto& [language, folder] : EnumeratorsOf(Language())) {
    const auto texts = engine::ReadTexts("texts/" + std::string(folder));
    if (texts.empty()) continue;
    data._languages.push_back(language);
    for (const auto& [name, text] : texts) {
      const auto [place, isNew] = places.emplace(name, data._keys.size());
      if (isNew) data._keys.push_back({name, "", {}});
      data._keys[place->second].Values.push_back({language, text});
    }
  }
  std::vector<Key> keys = std::move(data._keys);
  data._keys.clear();
  for (Key& key : keys) {
    std::vector<Language> has;
    for (const Value& value : key.Values) has.push_back(value.Language);
    for (const Language language : data._languages)
      if (!key.Exists(language))
        key.Values.push_back({language, key.Get(groups.FindSubstitution(has, language))});
    key.Id = data.GenerateId();
    data.Add(std::move(key));
  }
  return data;
}

const Key* PlainLocalizationData::Find(const std::string& search) const {
  return FindOne(_keys, _names, search);
}
const Key* PlainLocalizationData::FindById(const std::string& uid) const { return FindOne(_keys, _ids, uid); }
const Key& PlainLocalizationData::Get(const std::string& uid) const {
  if (const Key* key = FindById(uid)) return *key;
  throw std::out_of_range("no text has the id " + uid);
}

void PlainLocalizationData::Add(Key key) {
  if (_names.count(key.Name)) throw std::invalid_argument("Key wit name \"" + key.Name + "\" is exists");
  if (_ids.count(key.Id)) throw std::invalid_argument("Key with id \"" + key.Id + "\" is exists");
  _names.emplace(key.Name, _keys.size());
  _ids.emplace(key.Id, _keys.size());
  _keys.push_back(std::move(key));
}

void PlainLocalizationData::Add(const std::string& name) {
  if (_names.count(name)) throw std::invalid_argument("Key \"" + name + "\" already exists");
  Key key{name, GenerateId(), {}};
  for (const Language language : _languages) key.Values.push_back({language, ""});
  Add(std::move(key));
}

std::string PlainLocalizationData::GenerateId() {
  constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string id;
  do {
    id.clear();
    while (id.size() < 24) id += kLetters[_random.Int(0, static_cast<int>(kLetters.size()))];
  } while (_ids.count(id));
  return id;
}

std::string PlainLocalizationProvider::Get(const std::string& domainKey) {
  try {
    const Key* const key = _data.Find(domainKey);
    return key ? key->Get(_language.CurrentLanguage()) : LocalizationManager::NO_TRANSLATE;
  } catch (const std::logic_error& error) {
    engine::LogError(engine::Format("[{0}] Get| key={1}. ex={2}", kSelf, domainKey, error.what()));
    return LocalizationManager::EXEPTION;
  }
}

std::string PlainLocalizationProvider::Get(const std::string& domain, const std::string& key,
                                           bool ignoreExeption) {
  std::string problem = "there is no such text";
  try {
    if (const Key* const found = _data.Find(domain + "." + key))
      return found->Get(_language.CurrentLanguage());
  } catch (const std::logic_error& error) {
    problem = error.what();
  }
  if (!ignoreExeption)
    engine::LogError(engine::Format("[{0}] Get| domain={1}. key={2}. ex={3}", kSelf, domain, key, problem));
  return LocalizationManager::EXEPTION;
}

std::string PlainLocalizationProvider::Get(const std::string& domain, const std::string& key,
                                           Language language) {
  try {
    if (const Key* found = _data.Find(domain + "." + key)) return found->Get(language);
  } catch (const std::logic_error&) {
  }
  engine::LogInfo(engine::Format("Не найден ключ в локализации domain={0}. key={1}. lang={2}.", domain, key,
                                 std::string(engine::NameOf(language))));
  return LocalizationManager::EXEPTION;
}

std::string PlainLocalizationProvider::GetById(const std::string& id) {
  try {
    return _data.Get(id).Get(_language.CurrentLanguage());
  } catch (const std::logic_error& error) {
    engine::LogError(engine::Format("[{0}] GetById| id={1}. ex={2}", kSelf, id, error.what()));
    return LocalizationManager::EXEPTION;
  }
}

std::string PlainLocalizationProvider::Id(const std::string& domain, const std::string& key) {
  const Key* const found = _data.Find(domain + "." + key);
  if (!found) throw std::out_of_range("no text is called " + domain + "." + key);
  return found->Id;
}

bool PlainLocalizationProvider::Has(const std::string& domainKey) { return _data.Find(domainKey); }

}  // namespace game::ui
