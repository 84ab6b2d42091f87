// The parts that give a scene object its abilities. A component overrides the callbacks that it wants:
//   class Lamp : public engine::Component {
//     void OnFrame() override;
//     float Brightness = 1;
//     FIELDS(Lamp, Brightness)           // what templates set and copies take over
//     OPERATIONS(Lamp, SwitchOff)        // what animation clips call by name
//   };
// and in its source file:  COMPONENT(Lamp)
#pragma once

#include <span>
#include <variant>

#include "engine/base/Fields.hpp"
#include "engine/base/Ref.hpp"
#include "engine/scene/Routine.hpp"

namespace engine {

class Collider;
class Object;
struct ComponentType;
struct Contact;
struct PointerEvent;

/// The callbacks that only run for classes that override them, as bits.
enum class CallbackKind : unsigned {
  Frame = 1 << 0,
  LateFrame = 1 << 1,
  Moved = 1 << 2,
  TriggerEnter = 1 << 3,
  TriggerStay = 1 << 4,
  TriggerLeave = 1 << 5,
  ContactBegin = 1 << 6,
  ContactEnd = 1 << 7,
  PointerDown = 1 << 8,
  PointerUp = 1 << 9,
  Click = 1 << 10,
  DragBegin = 1 << 11,
  Drag = 1 << 12,
  DragEnd = 1 << 13,
};

class Component : public Alive {
 public:
  virtual ~Component() = default;

  Object& Owner() const { return *_owner; }
  const ComponentType& Type() const { return *_type; }
  /// Whether the component itself is switched on. A disabled one still hears triggers and contacts.
  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  /// Enabled, on an object that is active with all its parents.
  bool IsRunning() const { return _running; }

  /// Takes just this component off its object, at the end of the frame.
  void Destroy();

  /// The routine runs to its first wait at once and ends when the object is switched off or destroyed. On an
  /// object that is off it doesn't start.
  RunningRoutine Run(Routine routine);
  void StopRoutines();

 protected:
  // The callbacks, in their order. An exception is logged and ends that call alone.
  virtual void OnAuthored() {}   // once, when its template or scene has been read; may add objects
  virtual void OnCreated() {}    // when the object is made, also on an inactive one, after any `Inject`
  virtual void OnEnabled() {}    // at every switching on
  virtual void OnStarted() {}    // once, before its first frame
  virtual void OnFrame() {}      // every frame
  virtual void OnLateFrame() {}  // every frame, after everything else has moved
  virtual void OnDisabled() {}   // at every switching off, and before the end
  virtual void OnDestroyed() {}  // once, while the object is still whole
  /// The object's placement or layer has changed. Several moves are one call until the new placement is read.
  virtual void OnMoved() {}

  virtual void OnTriggerEnter(Collider&) {}
  virtual void OnTriggerStay(Collider&) {}  // every physics step
  virtual void OnTriggerLeave(Collider&) {}
  virtual void OnContactBegin(const Contact&) {}
  virtual void OnContactEnd(const Contact&) {}

  // Only for controls and colliders under the pointer. An object without the wanted callback passes the event
  // on to the nearest parent that has it.
  virtual void OnPointerDown(PointerEvent&) {}
  virtual void OnPointerUp(PointerEvent&) {}  // on the object that took the press, wherever the pointer is
  virtual void OnClick(PointerEvent&) {}      // pressed and released on the same object
  virtual void OnDragBegin(PointerEvent&) {}
  virtual void OnDrag(PointerEvent&) {}
  virtual void OnDragEnd(PointerEvent&) {}

 private:
  friend class Object;
  friend class Pointer;
  friend class TemplateLoader;
  friend class World;
  friend struct PhysicsWorld;
  friend Object& CopyAsleep(Object& original, Object* parent);
  template <class T>
  friend struct Describe;

  void Refresh();  // enables or disables as the switches now stand

  Object* _owner = nullptr;
  const ComponentType* _type = nullptr;
  int _places[3] = {-1, -1, -1};  // indices in the lists of World, -1 for none
  bool _enabled = true;
  bool _created = false;
  bool _running = false;
  bool _started = false;
  bool _ended = false;
};

/// The argument of an operation that is called by name: nothing, a switch, a number or a text.
using CallArgument = std::variant<std::monostate, bool, double, std::string>;

/// Everything that can be done with a component without knowing its class.
struct ComponentType {
  std::string name;
  const std::type_info* type;
  size_t size;
  unsigned callbacks;  // of CallbackKind
  std::unique_ptr<Component> (*make)();
  void (*read)(JsonReader& reader, Component& component);
  void (*copy)(Component& from, Component& to);
  void (*mend)(const struct Twins& twins, Component& component);  // points its references into the copy
  void (*inject)(class Container& container, Component& component);
  bool (*call)(Component& component, std::string_view operation, const CallArgument& argument);
  /// The floats of a field, to be changed in place: one, or those of a vector or colour. Empty for other
  /// fields.
  std::span<float> (*numbers)(Component& component, std::string_view field);
  size_t number = 0;  // its index among all types

  bool Has(CallbackKind kind) const { return callbacks & static_cast<unsigned>(kind); }

  /// The type with the name that COMPONENT gave it. Null for an unknown name.
  static const ComponentType* Find(std::string_view name);
  /// Throws when the class has no COMPONENT line.
  static const ComponentType& Of(const std::type_info& type);
  static bool Add(ComponentType type);
};

/// `component` as a T, which may be an interface, or none when it isn't one. The T lies at the same offset in
/// all components of a type, so only the first of them needs dynamic_cast, which takes ten times as long.
template <class T>
T* CastTo(Component& component) {
  constexpr std::ptrdiff_t kUnknown = PTRDIFF_MAX, kNone = PTRDIFF_MIN;
  static auto& places = *new std::vector<std::ptrdiff_t>;  // offsets, by the types' numbers
  const size_t number = component.Type().number;
  if (number >= places.size()) places.resize(number + 1, kUnknown);
  std::ptrdiff_t& place = places[number];
  char* const start = reinterpret_cast<char*>(&component);
  if (place == kUnknown) {
    T* const found = dynamic_cast<T*>(&component);
    place = found ? reinterpret_cast<char*>(found) - start : kNone;
  }
  return place == kNone ? nullptr : reinterpret_cast<T*>(start + place);
}

}  // namespace engine

#define OPERATIONS(Type, ...)                                                                    \
  template <class Visitor>                                                                       \
  friend void EachOperation([[maybe_unused]] Visitor& visit, [[maybe_unused]] Type& component) { \
    using Class = Type;                                                                          \
    FIELDS_EACH(OPERATIONS_VISIT, __VA_ARGS__)                                                   \
  }
#define OPERATIONS_AFTER(Base, Type, ...)                      \
  template <class Visitor>                                     \
  friend void EachOperation(Visitor& visit, Type& component) { \
    using Class = Type;                                        \
    EachOperation(visit, static_cast<Base&>(component));       \
    FIELDS_EACH(OPERATIONS_VISIT, __VA_ARGS__)                 \
  }
#define OPERATIONS_VISIT(operation) visit(#operation, component, &Class::operation);
