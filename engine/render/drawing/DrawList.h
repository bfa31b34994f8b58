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

// Changes to a model's own appearance.
struct Look {
  Colour tint = colours::clear;  // alpha is how far it replaces the model's own colours
  float glow = 0;                // added to the model's own
  float rim = 0;                 // strength of the bright outline from behind; 1 for creatures
  float transparency = 0;        // how far it has faded out, from 0 to 1
  bool castsShadow = true;
  bool operator==(const Look&) const = default;
};

// Everything that is visible in one frame of the world. It is refilled for each frame and keeps its memory. Models must
// stay alive until the frame is drawn.
class DrawList {
 public:
  Camera camera;
  SceneLight light;
  Vector3 focus;                       // the hero's feet, where shadows and lamps matter most
  Vector3 toSecondFocus;               // offset from the focus to another point that no wall may hide
  bool transparentBackground = false;  // transparent where nothing is drawn

  std::vector<Lamp> lamps;
  std::vector<FloorMark> marks;
  std::vector<Sprite> sprites;

  void Add(const Model& model, const Matrix& transform, const Look& look = {});
  // Takes the world matrix of each part of the model.
  void Add(const Model& model, std::span<const Matrix> transforms, const Look& look = {});
  void AddTrail(std::span<const TrailPoint> points);

  // Call this after each component that has drawn itself. Later components must have higher numbers. SmoothView uses
  // them to find what the same component has drawn in another frame.
  void FinishComponent(size_t number);

  // Removes everything except camera, light and focus.
  void Clear();

  bool operator==(const DrawList&) const = default;  // equal lists give the same image

 private:
  friend class ModelDrawer;
  friend class EffectDrawer;
  friend class SmoothView;

  struct Item {
    const Model* model;
    size_t firstPart, partCount;
    Look look;
    bool operator==(const Item&) const = default;
  };
  std::span<const Matrix> PartsOf(const Item& item) const {  // the world matrix of each part
    return std::span(parts).subspan(item.firstPart, item.partCount);
  }

  // Says which component has drawn something, and which of its items, marks and so on it is.
  struct Origin {
    size_t component, index;
    auto operator<=>(const Origin&) const = default;
  };
  struct Origins {
    std::vector<Origin> items, marks, lamps, sprites, trails;
    bool operator==(const Origins&) const = default;
  };

  std::vector<Item> items;
  std::vector<Matrix> parts;
  std::vector<TrailPoint> trailPoints;
  std::vector<size_t> trailEnds;
  Origins origins;  // of each item, mark, lamp, sprite and trail, in the same order
};

}  // namespace engine
