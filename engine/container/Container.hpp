// Dependency injection: a container makes the services of one scene, or of the whole run, and hands them to
// each other. A service names its collaborators as engine/container/Bound.hpp shows. The order of binding is
// also that of `Initialize`, ticks and disposal, unless `SetExecutionOrder` changes it.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/container/Signal.hpp"

namespace engine {

/// Thrown when nothing, or more than one thing, is bound to what is asked for, or when a service needs itself
/// to be made. The text names the whole chain of who asked whom.
struct BindingError : std::logic_error {
  using std::logic_error::logic_error;
};

/// Who asks for a service: the asker's class, null for plain code, and the asker's container.
struct Asker {
  const std::type_info* type = nullptr;
  class Container* container = nullptr;
};

class Container {
  struct Service;
  struct Rule;

 public:
  explicit Container(Container* outer = nullptr);
  Container(const Container&) = delete;
  ~Container();  // ends its services, the last made first

  /// The details of one binding: `container.Bind<Belt, IStorage>().Id("belt").For<HudPanel>()`.
  class Binding {
   public:
    /// Only requests by this id find the service, and those for an `All`.
    Binding& Id(std::string id);
    /// Only Class and classes derived from it are given the service; the nearest class wins over the general
    /// binding.
    template <class Class>
    Binding& For() {
      return For(typeid(Class));
    }
    /// Makes the service at the container's start, not at first use. A life-cycle operation does that, too.
    Binding& AtStart();
    /// The service's `Initialize` comes before all others.
    Binding& InitializeFirst();
    /// The method of a `BindMethod` runs anew for everybody who asks.
    Binding& Transient();
    /// Runs `call` once the service is made. Whatever `call` makes or injects can already ask for the
    /// service.
    template <class T>
    Binding& Then(std::function<void(Container&, T&)> call) {
      return Then(
          [call](Container& container, void* service) { call(container, *static_cast<T*>(service)); });
    }

   private:
    friend Container;
    Binding(Service& service, Rule& rule) : _service(&service), _rule(&rule) {}
    Binding& For(const std::type_info& type);
    Binding& Then(std::function<void(Container&, void*)> call);

    Service* _service;
    Rule* _rule;
  };

  /// Binds T, made by its constructor without parameters, under its own type and under each of Contracts.
  /// Binding the same T again in this container shows the same instance under more contracts.
  template <class T, class... Contracts>
  Binding Bind() {
    return Declare<T, T, Contracts...>(Constructed<T>());
  }
  /// Binds T under Contracts, but not under its own type. Only life-cycle operations of the contracts run.
  template <class T, class... Contracts>
  Binding BindOnly() {
    return Declare<T, Contracts...>(Constructed<T>());
  }
  /// Binds an object that exists already and that somebody else owns.
  template <class T, class... Contracts>
  Binding BindInstance(T& instance) {
    return Declare<T, T, Contracts...>({[address = const_cast<std::remove_const_t<T>*>(&instance)](
                                            Container&, const Asker&) { return Lent(address); }});
  }
  /// Binds a copy of a value, such as a text meant for one class.
  template <class T>
  Binding BindValue(T value) {
    return Declare<T, T>({[value](Container&, const Asker&) { return Own(new T(value)); }});
  }
  /// Binds a method, which gets the container and who asks. It returns a `std::unique_ptr<T>`, which the
  /// container then owns, or a `T*` that belongs to somebody else. A component that has ended counts as not
  /// bound.
  template <class T, class... Contracts, class Method>
  Binding BindMethod(Method method) {
    return Declare<T, T, Contracts...>({[method](Container& container, const Asker& asker) -> Made {
      auto made = method(container, asker);
      if constexpr (std::is_pointer_v<decltype(made)>)
        return Lent(static_cast<T*>(made));
      else
        return Own(static_cast<T*>(made.release()));
    }});
  }

  /// Raises a BindingError when nothing is bound.
  template <class T>
  T& Get(const char* id = "", const Asker& asker = {}) {
    return *static_cast<T*>(Find(kType<std::remove_const_t<T>>, id, asker, true));
  }
  /// None when nothing is bound.
  template <class T>
  T* Try(const char* id = "", const Asker& asker = {}) {
    return static_cast<T*>(Find(kType<std::remove_const_t<T>>, id, asker, false));
  }
  /// Finds a service by `type`, whose class may be incomplete here, and returns it as a Contract. None when
  /// nothing is bound.
  template <class Contract>
  Contract* GetAs(const Type& type) {
    return static_cast<Contract*>(FindAs(type, kType<Contract>));
  }
  template <class T>
  All<T> GetAll(const Asker& asker = {}) {
    All<T> services;
    for (void* service : FindAll(kType<T>, asker)) services.push_back(static_cast<T*>(service));
    return services;
  }

  /// Makes a T that is bound nowhere, with its collaborators.
  template <class T>
  Owned<T> New() {
    const Asker asker{&typeid(T), this};
    const Making making(asker);
    return Owned<T>(new T());
  }

  /// Services of these classes, such as "player::Hook", are made, listed, initialized and ticked in this
  /// order, and before all others. Has to be called before the start. Needed when many files bind the
  /// services.
  void SetExecutionOrder(const std::vector<std::string>& classes);
  /// Whether a class that `SetExecutionOrder` names has been bound. False for all before the start.
  bool HasOrder(const std::string& name) const { return _taken.contains(name); }
  /// Runs `inject` when the container starts, after the services have been made.
  void QueueInjection(std::function<void(Container&)> inject);

  /// Makes the services that are due at the start, in their order, then runs the queued injections.
  void Start();
  // The calls of the frame loop. An exception is logged and ends that one service's call.
  /// Initializes the services. Stops after one that calls `Scenes::Load`, since this scene ends then.
  void Initialize();
  void Tick();
  void LateTick();
  void FixedTick();
  /// From now on no service is initialized or ticks any more, also in a tick under way.
  void EndTicks() { _ticking = false; }
  /// Ends the scene for its services. From then on the container makes nothing and ticks nobody.
  void Dispose();

  Container* Outer() const { return _outer; }

  /// While a Making lives, `Bound` finds collaborators for its asker.
  struct Making {
    explicit Making(const Asker& asker) : outer(std::exchange(now, &asker)) {}
    Making(const Making&) = delete;
    ~Making() { now = outer; }

   private:
    friend Container;
    const Asker* outer;
    static inline const Asker* now = nullptr;
  };

 private:
  friend Collaborator;

  struct Made {
    void* object = nullptr;
    void (*destroy)(void*) = nullptr;
    std::optional<Ref<Alive>> life = std::nullopt;  // of a component, which may end before the container

    explicit operator bool() const { return object && (!life || *life); }
  };
  struct Maker {
    std::function<Made(Container&, const Asker&)> make;
    const std::type_info* shared = nullptr;  // made by constructor: one instance for each class
  };
  struct Kept {
    Made made;
    Service* service;  // null if made for one asker alone
  };
  struct Face {
    Service* service;
    const Rule* rule;  // whom the binding is meant for
    void* (*cast)(void*);
  };

  static const Asker& NowMade();

  template <class T>
  static Made Own(T* object) {
    return {object, [](void* service) { Discard()(static_cast<T*>(service)); }};
  }
  template <class T>
  static Made Lent(T* object) {
    if constexpr (std::is_base_of_v<Alive, T>)
      return {object, nullptr, Ref<Alive>(object)};
    else
      return {object, nullptr};
  }
  template <class T>
  static Maker Constructed() {
    // A function pointer, so that std::function is instantiated once and not for each class.
    return {+[](Container& container, const Asker&) { return Own(container.New<T>().release()); },
            &typeid(T)};
  }

  template <class T, class... Contracts>
  Binding Declare(Maker maker) {
    static_assert(sizeof...(Contracts) > 0, "bound under no contract");
    const Binding binding = Add(kType<std::remove_const_t<T>>, std::move(maker));
    Service& service = *binding._service;
    (Show<T, Contracts>(binding), ...);
    (ShowLife<T, Contracts, IInitializable>(service), ...);
    (ShowLife<T, Contracts, ITickable>(service), ...);
    (ShowLife<T, Contracts, ILateTickable>(service), ...);
    (ShowLife<T, Contracts, IFixedTickable>(service), ...);
    (ShowLife<T, Contracts, IDisposable>(service), ...);
    (ShowLife<T, Contracts, ILateDisposable>(service), ...);
    return binding;
  }
  template <class T, class Contract>
  static void* Cast(void* object) {
    return static_cast<std::remove_const_t<Contract>*>(Back<T>(object));
  }
  template <class T, class Contract>
  void Show(const Binding& binding) {
    Show(kType<std::remove_const_t<Contract>>, {binding._service, binding._rule, Cast<T, Contract>});
  }
  template <class T, class Contract, class Operation>
  void ShowLife(Service& service) {
    if constexpr (std::is_base_of_v<Operation, Contract>)
      ShowLife(kType<Operation>, {&service, nullptr, Cast<T, Operation>});
  }
  template <class T>
  static std::remove_const_t<T>* Back(void* object) {
    return static_cast<std::remove_const_t<T>*>(object);
  }

  Binding Add(const Type& type, Maker maker);
  void Show(const Type& type, const Face& face);
  void ShowLife(const Type& type, const Face& face);
  void ApplyExecutionOrder();
  void* Use(const Face& face, const Asker& asker);
  void* Find(const Type& type, const char* id, const Asker& asker, bool needed);
  void* FindAs(const Type& type, const Type& contract);
  std::vector<void*> FindAll(const Type& type, const Asker& asker);
  template <class Operation>
  void Run(void (Operation::*call)(), const bool& going);

  std::unordered_map<std::string, int> _order;
  std::set<std::string> _taken;
  Container* _outer;
  std::deque<Service> _services;
  std::deque<Rule> _rules;
  std::vector<Kept> _kept;  // in the order of making
  std::unordered_map<const Type*, std::vector<Face>> _faces;
  std::vector<std::function<void(Container&)>> _injections;
  bool _ticking = true;
  bool _disposed = false;
};

}  // namespace engine
