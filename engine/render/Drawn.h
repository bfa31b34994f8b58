#pragma once
#include "engine/render/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

class Vanishing;

// A component that shows itself in the world. While it runs, it is asked to add itself to each picture; frames that
// nobody sees never ask.
class Drawn : public Component {
 public:
  Drawn();
  ~Drawn() override;

  virtual void Draw(DrawList& list) = 0;

 protected:
  float Gone(const DrawList& list);  // 1 while it has vanished, with the thing to which it belongs

 private:
  size_t place;
  std::optional<Ref<Vanishing>> vanishing;  // looked for when it is drawn first
};

// Fills the list with what the scenes show through their main camera. False while there is no camera.
bool ShowScenes(DrawList& list);
// Adds what runs at or below the object.
void DrawBelow(const Object& root, DrawList& list);

// The components of this folder, for content.
void RegisterRender();

}  // namespace engine
