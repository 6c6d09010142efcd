#pragma once

#include <deque>

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/TableTennis/ControllerPingPong.h"

namespace PingPong {

class Pallina;

// A paddle, which follows a finger or, for the computer, the ball.
class Racchetta : public Component {
 public:
  // The shot that it gives the ball: all from -1 to 1.
  struct Parametri {
    // Bends the flight to the right.
    float spin = 0;
    // Aims to the right.
    float direzione = 0;
    // Towards the other half: faster and deeper.
    float potenza = 0;
  };

  // ---- Set in the scene ----

  Player giocatore = Player::RED;
  Ref<ControllerPingPong> controllerLivello;
  Ref<Pallina> pallina;
  // What is seen of it. It leans outwards, by so many degrees for each unit from the middle.
  Ref<SceneObject> figure;
  float lean = 0;
  float altezzaRacchetta = 0;
  // The part of its way to the finger that it goes in a frame.
  float lerpVelocitaRacchetta = 0.5f;
  // The part of its way that the strongest computer goes in a physics step; drawn anew at each of its hits.
  float velocitaCPU = 2;
  Vec2 intervalloVelocitaCPU;

  // ---- The match ----

  bool CPU = false;
  Parametri parametri;

  void OnKeep(Tocco& tocco);
  void OnRelease();
  // Whether it has passed over this place since its last physics step.
  bool HasPassed(Vec3 place) const;
  // Chooses the computer's shot, and how well it will stand for the next one.
  void CPUCaso();

  void OnFirstFrame() override { oldPosizione = Object().Position(); }
  void OnPhysicsStep() override;
  void OnAfterFrame() override;

 private:
  // Where the finger was at a time.
  struct Sample {
    double time;
    Vec3 place;
  };

  // 1 for the south, where a push along z goes towards the other half.
  float Forward() const { return giocatore == Player::RED ? 1 : -1; }
  Vec3 MeasureShot(Vec3 finger);
  Vec3 PosizionePallinaCPU() const;

  std::deque<Sample> listaSampleVettoriTiro;
  Vec3 oldPosizione;
  Vec3 offsetCasualeCPU;
};

}  // namespace PingPong
