#pragma once
#include "engine/render/seen/Drawn.h"
#include "engine/render/seen/Playable.h"

namespace engine {

// Many short-lived sprites: sparks, dust, flames, smoke. Pairs of numbers are the least and the most; each particle
// draws its own between them. Born, a particle goes its way in the world, whatever becomes of the object.
class Particles : public Drawn, public Playable {
 public:
  // When
  bool plays = true;     // starts with its object
  int burst = 0;         // born at once at the start
  float rate = 0;        // born a second
  float duration = 0;    // of the births, in seconds; 0: without end
  bool settled = false;  // begins as if it had played for long
  Vector2 life{0.5f, 0.5f};

  // Where, and how they move
  Vector3 area;            // born anywhere in a box of this size about the object
  Vector3 direction = up;  // in the object's own space
  float spread = 0;        // degrees off that direction; 180: everywhere
  Vector2 speed;
  float drag = 0;  // the share of speed lost a second, at first
  Vector3 pull;    // acceleration, in the world

  // How they look
  SpriteKind kind = SpriteKind::Facet;
  Vector2 size{0.1f, 0.1f};
  float length = 1;                             // height against width
  float growth = 1;                             // size at the end of life against the start
  bool alongWay = false;                        // its height follows its movement
  Vector2 turn;                                 // degrees at birth
  Vector2 spin;                                 // degrees a second
  std::vector<Colour> colours{colours::white};  // one of them
  Colour later = colours::clear;                // if given, the colour towards the end of life
  float strength = 1;
  bool covers = false;               // smoke lies over things, light is added to them
  float fadeIn = 0, fadeOut = 0.5f;  // shares of life

  static void Describe(Description<Particles>& d);
  void OnEnable() override;
  void OnUpdate() override;
  void Draw(DrawList& list) override;

  void Play() override;                       // anew, from its first burst
  void Stop() override { emitting = false; }  // no more are born; who lives stays
  void Clear() override { particles.clear(); }
  bool Alive() const { return emitting || !particles.empty(); }

 private:
  struct Particle {
    double born;
    float life;
    Vector3 start, velocity;
    float size, turn, spin;
    Colour colour;  // linear
  };

  void Bear(double when);

  std::vector<Particle> particles;
  bool emitting = false;
  double started = 0;
  double due = 0;  // when the next is born
};

}  // namespace engine
