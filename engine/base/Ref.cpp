#include "engine/base/Ref.hpp"

namespace engine {

void RaiseAbsent(const Type& wanted) { throw AbsentError("used a reference to no " + wanted.Name()); }

}  // namespace engine
