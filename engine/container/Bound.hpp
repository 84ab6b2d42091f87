// A service names each collaborator once, where it keeps it, and so do its bases and parts:
//   Sun& _sun = engine::Bound();                   must be bound
//   MusicPlayer* _music = engine::Bound();         may be none
//   Ref<DaysView> _view = engine::Bound();         must be bound, and may end before the service
//   All<IHud> _panels = engine::Bound();           everything bound as an IHud, in binding order
//   CellContainer& _belt = engine::Bound("Belt");  the one bound under that id
//   Container& _scene = engine::Bound();           the container itself, to make and inject things later
// Its constructor names what it needs only there: `engine::Bound<Show>().Listen(this, &Alerts::OnShow)`.
#pragma once

#include <type_traits>
#include <vector>

#include "engine/base/Ref.hpp"
#include "engine/base/Type.hpp"

namespace engine {

/// Every service bound as a T, those of the outer container first, each in binding order. May be empty.
template <class T>
struct All : std::vector<T*> {};

/// Whether a T can be bound itself. An `All` only collects what is bound.
template <class T>
inline constexpr bool kIsService = std::is_class_v<T>;
template <class T>
inline constexpr bool kIsService<All<T>> = false;
template <class T>
inline constexpr bool kIsService<const All<T>> = false;

/// What `Bound` returns. It turns into the type of the member that it is assigned to.
class Collaborator {
 public:
  explicit Collaborator(const char* id) : _id(id) {}

  template <class T>
  requires kIsService<T>
  operator T&() const { return *static_cast<T*>(Find(kType<std::remove_const_t<T>>, true)); }
  template <class T>
  requires kIsService<T>
  operator T*() const { return static_cast<T*>(Find(kType<std::remove_const_t<T>>, false)); }
  template <class T>
  operator Ref<T>() const {
    return operator T&();
  }
  template <class T>
  operator All<T>() const {
    All<T> services;
    for (void* service : FindAll(kType<T>)) services.push_back(static_cast<T*>(service));
    return services;
  }

 private:
  void* Find(const Type& type, bool needed) const;
  std::vector<void*> FindAll(const Type& type) const;

  const char* _id;
};

/// Finds a collaborator of the service that is being made. Raises a BindingError when no service is being
/// made, or when nothing is bound that must be.
inline Collaborator Bound(const char* id = "") { return Collaborator(id); }
template <class T>
requires std::is_class_v<T> T& Bound(const char* id = "") { return Collaborator(id); }
/// `Bound<Movement*>()` may be none.
template <class T>
requires std::is_pointer_v<T> T Bound(const char* id = "") { return Collaborator(id); }

}  // namespace engine
