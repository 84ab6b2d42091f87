#include "engine/base/Type.hpp"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string_view>

namespace engine {

std::string Type::Name() const {
  // "const char *engine::SignatureOf() [T = game::items::Storage]"
  const std::string_view text = signature;
  const size_t from = text.find("T = ") + 4;
  return std::string(text.substr(from, text.rfind(']') - from));
}

std::string ReadableName(const std::type_info& type) {
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : type.name();
}

int StepsToBase(const std::type_info& type, const std::type_info& base) {
  if (type == base) return 0;
  int nearest = -1;
  const auto look = [&](const std::type_info& parent) {
    const int steps = StepsToBase(parent, base);
    if (steps >= 0 && (nearest < 0 || steps + 1 < nearest)) nearest = steps + 1;
  };
  if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) {
    look(*single->__base_type);
  } else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
    for (unsigned index = 0; index < several->__base_count; ++index)
      look(*several->__base_info[index].__base_type);
  }
  return nearest;
}

}  // namespace engine
