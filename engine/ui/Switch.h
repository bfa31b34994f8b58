#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Sight.h"

namespace engine {

// What can be off. Buttons that are, or that belong to something that is, do not answer, and tell whoever presses them
// why not.
class Switch : public Influence {
 public:
  static void Describe(Description<Switch>& d);

  bool Interactable() const { return interactable; }
  void SetInteractable(bool value) { interactable = value; }
  // Off for a reason, a term or as it is shown; on if there is none.
  void Refuse(std::string_view why);
  const std::string& Refusal() const { return refusal; }

 private:
  bool interactable = true;
  std::string refusal;
};

}  // namespace engine
