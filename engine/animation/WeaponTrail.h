#pragma once
#include <array>
#include <map>

#include "engine/animation/TrailInfo.h"
#include "engine/render/components/Drawable.h"

namespace engine {

class Animator;
class ModelView;

// The trail of light behind a swung weapon. Add it to the object of the model that carries the weapon:
//   <ModelView model="monsters/goblin_melee"/><WeaponTrail weapon="blade"/>
// It is visible while the animator above it plays a clip that shows a trail.
class WeaponTrail : public Drawable, public WeaponEdge {
 public:
  float life = 0.2f;  // seconds
  Colour inner = Colour::FromHex("#5A6A90"), outer = Colour::FromHex("#D8DEE6");
  float strength = 1.4f;         // brightness of the outer edge; the inner one is fixed
  Colour tint = colours::clear;  // of the next swings; alpha is how far it replaces `inner` and `outer`

  static void Describe(Description<WeaponTrail>& d);
  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void Draw(DrawList& list) override;

 private:
  struct Point {
    Vector3 inner, outer;
    double time;
    Colour tint;
    bool startsSwing;
  };

  const TrailInfo& TrailOf(const Clip& played);
  void AddPath(float until);
  void Add(const Point& point);

  Ref<Animator> animator;
  Ref<ModelView> view;

  // What is playing. All of these may be null.
  const Model* model = nullptr;
  const Clip* clip = nullptr;
  const TrailInfo* trail = nullptr;         // of this clip, for this model
  std::map<const Clip*, TrailInfo> trails;  // of all clips that this model has played, because computing them is slow

  float lastProgress = 0;  // how much of the clip had played at the last update
  Matrix lastTransform;    // the model's transform at the last update

  // Ring buffer of the latest points. At up to 600 fps, it has those of at least .21 s, which must exceed `life`.
  std::array<Point, 128> points;
  size_t first = 0, count = 0;
};

}  // namespace engine
