// COMPONENT(Lamp) in Lamp.cpp makes the class known by name, so that templates can ask for it.
#pragma once

#include <algorithm>

#include "engine/base/Color.hpp"
#include "engine/container/Inject.hpp"
#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

#define COMPONENT(Class) COMPONENT_LINE(Class, __COUNTER__)
#define COMPONENT_LINE(Class, number) COMPONENT_NAMED(Class, number)
#define COMPONENT_NAMED(Class, number) \
  [[maybe_unused]] static const bool component##number = ::engine::Describe<Class>::Add(#Class);

namespace engine {

/// Tells which component or object of a copy was made from which of the original.
struct Twins {
  template <class T>
  using Pairs = std::vector<std::pair<const T*, T*>>;
  Pairs<Component> components;
  Pairs<Object> objects;

  /// Has to run before `Of`, once all pairs are there.
  void Sort();
  Component* Of(const Component* original) const { return Find(components, original); }
  Object* Of(const Object* original) const { return Find(objects, original); }

 private:
  template <class T>
  static T* Find(const Pairs<T>& pairs, const T* original) {
    const auto twin = std::ranges::lower_bound(pairs, original, std::less(), &Pairs<T>::value_type::first);
    return twin != pairs.end() && twin->first == original ? twin->second : nullptr;
  }
};

/// Points a reference into the copy, if it pointed into the original.
template <class T>
void MendReference(const Twins& twins, Ref<T>& reference) {
  T* const old = reference.Get();
  if (!old) return;
  if constexpr (std::is_same_v<T, Object>) {
    if (Object* const twin = twins.Of(old)) reference = twin;
  } else {
    if (Component* const twin = twins.Of(dynamic_cast<const Component*>(old))) reference = CastTo<T>(*twin);
  }
}

struct Mender {
  const Twins& twins;

  template <class T>
  void operator()(const char*, T& field) {
    Mend(field);
  }
  template <class T>
  void Mend(Ref<T>& reference) {
    MendReference(twins, reference);
  }
  template <class T>
  void Mend(std::vector<T>& list) {
    if constexpr (std::is_class_v<T>)
      for (T& item : list) Mend(item);
  }
  template <class T>
  void Mend(std::optional<T>& value) {
    if (value) Mend(*value);
  }
  template <class T>
  void Mend(T& value) {
    if constexpr (std::is_class_v<T> && requires { EachField(*this, value); }) EachField(*this, value);
  }
};

/// Fills each field of a record from the same place in another.
struct FieldCopier {
  std::ptrdiff_t way;  // in bytes, from the filled record to the copied one

  template <class T>
  void operator()(const char*, T& field) {
    field = *reinterpret_cast<const T*>(reinterpret_cast<const char*>(&field) + way);
  }
};

/// References are written as paths: "Panel/Yes" is looked for below the object of the field, then below its
/// parents. "." is that object itself, "" the root of the whole template.
Object* FindReferenced(JsonReader& reader, const std::string& path);

template <class T>
void ReadValue(JsonReader& reader, Ref<T>& reference) {
  reference = nullptr;
  std::string path;
  reader.Take(path);
  Object* const object = reader.IsNone() ? nullptr : FindReferenced(reader, path);
  if (!object) return;
  if constexpr (std::is_same_v<T, Object>) {
    reference = object;
  } else {
    reference = object->Find<T>();
    if (!reference) reader.Complain("an object with a " + ReadableName(typeid(T)));
  }
}

template <class T>
struct Describe {
  static bool Add(const char* name) {
    return ComponentType::Add(
        {name, &typeid(T), sizeof(T), CallbackKinds(), Make, Read, Copy, Mend, Inject, Call, Numbers});
  }

 private:
  static std::unique_ptr<Component> Make() { return std::make_unique<T>(); }

  static void Read(JsonReader& reader, Component& component) {
    if constexpr (requires { EachField(reader, static_cast<T&>(component)); })
      EachField(reader, static_cast<T&>(component));
  }
  static void Copy(Component& from, Component& to) {
    FieldCopier copier{reinterpret_cast<char*>(&from) - reinterpret_cast<char*>(&to)};
    if constexpr (requires { EachField(copier, static_cast<T&>(to)); })
      EachField(copier, static_cast<T&>(to));
  }
  static void Mend(const Twins& twins, Component& component) {
    Mender mender{twins};
    if constexpr (requires { EachField(mender, static_cast<T&>(component)); })
      EachField(mender, static_cast<T&>(component));
  }
  static void Inject(Container& container, Component& component) {
    InjectInto(container, static_cast<T&>(component));
  }

  struct Caller {
    std::string_view wanted;
    const CallArgument& argument;
    bool called = false;

    template <class Owner, class Class, class... Parameters>  // Owner: T or the base that has the operation
    void operator()(const char* name, Owner& component, void (Class::*operation)(Parameters...)) {
      if (called || wanted != name) return;
      called = true;
      if constexpr (sizeof...(Parameters) == 0)
        (component.*operation)();
      else
        (component.*operation)(Convert<std::decay_t<Parameters>>()...);
    }
    template <class Parameter>
    Parameter Convert() const {
      if constexpr (std::is_same_v<Parameter, std::string>) {
        const auto* text = std::get_if<std::string>(&argument);
        return text ? *text : std::string();
      } else {
        if (const auto* yes = std::get_if<bool>(&argument)) return static_cast<Parameter>(*yes);
        const auto* number = std::get_if<double>(&argument);
        return number ? static_cast<Parameter>(*number) : Parameter{};
      }
    }
  };
  static bool Call(Component& component, std::string_view operation, const CallArgument& argument) {
    Caller caller{operation, argument};
    if constexpr (requires { EachOperation(caller, static_cast<T&>(component)); })
      EachOperation(caller, static_cast<T&>(component));
    return caller.called;
  }

  struct NumberFinder {
    std::string_view wanted;
    std::span<float> found;

    template <class Field>
    void operator()(const char* name, Field& field) {
      if (wanted != name) return;
      if constexpr (std::is_same_v<Field, float>)
        found = {&field, 1};
      else if constexpr (std::is_same_v<Field, Color>)
        found = {&field.r, 4};
      else if constexpr (std::is_same_v<Field, glm::vec2>)
        found = {&field.x, 2};
      else if constexpr (std::is_same_v<Field, glm::vec3>)
        found = {&field.x, 3};
    }
  };
  static std::span<float> Numbers(Component& component, std::string_view field) {
    NumberFinder finder{field, {}};
    if constexpr (requires { EachField(finder, static_cast<T&>(component)); })
      EachField(finder, static_cast<T&>(component));
    return finder.found;
  }

  static constexpr unsigned CallbackKinds() {
    // Without an override `&T::OnFrame` is a member of Component. With a private override the expression is
    // invalid, which also counts as overridden.
#define CALLBACK(name, ...)                                             \
  (requires {                                                           \
    { &T::On##name } -> std::same_as<void (Component::*)(__VA_ARGS__)>; \
  }                                                                     \
       ? 0u                                                             \
       : static_cast<unsigned>(CallbackKind::name))
    return CALLBACK(Frame) | CALLBACK(LateFrame) | CALLBACK(Moved) | CALLBACK(TriggerEnter, Collider&) |
           CALLBACK(TriggerStay, Collider&) | CALLBACK(TriggerLeave, Collider&) |
           CALLBACK(ContactBegin, const Contact&) | CALLBACK(ContactEnd, const Contact&) |
           CALLBACK(PointerDown, PointerEvent&) | CALLBACK(PointerUp, PointerEvent&) |
           CALLBACK(Click, PointerEvent&) | CALLBACK(DragBegin, PointerEvent&) |
           CALLBACK(Drag, PointerEvent&) | CALLBACK(DragEnd, PointerEvent&);
#undef CALLBACK
  }
};

}  // namespace engine
