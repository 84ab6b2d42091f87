// Who touches whom, and who hears of it.
#include "engine/physics/PhysicsWorld.hpp"

namespace engine {
namespace {

constexpr float kNear = 0.02f;  // solid things this close count as touching: bodies rest with a small gap

}  // namespace

bool PhysicsWorld::IsHeard(const CollisionPart& one, const CollisionPart& other) {
  if (one.body && one.body == other.body) return false;
  if (&one.collider.Owner() == &other.collider.Owner()) return false;
  const bool trigger = one.group == Trigger || other.group == Trigger;
  constexpr auto kBit = [](CallbackKind kind) { return static_cast<unsigned>(kind); };
  const unsigned callbacks = trigger ? kBit(CallbackKind::TriggerEnter) | kBit(CallbackKind::TriggerStay) |
                                           kBit(CallbackKind::TriggerLeave)
                                     : kBit(CallbackKind::ContactBegin) | kBit(CallbackKind::ContactEnd);
  const auto hears = [&](const Object& object) {
    for (const auto& component : object.Components())
      if (component->Type().callbacks & callbacks) return true;
    return false;
  };
  for (const CollisionPart* part : {&one, &other})
    if (hears(part->collider.Owner()) || (part->body && hears(part->body->Owner()))) return true;
  return false;
}

void PhysicsWorld::FindContacts() {
  enum { Unknown, Apart, Touching };
  btBroadphasePairArray& pairs = _broadphase.getOverlappingPairCache()->getOverlappingPairArray();
  for (int index = 0; index < pairs.size(); ++index) {
    int& state = pairs[index].m_internalTmpValue;  // free for the game's use, and 0 for a new pair
    CollisionPart* one = PartOf(*pairs[index].m_pProxy0);
    CollisionPart* other = PartOf(*pairs[index].m_pProxy1);
    if (!one || !other) continue;
    if (!IsHeard(*one, *other)) {
      state = Unknown;
      continue;
    }
    const bool trigger = one->group == Trigger || other->group == Trigger;
    if (one->order > other->order) std::swap(one, other);
    const Pair pair{one->order, other->order};
    std::optional<Meeting> meeting;
    if (state == Unknown || one->movedAt == _step || other->movedAt == _step) {
      if (!trigger) meeting = Meet(*one->proxy, *other->proxy, kNear);
      state = meeting || (trigger && AreTouching(*one->proxy, *other->proxy)) ? Touching : Apart;
    }
    if (state == Apart) continue;
    const auto [contact, isNew] = _contacts.try_emplace(pair);
    contact->second.seen = _step;
    if (!isNew) continue;
    contact->second.trigger = trigger;
    if (meeting) contact->second.point = meeting->point;
    for (const int side : {0, 1}) {
      const CollisionPart& part = side ? *other : *one;
      contact->second.colliders[side] = &part.collider;
      if (part.body && &part.body->Owner() != &part.collider.Owner())
        contact->second.bodies[side] = part.body->Owner();
    }
  }
}

void PhysicsWorld::TellContacts() {
  std::vector<Pair> ended, begun, staying;
  for (auto& [pair, contact] : _contacts) {
    if (contact.seen != _step - 1)
      ended.push_back(pair);
    else if (!contact.told)
      begun.push_back(pair);
    else if (contact.trigger)
      staying.push_back(pair);
  }
  for (const Pair& pair : ended) End(pair);
  const auto tell = [this](const Pair& pair, Event event) {
    const auto contact = _contacts.find(pair);
    if (contact == _contacts.end()) return;  // an earlier callback ended it
    Tell(pair, ContactPair(contact->second), event);
  };
  for (const Pair& pair : begun) tell(pair, Event::Begin);
  for (const Pair& pair : staying) tell(pair, Event::Stay);
}

void PhysicsWorld::End(const Pair& pair) {
  const auto ended = _contacts.extract(pair);  // before the callbacks, which may end the contact, too
  if (ended) Tell(pair, ended.mapped(), Event::End);
}

void PhysicsWorld::EndContacts(const CollisionPart& part) {
  std::vector<Pair> pairs;
  for (const auto& [pair, contact] : _contacts)
    if (pair.first == part.order || pair.second == part.order) pairs.push_back(pair);
  for (const Pair& pair : pairs) End(pair);
}

void PhysicsWorld::Tell(const Pair& pair, const ContactPair& contact, Event event) {
  constexpr CallbackKind kTriggerKinds[] = {CallbackKind::TriggerEnter, CallbackKind::TriggerStay,
                                            CallbackKind::TriggerLeave};
  const CallbackKind kind = contact.trigger         ? kTriggerKinds[static_cast<int>(event)]
                            : event == Event::Begin ? CallbackKind::ContactBegin
                                                    : CallbackKind::ContactEnd;
  for (int side = 0; side < 2; ++side) {
    if (event == Event::End && side >= contact.told) return;  // this side never heard of the beginning
    if (event == Event::Begin)
      if (const auto known = _contacts.find(pair); known != _contacts.end()) known->second.told = side + 1;
    Collider& own = *contact.colliders[side];
    Collider& other = *contact.colliders[1 - side];
    const auto call = [&](Component& component) {
      if (event != Event::End && !_contacts.contains(pair)) return;  // ended by an earlier callback
      switch (kind) {
        case CallbackKind::TriggerEnter:
          return component.OnTriggerEnter(other);
        case CallbackKind::TriggerStay:
          return component.OnTriggerStay(other);
        case CallbackKind::TriggerLeave:
          return component.OnTriggerLeave(other);
        case CallbackKind::ContactBegin:
          return component.OnContactBegin({&own, &other, contact.point});
        default:
          return component.OnContactEnd({&own, &other, contact.point});
      }
    };
    own.Owner().Tell(kind, call);
    if (Object* const body = contact.bodies[side]) body->Tell(kind, call);
  }
}

}  // namespace engine
