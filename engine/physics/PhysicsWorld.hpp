// The physics library's side of colliders, bodies and queries; only sources of this folder include it.
//
// Every collider has a proxy that code moves: queries, triggers and contacts know nothing else. A free
// RigidBody has a second, rigid thing made of all its colliders' forms, which meets the solid proxies and
// other free bodies; after each step its object, and with it the proxies, take over its place.
#pragma once

#include <btBulletDynamicsCommon.h>

#include <map>

#include "engine/base/Tally.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

inline btVector3 ToBullet(const glm::vec3& v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(const glm::quat& q) { return {q.x, q.y, q.z, q.w}; }
inline glm::vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline glm::quat FromBullet(const btQuaternion& q) { return glm::quat(q.w(), q.x(), q.y(), q.z()); }
inline btTransform At(const btVector3& point) { return btTransform(btMatrix3x3::getIdentity(), point); }

struct Collider::Shape {
  std::shared_ptr<const void> triangles;  // shared by all colliders of one mesh
  std::unique_ptr<btCollisionShape> form;
  glm::vec3 center{0};   // seen from the object's place, scaled
  bool upright = false;  // keeps standing when its object leans

  static std::unique_ptr<Shape> Capsule(const Object& object, const glm::vec3& center, float radius,
                                        float height);
  btTransform PlaceOf(const Object& object) const;
};

struct CollisionPart {
  explicit CollisionPart(Collider& collider);

  Collider& collider;
  const int order;  // in which colliders were made
  std::shared_ptr<Collider::Shape> shape;
  std::unique_ptr<btRigidBody> proxy;  // null until the next `Sync`
  RigidBody* body = nullptr;
  glm::vec3 scale{0};
  int group = 0;
  int change = -1;  // index in `_changed`, or -1
  int movedAt = 0;  // the first step after its last move
  bool inUse = false;
  bool reshaped = false;
};

struct BodyPart {
  std::vector<std::shared_ptr<Collider::Shape>> shapes;
  std::unique_ptr<btCompoundShape> form;
  std::unique_ptr<btRigidBody> rigid;  // null for a body that only code moves
  glm::vec3 center{0};                 // of its mass, seen from the object
  glm::vec3 force{0};                  // for the next step
  bool rebuild = true, moved = false, writing = false;
};

/// Where two forms overlap, or nearly touch.
struct Meeting {
  glm::vec3 point, normal;  // the normal leads the first form out of the second
  float distance;           // below 0: how deep they overlap
};

struct PhysicsWorld {
  static PhysicsWorld& Now();

  void Add(CollisionPart& part);
  void Remove(CollisionPart& part);  // ends its contacts
  void Change(CollisionPart& part);  // the collider moved, or its shape or kind has changed
  void Add(RigidBody& body);
  void Remove(RigidBody& body);
  void Change(RigidBody& body);  // the body became free or kinematic, or moves in another way
  /// Brings all that changed up to date.
  void Sync();
  void Step();

  static CollisionPart& PartOf(const Collider& collider) { return *collider._part; }
  /// Null for free bodies.
  static CollisionPart* PartOf(const btBroadphaseProxy& proxy) {
    return static_cast<CollisionPart*>(
        static_cast<btCollisionObject*>(proxy.m_clientObject)->getUserPointer());
  }
  float Reach(const btVector3& from) const;  // metres, beyond which there is nothing
  /// Colliders whose bounds a box meets on its path.
  std::vector<CollisionPart*> Along(const btVector3& from, const btVector3& way, const btVector3& half);
  std::optional<physics::Hit> Raycast(CollisionPart& part, const btVector3& from, const btVector3& way) const;
  /// Where the form runs against the collider; nothing where it only slides along or moves out.
  std::optional<physics::Hit> Sweep(CollisionPart& part, btConvexShape& form, const btVector3& from,
                                    const btVector3& way) const;
  bool AreTouching(btCollisionObject& one, btCollisionObject& other);
  std::optional<Meeting> Meet(btCollisionObject& one, btCollisionObject& other, float within = 0);
  std::optional<Meeting> Meet(btCollisionShape& form, const btVector3& at, CollisionPart& part);

  void EndContacts(const CollisionPart& part);
  Counts Count() const;

 private:
  enum Group { Solid = 1, Trigger = 2, Carried = 4, Free = 8 };
  enum class Event { Begin, Stay, End };
  using Pair = std::pair<int, int>;  // the orders of two colliders
  struct ContactPair {
    Collider* colliders[2];
    Ref<Object> bodies[2];  // the bodies' objects, if not the colliders' own; they hear of the contact, too
    bool trigger;
    glm::vec3 point;
    int seen = 0;
    int told = 0;  // how many of the two know that it began
  };

  PhysicsWorld();
  static RigidBody* BodyOf(const Object& object);
  void Place(CollisionPart& part);
  void Build(CollisionPart& part);
  void TakeOut(CollisionPart& part);
  void Build(RigidBody& body);
  /// Joins the forms of the body's colliders in one, around their middle.
  void PutTogether(RigidBody& body);
  static btTransform PlaceOf(const RigidBody& body);
  void TakeOut(BodyPart& part);
  void WriteBack(RigidBody& body);
  static bool IsHeard(const CollisionPart& one, const CollisionPart& other);
  void FindContacts();
  void TellContacts();
  void Tell(const Pair& pair, const ContactPair& contact, Event event);
  void End(const Pair& pair);

  btDefaultCollisionConfiguration _configuration;
  btCollisionDispatcher _dispatcher{&_configuration};
  btDbvtBroadphase _broadphase;
  btSequentialImpulseConstraintSolver _solver;
  btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};

  std::vector<CollisionPart*> _parts;    // those in use, in the order of being switched on
  std::vector<CollisionPart*> _changed;  // null in place of those that were removed
  std::vector<RigidBody*> _bodies;
  std::map<Pair, ContactPair> _contacts;
  int _step = 1;  // index of the next step
};

}  // namespace engine
