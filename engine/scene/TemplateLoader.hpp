// Builds trees of objects from JSON. The game's own files never include this.
#pragma once

#include "engine/base/Json.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

class TemplateLoader {
 public:
  /// One inert tree, none when its root has a mistake.
  static Object* Template(Json json, const std::string& file, const TellMistake& tell);
  /// Several objects at the top of the scene, whose callbacks wait for `Object::Wake`.
  static std::vector<Object*> Scene(Json json, const std::string& file, const TellMistake& tell);

  /// The object that a field names by its path. When there is none, that is reported as a mistake.
  Object* Referenced(const std::string& path);

 private:
  struct Part {
    Component* component;
    const Json* fields;
    std::string place;
  };

  TemplateLoader(Json objects, const std::string& file, const TellMistake& tell, Object::Birth birth);

  std::vector<Object*> Load();
  void Build(const Json& json, const std::string& place, Object* parent);
  void AddParts(Object& object, const std::string& name, const Json& fields, const std::string& place);
  void Read(const Part& part);

  Object::Birth _birth;
  JsonReader::Data* _data;
  JsonReader _reader;
  std::vector<Object*> _roots;
  std::vector<Part> _parts;
  Object* _asking = nullptr;  // the object whose fields are being read
  std::vector<Object*> _mistaken;
};

}  // namespace engine
