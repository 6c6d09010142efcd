#pragma once

#include "engine/draw/Particles.h"
#include "toolkit/scene/Pool.h"

// Plays one effect at many places, with copies that are reused.
class ParticleSystemPool {
 public:
  ParticleSystemPool() = default;
  // New copies are placed below the owner, or below `parentTransform`.
  ParticleSystemPool(Component& owner, Particles& effect, SceneObject* parentTransform = nullptr)
      : pool(owner, effect, parentTransform) {}

  // The copy returns to the pool after `autoDestroyAfter` seconds.
  Particles& PlayEffect(Vec3 pos, float autoDestroyAfter, SceneObject* parent = nullptr) {
    return pool.Instantiate(pos, {.autoDestroyAfter = autoDestroyAfter, .doIfReusing = PlayAgain, .parent = parent});
  }
  void TrulyDestroyAll() { pool.TrulyDestroyAll(); }

 private:
  static void PlayAgain(Particles& effect) {
    effect.Clear();
    effect.Play();
  }

  Pool<Particles> pool;
};
