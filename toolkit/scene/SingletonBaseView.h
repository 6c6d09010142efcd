#pragma once

#include "engine/core/Component.h"

// The only active view of its class in the loaded scenes. A second one is disabled, but not destroyed.
template <class T>
class SingletonBaseView : public Component {
 public:
  // Null if there is none.
  static T* Instance() { return instance.Get(); }

  void OnCreate() override {
    if (instance) {
      SetEnabled(false);
    } else {
      instance = static_cast<T*>(this);
    }
  }

 private:
  static inline Ref<T> instance;
};
