#pragma once
#include <memory>

#include "engine/render/components/SmoothView.h"
#include "engine/render/device/RenderTarget.h"

namespace engine {

class Renderer;

// A small stage that shows models in the interface, such as the hero next to their gear. The children of its object
// appear only there. It is rendered to a separate image with a transparent background, by a camera placed in the
// object's space.
class PreviewStage : public Component {
 public:
  Vector2 size{400, 500};  // of the image, in canvas units
  Vector3 eye{0, 1.6f, -6};
  Vector3 aim{0, 1.1f, 0};  // what the camera looks at
  float fieldOfView = 30;   // vertical, in degrees

  static void Describe(Description<PreviewStage>& d);
  void OnEnable() override;
  void OnDisable() override;

  TextureRegion Output() const;  // has no texture until the first frame has been drawn

  static bool Contains(const Object& object);  // whether the object is in any stage
  // Call this before drawing the interface. `progress` is that of FramePacer. Returns false if there are no stages.
  static bool DrawAll(Renderer& renderer, float progress);
  const DrawList& Build(float progress);  // what is on the stage

 private:
  void Draw(Renderer& renderer, float progress);
  void DrawContents(DrawList& contents) const;
  Vector2 Pixels() const;  // the size of the image

  SmoothView view;
  DrawList list;
  std::unique_ptr<RenderTarget> target;
};

}  // namespace engine
