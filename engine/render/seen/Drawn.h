#pragma once
#include "engine/render/drawing/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

class OnWall;
class Vanishing;

// A component that shows itself in the world. While it runs, it is asked to add itself to each picture; frames that
// nobody sees never ask.
class Drawn : public Component {
 public:
  Drawn();
  ~Drawn() override;

  virtual void Draw(DrawList& list) = 0;

 protected:
  // With the thing to which it belongs:
  float Gone(const DrawList& list);  // 1 while it has vanished
  float Sunk(const DrawList& list);  // how deep into the ground

 private:
  size_t place;
  std::optional<Ref<Vanishing>> vanishing;  // looked for when it is drawn first
  std::optional<Ref<OnWall>> onWall;
};

// Fills the list with what the scenes show through their main camera. False while there is no camera.
bool ShowScenes(DrawList& list);
// Adds what runs at or below the object.
void DrawBelow(const Object& root, DrawList& list);

// The components of this folder, for content.
void RegisterRender();

}  // namespace engine
