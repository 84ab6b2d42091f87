#include "engine/scene/Template.hpp"

#include <algorithm>
#include <set>
#include <sstream>
#include <unordered_map>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/TemplateLoader.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

struct Loaded {
  std::unordered_map<std::string, Ref<Object>> trees;
  std::unordered_map<std::string, Json> used;  // JSON of templates that others use; null after a mistake
  std::vector<std::string> reading;
  std::set<std::string> mistakes;  // each is told once, however many use the template
};

Loaded& Templates() {
  static auto& loaded = *new Loaded;
  return loaded;
}

std::string FileOf(const std::string& path) { return "resources/" + path + ".json"; }
std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }
std::string NameIn(const Json& object) {
  const auto name = object.find("name");
  return name != object.end() && name->is_string() ? name->get<std::string>() : "";
}
std::string Below(const std::string& place, const std::string& name) {
  return place.empty() ? name : place + "/" + name;
}

const Json* Used(const std::string& path);

void Merge(Json& object, const Json& changes);

/// Changes the child of the same name, or the one that its path leads to, and adds what isn't there.
void MergeChild(Json& children, const Json& child) {
  const std::string name = NameIn(child), first = name.substr(0, name.find('/'));
  const auto same = std::find_if(children.begin(), children.end(),
                                 [&](const Json& other) { return !first.empty() && NameIn(other) == first; });
  if (same == children.end()) return children.push_back(child);
  if (first == name) return Merge(*same, child);
  Json below = child;
  below["name"] = name.substr(first.size() + 1);
  Merge(*same, Json{{"children", Json::array({std::move(below)})}});
}

void Merge(Json& object, const Json& changes) {
  for (const auto& [key, change] : changes.items()) {
    if (key == "children" && object.contains(key)) {
      for (const Json& child : change) MergeChild(object[key], child);
      continue;
    }
    object[key].merge_patch(change);
    if (object[key].is_null()) object.erase(key);
  }
}

/// Replaces "use" in an object and its children by the template that it names. False after a mistake in the
/// object itself.
bool Complete(Json& object, const std::string& file, const std::string& place, const TellMistake& tell) {
  if (!object.is_object()) return tell(MistakeText(file, place, "an object", object)), false;
  if (const auto children = object.find("children"); children != object.end()) {
    if (!children->is_array())
      return tell(MistakeText(file, Below(place, "children"), "a list of objects", *children)), false;
    Json right = Json::array();
    for (size_t index = 0; index < children->size(); ++index) {
      Json& child = (*children)[index];
      const std::string name = child.is_object() ? NameIn(child) : "";
      if (!Complete(child, file, Below(place, name.empty() ? std::to_string(index) : name), tell)) continue;
      if (name.find('/') == name.npos)
        right.push_back(std::move(child));
      else
        MergeChild(right, child);
    }
    *children = std::move(right);
  }
  const auto use = object.find("use");
  if (use == object.end()) return true;
  const Json* const base = use->is_string() ? Used(use->get<std::string>()) : nullptr;
  if (!base) {
    const bool isTold = use->is_string() && Templates().used.contains(use->get<std::string>());
    if (!isTold) tell(MistakeText(file, Below(place, "use"), "another template", *use));
    return false;
  }
  object.erase("use");
  Json merged = *base;
  Merge(merged, object);
  object = std::move(merged);
  return true;
}

/// The JSON of a template, with all that it uses filled in. Null after a mistake, or when there is no such
/// file.
Json Whole(const std::string& path) {
  Loaded& all = Templates();
  if (const auto known = all.used.find(path); known != all.used.end()) return known->second;
  if (std::find(all.reading.begin(), all.reading.end(), path) != all.reading.end()) return nullptr;
  if (!files::Exists(files::Authored(FileOf(path)))) return nullptr;
  Json json = ReadAuthored(FileOf(path)).value_or(nullptr);
  if (json.is_object() && !json.contains("name")) json["name"] = LastPart(path);
  all.reading.push_back(path);
  if (!json.is_null() && !Complete(json, FileOf(path), "", LogWarning)) json = nullptr;
  all.reading.pop_back();
  if (json.is_null()) all.used.emplace(path, nullptr);  // so that the mistake is told only once
  return json;
}

/// Like `Whole`, but keeps the JSON, since many templates may use this one.
const Json* Used(const std::string& path) {
  auto& used = Templates().used;
  if (!used.contains(path))
    if (Json json = Whole(path); !json.is_null()) used.emplace(path, std::move(json));
  const auto kept = used.find(path);
  return kept == used.end() || kept->second.is_null() ? nullptr : &kept->second;
}

bool Holds(const Json& json, const std::vector<std::string>& way, size_t from) {
  if (from == way.size()) return true;
  const std::string& next = way[from];
  if (json.is_object()) return json.contains(next) && Holds(json[next], way, from + 1);
  const auto index = ToNumber<size_t>(next);
  return json.is_array() && index && *index < json.size() && Holds(json[*index], way, from + 1);
}

/// How many steps of `way`, beginning with the step `from`, the name or path of a child covers. 0 when it
/// leads elsewhere.
size_t StepsOf(const std::string& path, const std::vector<std::string>& way, size_t from) {
  size_t steps = 0;
  std::istringstream parts(path);
  for (std::string part; std::getline(parts, part, '/'); ++steps)
    if (from + steps == way.size() || way[from + steps] != part) return 0;
  return steps;
}

/// Finds the file that the value at the end of `way` comes from: `file`, or one that it uses.
std::optional<JsonReader::Data::Author> FindAuthor(const Json& object, const std::string& file,
                                                   const std::vector<std::string>& way, size_t from = 0,
                                                   size_t start = 0) {
  const auto name = [](const Json& child) {
    const auto use = child.find("use");
    const bool isNamed = child.contains("name") || use == child.end() || !use->is_string();
    return isNamed ? NameIn(child) : LastPart(*use);
  };
  if (const auto children = object.find("children"); from < way.size() && children != object.end())
    for (const Json& child : *children)
      if (const size_t steps = child.is_object() ? StepsOf(name(child), way, from) : 0)
        if (auto author = FindAuthor(child, file, way, from + steps, start)) return author;
  if (Holds(object, way, from)) {
    std::string place;
    for (size_t step = start; step < way.size(); ++step) place = Below(place, way[step]);
    return JsonReader::Data::Author{file, place, [](const std::string& message) {
                                      if (Templates().mistakes.insert(message).second) LogWarning(message);
                                    }};
  }
  const auto use = object.find("use");
  if (use == object.end() || !use->is_string()) return std::nullopt;
  const auto used = ReadAuthored(FileOf(*use), [](const std::string&) {});
  return used ? FindAuthor(*used, FileOf(*use), way, from, from) : std::nullopt;
}

std::string LookOf(const std::string& path) { return "look of " + path; }

void KeepOnlyLooks(Json& object) {
  Json kept;
  for (auto& [key, value] : object.items())
    if (std::islower(static_cast<unsigned char>(key[0])) || key == "Model" || key == "Portrait")
      kept[key] = std::move(value);
  object = std::move(kept);
  if (const auto children = object.find("children"); children != object.end())
    for (Json& child : *children) KeepOnlyLooks(child);
}

struct Unread {};
void ReadValue(JsonReader&, Unread&) {}

struct ChildName {
  std::string text = "Object";
};
void ReadValue(JsonReader& reader, ChildName& name) {
  reader.Take(name.text);
  if (name.text.find('/') != name.text.npos) reader.Complain("a path below a child that is there");
}

struct LayerByName {
  int number = 0;
};
void ReadValue(JsonReader& reader, LayerByName& layer) {
  std::string name;
  reader.Take(name);
  layer.number = LayerNumber(name);
  if (layer.number < 0) reader.Complain("the name of a layer");
}

/// The keys of an object that are no components.
struct Own {
  ChildName name;
  std::string tag;
  LayerByName layer;
  bool active = true;
  glm::vec3 position{0}, angles{0}, scale{1};
  Unread children;
  FIELDS(Own, name, tag, layer, active, position, angles, scale, children)
};

}  // namespace

TemplateLoader::TemplateLoader(Json objects, const std::string& file, const TellMistake& tell,
                               Object::Birth birth)
    : _birth(birth),
      _data(new JsonReader::Data(std::move(objects), file)),
      _reader(std::unique_ptr<JsonReader::Data>(_data)) {
  _data->strict = true;
  _data->tell = tell;
  _data->findAuthor = [=](const std::string& place) -> std::optional<JsonReader::Data::Author> {
    auto json = ReadAuthored(file, [](const std::string&) {});
    if (!json) return std::nullopt;
    if (json->is_array()) json = Json{{"children", *json}};
    std::vector<std::string> way;
    std::istringstream parts(place);
    for (std::string part; std::getline(parts, part, '/');) way.push_back(part);
    auto author = FindAuthor(*json, file, way);
    return author && author->file != file ? author : std::nullopt;
  };
  _reader.context = this;
}

Object* TemplateLoader::Template(Json json, const std::string& file, const TellMistake& tell) {
  const auto roots =
      TemplateLoader(Json::array({std::move(json)}), file, tell, Object::Birth::Template).Load();
  return roots.empty() ? nullptr : roots.front();
}

std::vector<Object*> TemplateLoader::Scene(Json json, const std::string& file, const TellMistake& tell) {
  Json whole = {{"children", std::move(json)}};
  Complete(whole, file, "", tell);
  return TemplateLoader(std::move(whole["children"]), file, tell, Object::Birth::Asleep).Load();
}

std::vector<Object*> TemplateLoader::Load() {
  for (const Json& object : _data->root)
    Build(object, _birth == Object::Birth::Template ? "" : NameIn(object), nullptr);
  for (const Part& part : _parts) Read(part);
  for (const Part& part : _parts)
    if (std::ranges::find(_mistaken, &part.component->Owner()) == _mistaken.end())
      Object::Guard(*part.component, [&] { part.component->OnAuthored(); });
  for (Object* object : _mistaken) {
    if (object->IsEnding()) continue;
    std::erase(_roots, object);
    object->DestroyNow();
  }
  return _roots;
}

void TemplateLoader::Build(const Json& json, const std::string& place, Object* parent) {
  const int before = _reader.Mistakes();
  _data->at.push_back({&json, place});
  Own own;
  EachField(_reader, own);
  const std::vector<std::string> keys = std::move(_data->at.back().asked);
  _data->at.pop_back();

  Object& object = Object::Born(own.name.text, parent, _birth);
  if (!parent) _roots.push_back(&object);
  object.SetTag(own.tag);
  object.SetLayer(own.layer.number);
  object.SetActive(own.active);
  object.SetLocalPosition(own.position);
  object.SetLocalAngles(own.angles);
  object.SetLocalScale(own.scale);
  for (const auto& [key, value] : json.items())
    if (std::find(keys.begin(), keys.end(), key) == keys.end())
      AddParts(object, key, value, Below(place, key));
  if (_reader.Mistakes() > before) _mistaken.push_back(&object);

  if (const auto children = json.find("children"); children != json.end())
    for (const Json& child : *children) Build(child, Below(place, NameIn(child)), &object);
}

void TemplateLoader::AddParts(Object& object, const std::string& name, const Json& fields,
                              const std::string& place) {
  const ComponentType* const type = ComponentType::Find(name);
  if (!type) {
    _data->at.push_back({&fields, place});
    _reader.Complain(
        "a component, or one of name, use, tag, layer, active, position, angles, scale, children");
    _data->at.pop_back();
  } else if (!fields.is_array()) {
    _parts.push_back({&object.Add(*type), &fields, place});
  } else {
    for (size_t index = 0; index < fields.size(); ++index)
      _parts.push_back({&object.Add(*type), &fields[index], Below(place, std::to_string(index))});
  }
}

void TemplateLoader::Read(const Part& part) {
  const int before = _reader.Mistakes();
  _asking = &part.component->Owner();
  _data->at.push_back({part.fields, part.place});
  if (_reader.IsRecord()) {
    bool enabled = true;
    _reader("enabled", enabled);
    part.component->SetEnabled(enabled);
    part.component->Type().read(_reader, *part.component);
  } else {
    _reader.Complain("a record with fields");
  }
  _reader.Leave();
  if (_reader.Mistakes() > before) _mistaken.push_back(&part.component->Owner());
}

Object* TemplateLoader::Referenced(const std::string& path) {
  if (path == ".") return _asking;
  const bool isTemplate = _birth == Object::Birth::Template;
  Object* object = isTemplate ? _roots.front() : nullptr;
  const std::vector<Object*>* among = isTemplate ? &object->Children() : &_roots;
  // The path begins at the nearest parent that has a child of its first name, so that the references of a
  // template hold wherever it is used.
  const std::string first = path.substr(0, path.find('/'));
  const Object* near = _asking;
  while (near && !near->Child(first)) near = near->Parent();
  if (near) among = &near->Children();
  for (size_t from = 0; from < path.size();) {
    const size_t cut = std::min(path.find('/', from), path.size());
    const std::string name = path.substr(from, cut - from);
    const auto named = [&](const Object* child) { return child->Name() == name; };
    const auto found = std::find_if(among->begin(), among->end(), named);
    if (found == among->end() || std::find_if(found + 1, among->end(), named) != among->end()) {
      _reader.Complain(std::string("the path of an object; there ") +
                       (found == among->end() ? "is none" : "are several") + " called " + name);
      return nullptr;
    }
    object = *found;
    among = &object->Children();
    from = cut + 1;
  }
  if (!object) _reader.Complain("the path of an object");
  return object;
}

Object* FindReferenced(JsonReader& reader, const std::string& path) {
  if (reader.context) return static_cast<TemplateLoader*>(reader.context)->Referenced(path);
  reader.Complain("no object, which only templates can name");
  return nullptr;
}

Object* FindTemplate(const std::string& path) {
  Ref<Object>& tree = Templates().trees[path];
  if (tree) return tree;
  Json json = Whole(path);
  if (json.is_null()) {
    Templates().trees.erase(path);
    return nullptr;
  }
  Object* const loaded = TemplateLoader::Template(std::move(json), FileOf(path), LogWarning);
  if (!loaded) Templates().used[path] = nullptr;
  return Templates().trees[path] = loaded;
}

Object* FindLook(const std::string& path) {
  Ref<Object>& tree = Templates().trees[LookOf(path)];
  if (tree) return tree;
  Json json = Whole(path);
  if (json.is_null()) return nullptr;
  KeepOnlyLooks(json);
  return tree = TemplateLoader::Template(std::move(json), FileOf(path), LogWarning);
}

void ReleaseTemplate(const std::string& path) {
  for (const std::string& name : {path, LookOf(path)}) {
    if (const Ref<Object> tree = Templates().trees[name]) tree->DestroyNow();
    Templates().trees.erase(name);
  }
  Templates().used.erase(path);
}

void ReleaseTemplates() {
  for (const auto& [path, tree] : std::exchange(Templates().trees, {}))
    if (tree) tree->DestroyNow();
  Templates().used.clear();
  Templates().mistakes.clear();
}

std::vector<std::string> TemplatesIn(const std::string& folder) {
  std::vector<std::string> names;
  for (const std::string& file : files::AuthoredIn("resources/" + folder))
    if (file.ends_with(".json")) names.push_back(file.substr(0, file.size() - 5));
  return names;
}

Object& TemplateFromText(const std::string& json, const std::string& place) {
  Json whole = *ParseAuthored(json, place, RaiseMistake);
  Complete(whole, place, "", RaiseMistake);
  return *TemplateLoader::Template(std::move(whole), place, RaiseMistake);
}

void ReadValue(JsonReader& reader, TemplateRef& reference) {
  reader.Take(reference.Path);
  if (!reference.Path.empty() && !files::Exists(files::Authored(FileOf(reference.Path))))
    reader.Remark("the path of a template");
}

void WriteValue(JsonWriter& writer, TemplateRef& reference) { writer.Put(reference.Path); }

}  // namespace engine
