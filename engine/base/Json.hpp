// The JSON library behind Reader and Writer. Only source files of the engine include this.
#pragma once

#include <nlohmann/json.hpp>

#include "engine/base/Fields.hpp"

namespace engine {

using Json = nlohmann::ordered_json;

struct Reader::Data {
  struct Place {
    const Json* value;
    std::string name;
  };

  explicit Data(Json json, std::string file = "");

  Json root;
  std::vector<Place> at;
  std::string file;  // named in messages
  bool valid = true;
};

}  // namespace engine
