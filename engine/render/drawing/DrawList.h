#pragma once
#include <span>
#include <vector>

#include "engine/render/drawing/Camera.h"
#include "engine/render/drawing/FloorMark.h"
#include "engine/render/drawing/Lamp.h"
#include "engine/render/drawing/SceneLight.h"
#include "engine/render/drawing/Sprites.h"
#include "engine/render/drawing/Trail.h"
#include "engine/render/shapes/Model.h"

namespace engine {

// What is laid over a model's own colours.
struct Look {
  Colour tint = colours::clear;  // its alpha is the share by which the own colours give way
  float glow = 0;                // added to the model's own
  float rim = 0;                 // 1 for creatures: a bright outline from behind
  float gone = 0;                // the share that one sees through
  bool castsShadow = true;
  bool operator==(const Look&) const = default;
};

// Everything that one picture of the world shows. It is filled anew for each picture and keeps its memory. Models must
// live until the picture is drawn.
class DrawList {
 public:
  Camera camera;
  SceneLight light;
  Vector3 focus;                // the hero's feet: shadows and lamps belong to what is near them
  Vector3 toSecondFocus;        // from the focus to another place that no wall may hide
  bool openBackground = false;  // where nothing stands one sees through the picture

  std::vector<Lamp> lamps;
  std::vector<FloorMark> marks;
  std::vector<Sprite> sprites;

  void Add(const Model& model, const Matrix& place, const Look& look = {});
  // One place for each part of the model, all in the world.
  void Add(const Model& model, std::span<const Matrix> parts, const Look& look = {});
  void AddTrail(std::span<const TrailPoint> points);

  // Takes everything out; camera, light and focus stay.
  void Clear();

  bool operator==(const DrawList&) const = default;  // gives the same picture

 private:
  friend class ModelDrawer;
  friend class EffectDrawer;

  struct Item {
    const Model* model;
    size_t firstPart;
    Look look;
    bool operator==(const Item&) const = default;
  };

  std::vector<Item> items;
  std::vector<Matrix> parts;
  std::vector<TrailPoint> trailPoints;
  std::vector<size_t> trailEnds;
};

}  // namespace engine
