#pragma once
#include "engine/render/drawing/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

class SinkWithWall;
class FadeWhenOccluding;

// A component that is visible in the world. While it runs, Draw is called for each frame of the world that is rendered;
// frames that nobody sees are skipped.
class Drawable : public Component {
 public:
  Drawable();
  ~Drawable() override;

  virtual void Draw(DrawList& list) = 0;
  size_t Number() const { return number; }  // in order of creation

 protected:
  // Taken from the nearest FadeWhenOccluding and SinkWithWall component at or above the object; 0 if there is none:
  float Transparency(const DrawList& list);  // how far it has faded out; 1 is invisible
  float SinkDepth(const DrawList& list);     // how far it has sunk into the ground

 private:
  const size_t number;
  size_t index;                                // in the list of all drawables
  std::optional<Ref<FadeWhenOccluding>> fade;  // looked up when first drawn
  std::optional<Ref<SinkWithWall>> wall;
};

// Fills the list with everything that the scenes show to their main camera. Returns false if there is no camera.
bool BuildDrawList(DrawList& list);
// Adds all running drawables at or below the object.
void DrawSubtree(const Object& root, DrawList& list);

// Registers the components of this folder, for use in content.
void RegisterRender();

}  // namespace engine
