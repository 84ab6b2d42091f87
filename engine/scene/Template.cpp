#include "engine/scene/Describe.hpp"

namespace engine {

Object* FindReferenced(Reader& reader, const std::string& path) {
  Object* const found = static_cast<Object*>(reader.context)->At(path);
  if (!found) reader.Complain("the path of an object in this template");
  return found;
}

}  // namespace engine
