#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <typeindex>

// Owns the app's singletons. Each is created when it is first needed, and exists as long as the app. Can be used on any
// thread once everything is registered.
class Container {
 public:
  static Container& instance() {
    static Container container;
    return container;
  }

  // Registers the Implementation that is returned for an Interface. Throws if there is already one.
  template <class Interface, class Implementation>
  void RegisterSingleton() {
    auto get = [this]() -> void* { return static_cast<Interface*>(&GetOrMake<Implementation>()); };
    std::lock_guard lock(mutex);
    if (!singletonInterfaces.emplace(typeid(Interface), get).second) {
      throw std::logic_error(std::string("Registered twice: ") + typeid(Interface).name());
    }
  }
  // Throws if nothing is registered for the Interface.
  template <class Interface>
  Interface& GetInstance() {
    std::lock_guard lock(mutex);
    auto get = singletonInterfaces.find(typeid(Interface));
    if (get == singletonInterfaces.end())
      throw std::logic_error(std::string("Not registered: ") + typeid(Interface).name());
    return *static_cast<Interface*>(get->second());
  }
  // For classes without a separate interface, which need no registration.
  template <class T>
  T& GetOrMake() {
    std::lock_guard lock(mutex);
    std::shared_ptr<void>& singleton = singletons[typeid(T)];
    if (!singleton) singleton = std::make_shared<T>();
    return *static_cast<T*>(singleton.get());
  }

  // Removes everything, so that the next test starts with new models.
  void Clear() {
    std::lock_guard lock(mutex);
    singletons.clear();
    singletonInterfaces.clear();
  }

 private:
  // Recursive, as the constructor of a model may request others.
  std::recursive_mutex mutex;
  std::map<std::type_index, std::shared_ptr<void>> singletons;
  std::map<std::type_index, std::function<void*()>> singletonInterfaces;
};
