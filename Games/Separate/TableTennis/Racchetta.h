#pragma once

#include <deque>

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/TableTennis/ControllerPingPong.h"

namespace PingPong {

class Pallina;

// A paddle, which follows a finger or, for the computer, the ball.
class Racchetta : public Component {
 public:
  // The parameters of its shot, all from -1 to 1.
  struct Parametri {
    // Bends the flight to the right.
    float spin = 0;
    // Aims to the right.
    float direzione = 0;
    // The higher it is, the faster and longer the shot.
    float potenza = 0;
  };

  // ---- Set in the scene ----

  Player giocatore = Player::RED;
  Ref<ControllerPingPong> controllerLivello;
  Ref<Pallina> pallina;
  // Its picture, and by how many degrees it leans outwards for each unit from the centre.
  Ref<SceneObject> figure;
  float lean = 0;
  float altezzaRacchetta = 0;
  // The fraction of the way to the finger that it covers in a frame.
  float lerpVelocitaRacchetta = 0.5f;
  // The fraction of the way to its target that the computer's paddle covers in a physics step at full strength. Chosen
  // at random from the interval below at each of its hits.
  float velocitaCPU = 2;
  Vec2 intervalloVelocitaCPU;

  // ---- The match ----

  bool CPU = false;
  Parametri parametri;

  void OnKeep(Tocco& tocco);
  void OnRelease();
  // Whether it has passed this position since its last physics step.
  bool HasPassed(Vec3 place) const;
  // Chooses the computer's shot, and how well it will be placed for the next one.
  void CPUCaso();

  void OnFirstFrame() override { oldPosizione = Object().Position(); }
  void OnPhysicsStep() override;
  void OnAfterFrame() override;

 private:
  // The position of the finger at a certain time.
  struct Sample {
    double time;
    Vec3 place;
  };

  // The direction along z to the other half: 1 for the player in the south, and -1 for the one in the north.
  float Forward() const { return giocatore == Player::RED ? 1 : -1; }
  Vec3 MeasureShot(Vec3 finger);
  Vec3 PosizionePallinaCPU() const;

  std::deque<Sample> listaSampleVettoriTiro;
  Vec3 oldPosizione;
  Vec3 offsetCasualeCPU;
};

}  // namespace PingPong
