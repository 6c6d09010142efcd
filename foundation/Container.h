#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <typeindex>

// Owns the app's single models. Each is made when it is first asked for, and lives as long as the app. Safe from any
// thread once everything is registered.
class Container {
 public:
  static Container& instance() {
    static Container container;
    return container;
  }

  // Who asks for an Interface gets the one Implementation. Throws when another was registered for it before.
  template <class Interface, class Implementation>
  void RegisterSingleton() {
    auto get = [this]() -> void* { return static_cast<Interface*>(&GetOrMake<Implementation>()); };
    std::lock_guard lock(mutex);
    if (!singletonInterfaces.emplace(typeid(Interface), get).second) {
      throw std::logic_error(std::string("Registered twice: ") + typeid(Interface).name());
    }
  }
  // Throws when nothing is registered for it.
  template <class Interface>
  Interface& GetInstance() {
    std::lock_guard lock(mutex);
    auto get = singletonInterfaces.find(typeid(Interface));
    if (get == singletonInterfaces.end())
      throw std::logic_error(std::string("Not registered: ") + typeid(Interface).name());
    return *static_cast<Interface*>(get->second());
  }
  // For what has no interface of its own and needs no registration.
  template <class T>
  T& GetOrMake() {
    std::lock_guard lock(mutex);
    std::shared_ptr<void>& singleton = singletons[typeid(T)];
    if (!singleton) singleton = std::make_shared<T>();
    return *static_cast<T*>(singleton.get());
  }

  // Forgets everything, so that the next test begins with models that know nothing.
  void Clear() {
    std::lock_guard lock(mutex);
    singletons.clear();
    singletonInterfaces.clear();
  }

 private:
  // A model may ask for others while it is made.
  std::recursive_mutex mutex;
  std::map<std::type_index, std::shared_ptr<void>> singletons;
  std::map<std::type_index, std::function<void*()>> singletonInterfaces;
};
