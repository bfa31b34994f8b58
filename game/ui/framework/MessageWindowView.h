#pragma once
#include "engine/scene/Object.h"

namespace ui {

// The one window in which every part of the game asks or tells the player something.
class MessageWindowView : public engine::Component {
 public:
  void Init() { Owner().SetActive(false); }  // nothing is said yet
};

}  // namespace ui
