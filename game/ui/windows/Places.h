#pragma once
#include <string>

#include "game/app/Events.h"
#include "game/app/Gates.h"

namespace ui {

// Whether the player can already use a feature, or go to a place
struct Access {
  int firstLevel = 0;  // of the hero; 0 if any level will do
  bool isLevelTooLow = false;
  const char* refusal = "";  // the translation key of another reason why it's closed

  bool IsOpen() const { return !isLevelTooLow && *refusal == '\0'; }
  std::string WhyNot() const;  // a text or a translation key; empty if it's open
};
Access FromLevel(int level, const char* otherReason = "");  // the other reason only counts from this level on
Access AccessTo(app::Feature feature);
Access AccessTo(app::Event place);  // given by the event that leads there; events that lead nowhere else always work

}  // namespace ui
