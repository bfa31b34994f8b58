#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Sight.h"

namespace engine {

// Something that can be disabled. If a button is disabled, or is below something that is, it doesn't react when pressed
// but says why.
class Switch : public Influence {
 public:
  static void Describe(Description<Switch>& d);

  bool Interactable() const { return interactable; }
  void SetInteractable(bool value) { interactable = value; }
  // Disables it for a reason, given as a term or as the text to show. An empty reason enables it.
  void Refuse(std::string_view why);
  const std::string& Refusal() const { return refusal; }

 private:
  bool interactable = true;
  std::string refusal;
};

}  // namespace engine
