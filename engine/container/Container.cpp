#include "engine/container/Container.hpp"

#include <climits>
#include <set>

#include "engine/base/Log.hpp"

namespace engine {

struct Container::Service {
  const Type* type;
  Maker maker;
  std::function<void(Container&, void*)> then{};
  bool atStart = false;
  bool initializeFirst = false;
  bool isTransient = false;
  bool making = false;
  int order = INT_MAX;
  Made made{};
};

/// Whom one binding is meant for. The same class may be bound a second time for other askers.
struct Container::Rule {
  std::string id;
  const std::type_info* onlyFor = nullptr;

  /// How many steps of inheritance lead from the asker to the class that the binding is for. -1 for a general
  /// binding, none when the binding is for others.
  std::optional<int> Distance(const Asker& asker) const {
    if (!onlyFor) return -1;
    const int steps = asker.type ? StepsToBase(*asker.type, *onlyFor) : -1;
    return steps < 0 ? std::nullopt : std::optional(steps);
  }
};

namespace {

constexpr bool kAlways = true;

/// The services that are being made, each for the one before it. For messages.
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

const Asker& Container::NowMade() {
  if (!Making::now) throw BindingError("made outside of any container");
  return *Making::now;
}

Container::Binding& Container::Binding::Id(std::string id) {
  _rule->id = std::move(id);
  return *this;
}
Container::Binding& Container::Binding::For(const std::type_info& type) {
  _rule->onlyFor = &type;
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
Container::Binding& Container::Binding::Transient() {
  _service->isTransient = true;
  return *this;
}

Container::Binding& Container::Binding::Then(std::function<void(Container&, void*)> call) {
  _service->then = std::move(call);
  return *this;
}

Container::Container(Container* outer) : _outer(outer) { BindInstance(*this); }

Container::~Container() {
  if (!_disposed) Dispose();
  while (!_kept.empty()) {
    const auto [made, service] = _kept.back();
    _kept.pop_back();
    if (service) service->made = {};
    if (made.destroy) made.destroy(made.object);
  }
}

Container::Binding Container::Add(const Type& type, Maker maker) {
  Rule& rule = _rules.emplace_back();
  if (maker.shared)
    for (Service& service : _services)
      if (service.type == &type && service.maker.shared) return {service, rule};
  return {_services.emplace_back(Service{&type, std::move(maker)}), rule};
}

void Container::Show(const Type& type, const Face& face) { _faces[&type].push_back(face); }

void Container::ShowLife(const Type& type, const Face& face) {
  for (const Face& other : _faces[&type])
    if (other.service == face.service) return;
  Show(type, face);
}

void* Container::Use(const Face& face, const Asker& asker) {
  Service& service = *face.service;
  if (service.made.object) return service.made ? face.cast(service.made.object) : nullptr;
  if (_disposed) return nullptr;
  const std::string name = service.type->Name();
  if (service.making) throw BindingError(Told(name + " needs itself to be made"));

  service.making = true;
  const Link link(name);
  struct Done {
    bool& making;
    ~Done() { making = false; }
  } done{service.making};
  const Asker here{nullptr, this};
  const Making making(here);
  const Made made = service.maker.make(*this, asker.container ? asker : Asker{nullptr, this});
  if (!made.object) return nullptr;
  if (service.isTransient) {
    // What was made for one asker ends with the asker's container.
    (asker.container ? asker.container : this)->_kept.push_back({made, nullptr});
  } else {
    service.made = made;
    _kept.push_back({made, &service});
  }
  if (service.then) service.then(*this, made.object);
  return face.cast(made.object);
}

void* Container::Find(const Type& type, const char* id, const Asker& asker, bool needed) {
  for (Container* container = this; container; container = container->_outer) {
    const auto faces = container->_faces.find(&type);
    if (faces == container->_faces.end()) continue;
    const Face* best = nullptr;
    int nearest = -1;
    bool several = false;
    for (const Face& face : faces->second) {
      const auto distance = face.rule->Distance(asker);
      if (face.rule->id != id || !distance || (best && best->service == face.service)) continue;
      const bool better = !best || (*distance >= 0 && (nearest < 0 || *distance < nearest));
      several = better ? false : several || *distance == nearest;
      if (!better) continue;
      best = &face;
      nearest = *distance;
    }
    if (several) throw BindingError(Told("more than one is bound: " + type.Name() + " " + id));
    if (!best) continue;
    if (void* service = container->Use(Face(*best), asker)) return service;
    break;
  }
  if (needed) {
    const std::string who = asker.type ? "\n  asked for by " + ReadableName(*asker.type) : "";
    throw BindingError(
        Told("nothing is bound: " + type.Name() + (*id ? " \"" + std::string(id) + '"' : "") + who));
  }
  return nullptr;
}

void* Container::FindAs(const Type& type, const Type& contract) {
  void* const wanted = Find(type, "", {}, false);
  if (!wanted) return nullptr;
  for (Container* container = this; container; container = container->_outer)
    for (const Face& own : container->_faces[&type]) {
      if (!own.service->made || own.cast(own.service->made.object) != wanted) continue;
      for (const Face& face : container->_faces[&contract])
        if (face.service == own.service) return face.cast(own.service->made.object);
    }
  throw BindingError(Told(type.Name() + " is not bound as a " + contract.Name()));
}

std::vector<void*> Container::FindAll(const Type& type, const Asker& asker) {
  std::vector<void*> services = _outer ? _outer->FindAll(type, asker) : std::vector<void*>{};
  const auto found = _faces.find(&type);
  if (found == _faces.end()) return services;
  const std::vector<Face> faces = found->second;  // making a service may bind more
  std::vector<const Service*> listed;
  for (const Face& face : faces) {
    const bool isMeant = !face.rule || face.rule->Distance(asker);
    if (!isMeant || std::count(listed.begin(), listed.end(), face.service)) continue;
    listed.push_back(face.service);
    if (void* service = Use(face, asker)) services.push_back(service);
  }
  return services;
}

void Container::QueueInjection(std::function<void(Container&)> inject) {
  _injections.push_back(std::move(inject));
}

void Container::SetExecutionOrder(const std::vector<std::string>& classes) {
  for (const std::string& name : classes) _order.emplace(name, static_cast<int>(_order.size()));
}

void Container::ApplyExecutionOrder() {
  for (Service& service : _services) {
    std::string name = service.type->Name();
    auto place = _order.find(name);
    while (place == _order.end() && name.find("::") != std::string::npos) {
      name.erase(0, name.find("::") + 2);  // "game::player::Hook" has the place of "player::Hook"
      place = _order.find(name);
    }
    if (place == _order.end()) continue;
    service.order = place->second;
    _taken.insert(name);
  }
  for (auto& [type, faces] : _faces)
    std::ranges::stable_sort(faces, {}, [](const Face& face) { return face.service->order; });
}

void Container::Start() {
  if (!_order.empty()) ApplyExecutionOrder();
  std::set<const Service*> living;
  for (const Type* life : {&kType<IInitializable>, &kType<ITickable>, &kType<ILateTickable>,
                           &kType<IFixedTickable>, &kType<IDisposable>, &kType<ILateDisposable>})
    for (const Face& face : _faces[life]) living.insert(face.service);
  std::vector<Service*> services;
  for (Service& service : _services) services.push_back(&service);
  std::ranges::stable_sort(services, {}, &Service::order);
  for (size_t index = 0; index < services.size(); ++index) {
    Service& service = *services[index];
    if (service.made.object || service.isTransient || !(service.atStart || living.count(&service))) continue;
    Use({&service, nullptr, [](void* object) { return object; }}, {});
    while (services.size() < _services.size())
      services.push_back(&_services[services.size()]);  // bound just now
  }
  for (size_t index = 0; index < _injections.size(); ++index) _injections[index](*this);
  _injections.clear();
}

template <class Operation>
void Container::Run(void (Operation::*call)(), const bool& going) {
  const std::vector<Face>& faces = _faces[&kType<Operation>];
  for (size_t index = 0; index < faces.size() && going; ++index) {
    const Face face = faces[index];
    if (!face.service->made) continue;
    try {
      (static_cast<Operation*>(face.cast(face.service->made.object))->*call)();
    } catch (const std::exception& error) {
      LogException(face.service->type->Name(), error);
    }
  }
}

void Container::Initialize() {
  std::vector<Face>& faces = _faces[&kType<IInitializable>];
  std::stable_partition(faces.begin(), faces.end(),
                        [](const Face& face) { return face.service->initializeFirst; });
  Run(&IInitializable::Initialize, _ticking);
}
void Container::Tick() { Run(&ITickable::Tick, _ticking); }
void Container::LateTick() { Run(&ILateTickable::LateTick, _ticking); }
void Container::FixedTick() { Run(&IFixedTickable::FixedTick, _ticking); }

void Container::Dispose() {
  if (_disposed) return;
  _ticking = false;
  Run(&IDisposable::Dispose, kAlways);
  Run(&ILateDisposable::LateDispose, kAlways);
  _disposed = true;
}

}  // namespace engine
