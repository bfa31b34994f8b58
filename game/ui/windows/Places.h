#pragma once
#include <string>

#include "game/app/Events.h"
#include "game/app/Gates.h"

namespace ui {

// Whether the player can already use a feature, or go to a place
struct Access {
  std::string whyNot;  // a text or a translation key; empty if they can
  int firstLevel = 0;  // of the hero; 0 if it doesn't depend on that, or if a lesson has opened it already
};
Access AccessTo(app::Feature feature);
Access AccessTo(app::Event place);  // given by the event that leads there; events that lead nowhere else always work

}  // namespace ui
