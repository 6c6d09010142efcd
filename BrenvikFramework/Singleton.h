#pragma once

#include "engine/core/World.h"

// The one component of its class, for the whole run. Whoever comes second destroys its own object.
//
// Deriving classes that have their own OnCreate call this one first.
template <class T>
class Singleton : public Component {
 public:
  // None when there is none yet: it is never looked for or made.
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

// A singleton that comes into being when it is first asked for, on an object with the class's name.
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
