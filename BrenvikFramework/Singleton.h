#pragma once

#include "engine/core/World.h"

// A component of which there is only one, for the whole run. A second one destroys its own object.
//
// Derived classes that override OnCreate must call this one first.
template <class T>
class Singleton : public Component {
 public:
  // Null while there is none: this neither searches for it nor makes one.
  static T* Instance() {
    if (!instance) EngineLog::Warning("Singleton not found! I'm continuing anyway.");
    return instance.Get();
  }
  static bool IsCreato() { return bool(instance); }

  void OnCreate() override {
    if (instance && instance != static_cast<T*>(this)) {
      Object().Destroy();
      return;
    }
    instance = static_cast<T*>(this);
    World::Get().KeepWhenUnloaded(Object().Parent() ? *Object().Parent() : Object());
  }

 protected:
  static inline Ref<T> instance;
};

// A singleton that is made when it is first asked for, on an object with the class's name.
template <class T>
class SingletonIstanziabile : public Singleton<T> {
 public:
  static T* Instance() {
    if (!Singleton<T>::instance) {
      T* present = World::Get().FindFirst<T>();
      Singleton<T>::instance =
          present ? present : &World::Get().AddObject(std::string(TypeName(typeid(T)))).template Add<T>();
    }
    return Singleton<T>::instance.Get();
  }
};
