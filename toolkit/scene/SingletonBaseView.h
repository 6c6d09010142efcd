#pragma once

#include "engine/core/Component.h"

// The one view of its class in the present scenes. Whoever comes second stays, but is switched off.
template <class T>
class SingletonBaseView : public Component {
 public:
  // None when there is none.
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
