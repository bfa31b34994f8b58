#pragma once
#include <string>

#include "engine/scene/Object.h"

namespace ui {

class Window;

// The 3D scene behind the window on the same object: <Backdrop scene="Prefabs/Hall/Hall"/>. It is far away from the
// dungeon, created on first use, and active while one of its windows is open. During a run, the dungeon is visible
// instead.
class Backdrop : public engine::Component {
 public:
  static void Describe(engine::Description<Backdrop>& d);
  void OnCreate() override;

  engine::Object& Scene() const { return *scene; }

 private:
  std::string path;
  engine::Ref<engine::Object> scene;
};

}  // namespace ui
