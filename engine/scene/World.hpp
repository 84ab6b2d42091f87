// All objects of the running program, and the parts of a frame that run their callbacks.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Object.hpp"

namespace engine {

class World {
 public:
  /// The objects at the top of the scene, in order; those that outlive scenes come first.
  static const std::vector<Object*>& Roots();
  static Object* FindById(int id);

  // Searches go through the tree from top to bottom, in the same order every time. They may well find
  // nothing.
  template <class T>
  static T* Find(Search search = Search::Active) {
    for (const Object* root : Roots())
      if (root->IsActiveItself() || search == Search::InactiveToo)
        if (T* found = root->FindBelow<T>(search)) return found;
    return nullptr;
  }
  template <class T>
  static std::vector<T*> FindAll(Search search = Search::Active) {
    std::vector<T*> all;
    for (const Object* root : Roots())
      if (root->IsActiveItself() || search == Search::InactiveToo)
        for (T* found : root->FindAllBelow<T>(search)) all.push_back(found);
    return all;
  }
  static Object* FindByName(std::string_view name, Search search = Search::Active);
  static Object* FindByTag(std::string_view tag);  // only active objects
  static std::vector<Object*> FindAllByTag(std::string_view tag);
  static void Each(const std::function<void(Object&)>& visit, Search search = Search::Active);
  /// Visits every object, those of templates too, in no order.
  static void EachInMemory(const std::function<void(const Object&)>& visit);

  // The parts of a frame, called by the frame loop in the order that it lays down.
  static void FrameCallbacks();  // `OnStarted` of new components comes first
  static void LateFrameCallbacks();
  static void EndFrame();  // frees destroyed objects
  /// Starts objects that were made asleep. All components are created before the first is enabled.
  static void Wake(const std::vector<Ref<Object>>& objects);
  /// Ends every object that doesn't outlive its scene. With `all` it ends the others, too.
  static void Clear(bool all = false);

  static class Routines& Routines();

 private:
  friend class Component;
  friend class Object;

  enum List { Frame, LateFrame, Starting };
  struct State;
  static State& Now();
  static void Register(Component& component);
  static void Unregister(Component& component);
  static void Enlist(Component& component, List list);
  static void Run(List list, void (Component::*callback)());
  static void End(Object& object);
  static void MarkEnding(Object& object);
  static void TellOfEnd(Object& object);
  static void Free(Object& object);
  static void EndComponent(Component& component);
};

}  // namespace engine
