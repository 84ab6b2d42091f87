#include "engine/container/Container.hpp"

namespace engine {

void* Collaborator::Find(const Type& type, bool needed) const {
  const Asker& asker = Container::NowMade();
  return asker.container->Find(type, _id, asker, needed);
}

std::vector<void*> Collaborator::FindAll(const Type& type) const {
  const Asker& asker = Container::NowMade();
  return asker.container->FindAll(type, asker);
}

}  // namespace engine
