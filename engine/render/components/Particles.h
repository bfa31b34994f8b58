#pragma once
#include "engine/render/components/Drawable.h"
#include "engine/render/components/Playable.h"

namespace engine {

// Emits many short-lived sprites: sparks, dust, flames or smoke. A pair of numbers is a range, from which each particle
// picks its own value. Once emitted, particles move through the world independently of the object.
class Particles : public Drawable, public Playable {
 public:
  // Emission
  bool playOnEnable = true;  // start when the object is enabled
  int burst = 0;             // number of particles emitted immediately at the start
  float rate = 0;            // particles per second
  float duration = 0;        // seconds of emission; 0 means unlimited
  bool prewarmed = false;    // starts as if it had been playing for a while
  Vector2 life{0.5f, 0.5f};

  // Position and movement
  Vector3 area;            // particles start anywhere in a box of this size, centred on the object
  Vector3 direction = up;  // in the object's own space
  float spread = 0;        // maximum angle off that direction, in degrees; 180 means all directions
  Vector2 speed;
  float drag = 0;        // speed decays by exp(-drag * seconds)
  Vector3 acceleration;  // in world space

  // Appearance
  SpriteKind kind = SpriteKind::Facet;
  Vector2 size{0.1f, 0.1f};
  float length = 1;                             // height divided by width
  float growth = 1;                             // size at the end of life, relative to the start
  bool alongVelocity = false;                   // stretch along the direction of movement
  Vector2 turn;                                 // initial angle, in degrees
  Vector2 spin;                                 // degrees per second
  std::vector<Colour> colours{colours::white};  // each particle picks one
  Colour endColour = colours::clear;            // colour at the end of life; clear means that it doesn't change
  float strength = 1;
  bool alphaBlended = false;         // cover what is behind, like smoke, instead of adding light
  float fadeIn = 0, fadeOut = 0.5f;  // fractions of the lifetime

  static void Describe(Description<Particles>& d);
  void OnEnable() override;
  void OnUpdate() override;
  void Draw(DrawList& list) override;

  void Play() override;                       // restarts with the initial burst
  void Stop() override { emitting = false; }  // existing particles live on
  void Clear() override { particles.clear(); }
  bool Alive() const { return emitting || !particles.empty(); }

 private:
  struct Particle {
    double born;
    float life;
    Vector3 start, velocity;
    float size, turn, spin;
    Colour colour;  // in linear colour space
    uint32_t number;
  };

  void Emit(double time);

  std::vector<Particle> particles;
  uint32_t emitted = 0;  // number of particles so far
  bool emitting = false;
  double started = 0;
  double nextEmission = 0;
};

}  // namespace engine
