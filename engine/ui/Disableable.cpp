/*
 * Derives the interactable flag from the reason text; the reason itself isn't a described field.
 */
#include "engine/ui/Disableable.h"

#include "engine/scene/Description.h"

namespace engine {

void Disableable::Describe(Description<Disableable>& d) {
  FIELDS(interactable);
}

void Disableable::SetDisabledReason(std::string_view why) {
  interactable = why.empty();
  disabledReason = why;
}

}  // namespace engine
