#include "game/ui/TextTree.hpp"

#include <algorithm>
#include <stdexcept>

#include "game/core/Strings.hpp"

namespace game::ui {

using core::Split;
namespace {

Domain* ChildOf(const std::vector<std::unique_ptr<Domain>>& domains, const std::string& name) {
  const auto child =
      std::find_if(domains.begin(), domains.end(), [&](const auto& domain) { return domain->Name == name; });
  return child == domains.end() ? nullptr : child->get();
}

Domain& AddTo(std::vector<std::unique_ptr<Domain>>& domains, const std::string& name) {
  domains.push_back(std::make_unique<Domain>());
  domains.back()->Name = name;
  return *domains.back();
}

/// The key for which `is` is true. Throws if there are several in the domains below.
template <class Is>
const Key* FindOnly(const Domain& domain, const Is& is) {
  const auto own = std::find_if(domain.Keys.begin(), domain.Keys.end(), is);
  if (own != domain.Keys.end()) return &*own;
  const Key* found = nullptr;
  for (const auto& child : domain.Domains)
    if (const Key* below = FindOnly(*child, is)) {
      if (found) throw std::logic_error("two texts are called " + found->Name);
      found = below;
    }
  return found;
}

}  // namespace

const Key* Domain::Find(const std::string& key) const {
  return FindOnly(*this, [&](const Key& each) { return each.Name == key; });
}
const Key* Domain::FindById(const std::string& id) const {
  return FindOnly(*this, [&](const Key& each) { return each.Id == id; });
}

bool Domain::Exists(const std::string& key) const {
  return std::any_of(Keys.begin(), Keys.end(), [&](const Key& each) { return each.Name == key; }) ||
         std::any_of(Domains.begin(), Domains.end(), [&](const auto& child) { return child->Exists(key); });
}

Domain* Domain::Path(const std::vector<std::string>& segments) {
  Domain* domain = this;
  for (const std::string& segment : segments) {
    if (domain->Name == segment) continue;
    domain = ChildOf(domain->Domains, segment);
    if (!domain) return nullptr;
  }
  return domain;
}

Domain& Domain::AddPath(const std::vector<std::string>& segments) {
  Domain* domain = this;
  for (const std::string& segment : segments) {
    Domain* const child = ChildOf(domain->Domains, segment);
    domain = child ? child : &AddTo(domain->Domains, segment);
  }
  return *domain;
}

void Domain::Add(const std::string& name, const std::string& id, const std::vector<Language>& languages) {
  if (Exists(name)) throw std::invalid_argument("Key \"" + name + "\" already exists");
  Key key{name, id, {}};
  for (const Language language : languages) key.Values.push_back({language, ""});
  Keys.push_back(std::move(key));
}

void Domain::Deserialize(std::string& text, const std::string& path) const {
  for (const auto& child : Domains) child->Deserialize(text, path + child->Name + ".");
  for (const Key& key : Keys) {
    text += path + key.Name + "[" + key.Id + "];";
    for (const Value& value : key.Values) text += value.Text + ";";
    text += "\n";
  }
}

Domain* LocalizationData::Find(const std::string& domain) {
  const auto segments = Split(domain, ".");
  if (segments.size() == 1) return ChildOf(_domains, domain);
  Domain* found = nullptr;
  for (const auto& top : _domains)
    if (Domain* const below = top->Path(segments)) {
      if (found) throw std::logic_error("two domains are called " + domain);
      found = below;
    }
  return found;
}

const Key* LocalizationData::Get(const std::string& domain, const std::string& key) {
  const Domain* const found = Find(domain);
  return found ? found->Find(key) : nullptr;
}

const Key* LocalizationData::Get(const std::string& search) {
  const auto parts = Split(search, ":");
  return parts.size() == 2 ? Get(parts[0], parts[1]) : nullptr;
}

const Key* LocalizationData::FindKeyById(const std::string& id) const {
  for (const auto& domain : _domains)
    if (const Key* key = domain->FindById(id)) return key;
  return nullptr;
}

const Domain* LocalizationData::FindById(const std::string& id) const {
  for (const auto& domain : _domains)
    if (domain->FindById(id)) return domain.get();
  return nullptr;
}

Domain& LocalizationData::AddDomain(const std::string& domain) {
  const auto segments = Split(domain, ".");
  Domain* const top = ChildOf(_domains, segments.front());
  return (top ? *top : AddTo(_domains, segments.front())).AddPath({segments.begin() + 1, segments.end()});
}

void LocalizationData::AddKey(const std::string& domain, const std::string& key) {
  Domain* const found = Find(domain);
  (found ? *found : AddDomain(domain)).Add(key, GenerateId(), _languages);
}

std::string LocalizationData::GenerateId() {
  std::string id;
  do id = _random.Guid();
  while (FindKeyById(id));
  return id;
}

std::string LocalizationData::Deserialize() const {
  std::string text;
  for (const auto& domain : _domains) domain->Deserialize(text, domain->Name + ".");
  return text;
}

const Domain* LocalizationCache::FindDomain(const std::string& search) {
  const auto [place, isNew] = _cachedDomain.try_emplace(search);
  if (isNew) place->second = _data.Find(search);
  return place->second;
}

const Key* LocalizationCache::Find(const std::string& domain, const std::string& key) {
  const std::string name = domain + "." + key;
  if (const auto known = _cachedKey.find(name); known != _cachedKey.end()) return known->second;
  const Domain* const place = FindDomain(domain);
  const Key* const found = place ? place->Find(key) : nullptr;
  if (found) _cachedKey[name] = found;
  return found;
}

const Key* LocalizationCache::Find(const std::string& search) {
  if (const auto known = _cachedKey.find(search); known != _cachedKey.end()) return known->second;
  const auto parts = Split(search, ":");
  return parts.size() == 2 ? Find(parts[0], parts[1]) : nullptr;
}

const Key* LocalizationCache::FindById(const std::string& id) {
  const auto [place, isNew] = _cachedId.try_emplace(id);
  if (isNew) place->second = _data.FindKeyById(id);
  return place->second;
}

const Key& LocalizationProvider::Need(const std::string& domain, const std::string& key) {
  if (const Key* found = _data.Find(domain, key)) return *found;
  throw std::out_of_range("no text is called " + domain + "." + key);
}

std::string LocalizationProvider::GetById(const std::string& id) {
  const Key* const key = _data.FindById(id);
  if (!key) throw std::out_of_range("no text has the id " + id);
  return key->Get(_language.CurrentLanguage());
}
std::string LocalizationProvider::Get(const std::string& domainKey) {
  throw std::logic_error("the tree needs the domain of " + domainKey + " apart");
}
std::string LocalizationProvider::Get(const std::string& domain, const std::string& key, bool) {
  return Need(domain, key).Get(_language.CurrentLanguage());
}
std::string LocalizationProvider::Get(const std::string& domain, const std::string& key, Language language) {
  return Need(domain, key).Get(language);
}
std::string LocalizationProvider::Id(const std::string& domain, const std::string& key) {
  return Need(domain, key).Id;
}

}  // namespace game::ui
