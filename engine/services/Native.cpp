#include "engine/services/Native.hpp"

namespace engine {

NativeValue Native::Call(const std::string& name, const std::string& method, const NativeValues& arguments) {
  _stubs.Note("Native", name + "." + method);
  const auto answer = _answers.find(name);
  return answer == _answers.end() ? NativeValue() : answer->second(method, arguments);
}

}  // namespace engine
