#include "engine/container/Container.hpp"

#include <map>

#include "engine/base/Log.hpp"

namespace engine {

struct Container::Service {
  const Type* type;
  Maker maker;
  std::string id;
  const std::type_info* onlyFor = nullptr;
  bool atStart = false;
  bool initializeFirst = false;
  bool each = false;
  bool making = false;
  Made made{};
  std::vector<Made> copies;  // of a binding that is made anew for everybody
};

namespace {

/// Who is being made for whom, for messages.
std::vector<std::string>& Chain() {
  static std::vector<std::string> chain;
  return chain;
}

std::string Told(const std::string& what) {
  std::string text = what;
  for (auto name = Chain().rbegin(); name != Chain().rend(); ++name) text += "\n  needed by " + *name;
  return text;
}

struct Link {
  explicit Link(std::string name) { Chain().push_back(std::move(name)); }
  ~Link() { Chain().pop_back(); }
};

}  // namespace

Container::Binding& Container::Binding::Id(std::string id) {
  _service->id = std::move(id);
  return *this;
}
Container::Binding& Container::Binding::For(const std::type_info& type) {
  _service->onlyFor = &type;
  return *this;
}
Container::Binding& Container::Binding::AtStart() {
  _service->atStart = true;
  return *this;
}
Container::Binding& Container::Binding::InitializeFirst() {
  _service->initializeFirst = true;
  return *this;
}
Container::Binding& Container::Binding::Each() {
  _service->each = true;
  return *this;
}

Container::Container(Container* outer) : _outer(outer) { BindInstance(*this); }

Container::~Container() {
  if (!_disposed) Dispose();
  while (!_made.empty()) {
    Service* service = _made.back();
    _made.pop_back();
    End(*service);
  }
}

void Container::End(Service& service) {
  const auto end = [](Made& made) {
    if (!made.destroy) return;
    AnySignal::Forget(made.object, made.size);
    made.destroy(std::exchange(made.object, nullptr));
  };
  for (auto copy = service.copies.rbegin(); copy != service.copies.rend(); ++copy) end(*copy);
  end(service.made);
}

Container::Service& Container::Add(const Type& type, Maker maker) {
  if (maker.shared)
    for (Service& service : _services)
      if (service.type == &type && service.maker.shared && service.id.empty() && !service.onlyFor)
        return service;
  Service& service = _services.emplace_back();
  service.type = &type;
  service.maker = std::move(maker);
  return service;
}

void Container::Show(const Type& type, Service& service, void* (*cast)(void*)) {
  std::vector<Face>& faces = _faces[&type];
  for (const Face& face : faces)
    if (face.service == &service) return;
  faces.push_back({&service, cast});
}

void* Container::Use(const Face& face, const Asker& asker) {
  Service& service = *face.service;
  if (service.made.object) return face.cast(service.made.object);
  const std::string name = service.type->Name();
  if (service.making) throw BindingError(Told(name + " needs itself to be made"));

  service.making = true;
  const Link link(name);
  struct Done {
    bool& making;
    ~Done() { making = false; }
  } done{service.making};
  const Made made = service.maker.make(*this, asker.container ? asker : Asker{nullptr, this});
  if (!made.object) return nullptr;
  if (service.each) {
    if (service.copies.empty()) _made.push_back(&service);
    service.copies.push_back(made);
    return face.cast(made.object);
  }
  service.made = made;
  _made.push_back(&service);
  return face.cast(made.object);
}

void* Container::Find(const Type& type, const char* id, const Asker& asker, bool needed) {
  const auto steps = [&](const Service& service) {
    return service.onlyFor && asker.type ? StepsToBase(*asker.type, *service.onlyFor) : -1;
  };
  for (Container* container = this; container; container = container->_outer) {
    const auto faces = container->_faces.find(&type);
    if (faces == container->_faces.end()) continue;
    const Face* best = nullptr;
    int nearest = -1;  // no binding meant for the asker yet
    bool several = false;
    for (const Face& face : faces->second) {
      const int distance = steps(*face.service);
      if (face.service->id != id || (face.service->onlyFor && distance < 0)) continue;
      const bool better = !best || (distance >= 0 && (nearest < 0 || distance < nearest));
      several = better ? false : several || distance == nearest;
      if (!better) continue;
      best = &face;
      nearest = distance;
    }
    if (several) throw BindingError(Told("more than one is bound: " + type.Name() + " " + id));
    if (!best) continue;
    if (void* service = container->Use(*best, asker)) return service;
    break;
  }
  if (needed) {
    const std::string who = asker.type ? "\n  asked for by " + ReadableName(*asker.type) : "";
    throw BindingError(
        Told("nothing is bound: " + type.Name() + (*id ? " \"" + std::string(id) + '"' : "") + who));
  }
  return nullptr;
}

std::vector<void*> Container::FindAll(const Type& type) {
  std::vector<void*> services = _outer ? _outer->FindAll(type) : std::vector<void*>{};
  const auto found = _faces.find(&type);
  if (found == _faces.end()) return services;
  const std::vector<Face> faces = found->second;  // making one may bind more
  for (const Face& face : faces)
    if (!face.service->onlyFor)
      if (void* service = Use(face, {})) services.push_back(service);
  return services;
}

void Container::QueueInjection(std::function<void(Container&)> inject) {
  _injections.push_back(std::move(inject));
}

void Container::Start() {
  std::map<const Service*, Face> living;
  const auto note = [&](const Type& type) {
    if (const auto faces = _faces.find(&type); faces != _faces.end())
      for (const Face& face : faces->second) living.emplace(face.service, face);
  };
  note(kType<IInitializable>);
  note(kType<ITickable>);
  note(kType<ILateTickable>);
  note(kType<IFixedTickable>);
  note(kType<IDisposable>);
  note(kType<ILateDisposable>);
  for (size_t index = 0; index < _services.size(); ++index) {
    Service& service = _services[index];
    if (service.made.object || service.each || !(service.atStart || living.count(&service))) continue;
    Use({&service, [](void* object) { return object; }}, {});
  }
  for (size_t index = 0; index < _injections.size(); ++index) _injections[index](*this);
  _injections.clear();
}

template <class Operation>
void Container::Run(void (Operation::*call)()) {
  const auto found = _faces.find(&kType<Operation>);
  if (found == _faces.end()) return;
  const std::vector<Face>& faces = found->second;
  for (size_t index = 0; index < faces.size() && !_disposed; ++index) {
    const Face face = faces[index];
    if (!face.service->made.object) continue;
    try {
      (static_cast<Operation*>(face.cast(face.service->made.object))->*call)();
    } catch (const std::exception& error) {
      LogException(face.service->type->Name(), error);
    }
  }
}

void Container::Initialize() {
  if (const auto found = _faces.find(&kType<IInitializable>); found != _faces.end())
    std::stable_partition(found->second.begin(), found->second.end(),
                          [](const Face& face) { return face.service->initializeFirst; });
  Run(&IInitializable::Initialize);
}
void Container::Tick() { Run(&ITickable::Tick); }
void Container::LateTick() { Run(&ILateTickable::LateTick); }
void Container::FixedTick() { Run(&IFixedTickable::FixedTick); }

void Container::Dispose() {
  if (_disposed) return;
  Run(&IDisposable::Dispose);
  Run(&ILateDisposable::LateDispose);
  _disposed = true;
}

}  // namespace engine
