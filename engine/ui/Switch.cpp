/*
 * Refuse overwrites the flag and the text together, so enabling also erases the previous reason.
 */
#include "engine/ui/Switch.h"

#include "engine/scene/Description.h"

namespace engine {

void Switch::Describe(Description<Switch>& d) {
  FIELDS(interactable);
}

void Switch::Refuse(std::string_view why) {
  interactable = why.empty();
  refusal = why;
}

}  // namespace engine
