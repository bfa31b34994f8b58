/*
 * Renders each enabled stage into an image of its own, which Output() then hands out. OnEnable()
 * and OnDisable() keep a list of stages per world, and DrawAll() walks it. For each stage, Draw()
 * fits the target to the size in pixels, then Build() has the SmoothView collect the contents
 * through DrawContents() or reuse the latest ones.
 */
#include "engine/render/components/PreviewStage.h"

#include "engine/core/PerWorld.h"
#include "engine/render/device/Screen.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

PerWorld<std::vector<PreviewStage*>> stages;

const SceneLight& StageLight() {
  static const SceneLight light{.skyStrength = 0.4f,
                                .groundStrength = 0.28f,
                                .towardsSun = {-0.5f, 1, -0.55f},
                                .sun = Colour::FromHex("#D6DEFF"),
                                .sunStrength = 1,
                                .rimStrength = 0.7f,
                                .fogStart = 1000,  // none on the stage
                                .fogEnd = 1001,
                                .exposure = 0.76f,
                                .vignette = 0,
                                .bloom = false};  // it would reveal the edges of the image
  return light;
}

}  // namespace

void PreviewStage::Describe(Description<PreviewStage>& d) {
  FIELDS(size, eye, aim, fieldOfView);
}

void PreviewStage::OnEnable() {
  stages->push_back(this);
}

void PreviewStage::OnDisable() {
  std::erase(*stages, this);
  target.reset();  // windows aren't destroyed when they close, and their images would take up a lot of memory
}

TextureRegion PreviewStage::Output() const {
  // Empty again after OnDisable(), until the next Draw() makes a new target.
  return target ? target->Output() : TextureRegion{};
}

bool PreviewStage::Contains(const Object& object) {
  return std::ranges::any_of(*stages, [&](const PreviewStage* stage) { return object.IsWithin(stage->Owner()); });
}

bool PreviewStage::DrawAll(Renderer& renderer, float progress) {
  for (PreviewStage* stage : *stages) stage->Draw(renderer, progress);
  return !stages->empty();
}

Vector2 PreviewStage::Pixels() const {
  // At 0.5 units per pixel, 400 x 500 units become 800 x 1000 pixels.
  return size / Screen::UnitsPerPixel();
}

void PreviewStage::Draw(Renderer& renderer, float progress) {
  const Vector2 pixels = Pixels();
  const int width = RoundToInt(pixels.x), height = RoundToInt(pixels.y);
  // The image is kept between frames and replaced only when the rounded width or height changes.
  if (!target || target->Width() != width || target->Height() != height)
    target = std::make_unique<RenderTarget>(width, height);
  renderer.Draw(Build(progress), *target);
}

const DrawList& PreviewStage::Build(float progress) {
  // The lambda returns true because a stage sets its own camera, so the result needs no check.
  view.Build(list, progress, [this](DrawList& contents) {
    DrawContents(contents);
    return true;
  });
  return list;
}

void PreviewStage::DrawContents(DrawList& contents) const {
  const Matrix& toWorld = Owner().ToWorld();
  const Vector3 from = toWorld.TransformPoint(eye), offset = toWorld.TransformPoint(aim) - from;
  // The SmoothView passes in a list that it filled in an earlier frame. Without this, lamps would
  // pile up.
  contents.Clear();
  contents.camera = {
      .position = from, .rotation = Rotation::Look(offset), .fieldOfView = fieldOfView, .size = Pixels()};
  contents.focus = toWorld.Position();
  contents.light = StageLight();
  contents.transparentBackground = true;
  // A lamp in front of the face, as in the menus.
  contents.lamps.push_back({.position = toWorld.TransformPoint({0, 2.6f, -2.6f}),
                            .colour = Colour::FromHex("#FFDDB4"),
                            .strength = 2.8f,
                            .radius = 7 * Length(toWorld.TransformDirection(up))});
  // Comes last because components may read the camera and focus from the list while they draw, as
  // RoomModelView does.
  DrawSubtree(Owner(), contents);
}

}  // namespace engine
