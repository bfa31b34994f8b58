#pragma once
#include "engine/render/drawing/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

class OnWall;
class Vanishing;

// A component that is visible in the world. While it runs, Draw is called for each rendered frame; frames that nobody
// sees are skipped.
class Drawn : public Component {
 public:
  Drawn();
  ~Drawn() override;

  virtual void Draw(DrawList& list) = 0;

 protected:
  // Taken from the nearest Vanishing and OnWall component at or above the object; 0 if there is none:
  float Gone(const DrawList& list);  // how far it has faded out; 1 is invisible
  float Sunk(const DrawList& list);  // how far it has sunk into the ground

 private:
  size_t place;
  std::optional<Ref<Vanishing>> vanishing;  // looked up when first drawn
  std::optional<Ref<OnWall>> onWall;
};

// Fills the list with everything that the scenes show to their main camera. Returns false if there is no camera.
bool ShowScenes(DrawList& list);
// Adds all running components at or below the object.
void DrawBelow(const Object& root, DrawList& list);

// Registers the components of this folder, for use in content.
void RegisterRender();

}  // namespace engine
