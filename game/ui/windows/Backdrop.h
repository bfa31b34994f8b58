#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace ui {

class Window;

// The place in the world that one sees behind the window beside it: <Backdrop place="Prefabs/Hall/Hall"/>. It stands
// far from the dungeon, is made when it is first needed, and is there while one of its windows is open. Over a run one
// sees the dungeon.
class Backdrop : public engine::Component {
 public:
  static void Describe(engine::Description<Backdrop>& d);
  void OnCreate() override;

  engine::Object& Place() const { return *place; }

 private:
  std::string path;
  engine::Ref<engine::Object> place;
};

}  // namespace ui
