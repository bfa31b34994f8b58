#pragma once
#include "engine/scene/Component.h"

namespace flow {

// For screens on which the game can't go on. There is nothing to go back to, so Escape quits the game.
class QuitOnEscape : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace flow
