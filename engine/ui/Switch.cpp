#include "engine/ui/Switch.h"

#include "engine/scene/Description.h"

namespace engine {

void Switch::Describe(Description<Switch>& d) {
  FIELDS(interactable);
}

void Switch::Refuse(std::string why) {
  interactable = why.empty();
  refusal = std::move(why);
}

}  // namespace engine
