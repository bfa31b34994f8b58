#pragma once
#include <memory>

#include "engine/render/device/Target.h"
#include "engine/render/seen/Drawn.h"

namespace engine {

class Renderer;

// A small stage for the interface, such as the hero beside his gear. What stands below its object is seen only here: in
// a picture of its own with an open background, taken by a camera that stands in the object's space.
class Booth : public Component {
 public:
  Vector2 size{400, 500};  // of the picture, in canvas units
  Vector3 eye{0, 1.6f, -6};
  Vector3 aim{0, 1.1f, 0};  // what the camera looks at
  float fieldOfView = 30;   // degrees from top to bottom

  static void Describe(Description<Booth>& d);
  void OnEnable() override;
  void OnDisable() override;

  Picture Shown() const;  // without a texture until it was drawn

  static bool Holds(const Object& object);  // in any booth
  static bool DrawAll(Renderer& renderer);  // before the interface is drawn; false if there are none

 private:
  void Draw(Renderer& renderer);

  DrawList list;
  std::unique_ptr<Target> target;
};

}  // namespace engine
