/*
 * Draws what stands below each enabled booth into a picture of its own. DrawAll goes through the
 * booths of the world; each fills its list with a camera, a light, a lamp and its objects, and
 * renders that to its target, which Shown hands out. The main view asks Holds, so that it leaves
 * these objects out.
 */
#include "engine/render/seen/Booth.h"

#include "engine/core/PerWorld.h"
#include "engine/render/device/Screen.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// These pointers own nothing. OnDisable has to remove a booth, or DrawAll and Holds would go on
// using it.
PerWorld<std::vector<Booth*>> booths;

const SceneLight& StageLight() {
  // Members that aren't named here, such as the colours of sky, ground and fog, keep the defaults
  // of SceneLight. The fog starts far behind the stage, so it doesn't tint it.
  static const SceneLight light{.skyStrength = 0.4f,
                                .groundStrength = 0.28f,
                                .towardsSun = {-0.5f, 1, -0.55f},
                                .sun = Colour::FromHex("#D6DEFF"),
                                .sunStrength = 1,
                                .rimStrength = 0.7f,
                                .fogStart = 1000,
                                .fogEnd = 1001,
                                .exposure = 0.76f,
                                .vignette = 0,
                                .bloom = false};  // it would reveal the edges of the image
  return light;
}

}  // namespace

void Booth::Describe(Description<Booth>& d) {
  FIELDS(size, eye, aim, fieldOfView);
}

void Booth::OnEnable() {
  booths->push_back(this);
}

void Booth::OnDisable() {
  std::erase(*booths, this);
}

Picture Booth::Shown() const {
  return target ? target->Shown() : Picture{};
}

bool Booth::Holds(const Object& object) {
  return std::ranges::any_of(*booths, [&](const Booth* booth) { return object.IsWithin(booth->Owner()); });
}

bool Booth::DrawAll(Renderer& renderer) {
  for (Booth* booth : *booths) booth->Draw(renderer);
  return !booths->empty();
}

void Booth::Draw(Renderer& renderer) {
  const Vector2 pixels = size / Screen::Unit();
  const int width = RoundToInt(pixels.x), height = RoundToInt(pixels.y);
  // The target is kept between frames and only replaced when the rounded size in pixels changes,
  // because `size` or the screen's unit did.
  if (!target || target->Width() != width || target->Height() != height)
    target = std::make_unique<Target>(width, height);

  const Matrix& toWorld = Owner().ToWorld();
  // Both points go through the object's matrix, so the camera moves and turns with the booth.
  const Vector3 from = toWorld.Point(eye), way = toWorld.Point(aim) - from;
  list.Clear();
  list.camera = {.position = from, .rotation = Rotation::Look(way), .fieldOfView = fieldOfView, .size = pixels};
  list.focus = toWorld.Position();
  list.light = StageLight();
  list.openBackground = true;
  // A lamp in front of the face, as in the menus.
  list.lamps.push_back(
      {toWorld.Point({0, 2.6f, -2.6f}), Colour::FromHex("#FFDDB4"), 2.8f, 7 * Length(toWorld.Direction(up))});
  DrawBelow(Owner(), list);
  renderer.Draw(list, *target);
}

}  // namespace engine
