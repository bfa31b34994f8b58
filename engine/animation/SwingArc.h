#pragma once
#include <array>
#include <map>

#include "engine/animation/TrailInfo.h"
#include "engine/render/seen/Drawn.h"

namespace engine {

class Animator;
class ModelView;

// The light that a swung weapon leaves in the air. It stands beside the model that carries the weapon:
//   <ModelView model="monsters/goblin_melee"/><SwingArc weapon="blade"/>
// and is seen while the animator above it plays a clip that shows a trail.
class SwingArc : public Drawn, public WeaponEdge {
 public:
  float life = 0.2f;  // seconds
  Colour inner = Colour::FromHex("#5A6A90"), outer = Colour::FromHex("#D8DEE6");
  float strength = 1.4f;         // at its outer border
  Colour tint = colours::clear;  // its alpha is the share by which the own colours give way

  static void Describe(Description<SwingArc>& d);
  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void Draw(DrawList& list) override;

 private:
  struct Point {
    Vector3 inner, outer;
    double time;
  };

  void Take(const Clip* clip);
  void Follow(float until);
  void Add(const Point& point);

  Ref<Animator> animator;
  Ref<ModelView> view;

  const Model* model = nullptr;
  std::map<const Clip*, TrailInfo> trails;  // of this model, read when a clip is first played
  const TrailInfo* trail = nullptr;         // of the clip that is played
  const Clip* clip = nullptr;
  float time = 0;  // share of the clip that has passed
  Matrix place;    // where the model stood then

  std::array<Point, 128> points;  // the last ones, in a ring
  size_t first = 0, count = 0;
};

}  // namespace engine
