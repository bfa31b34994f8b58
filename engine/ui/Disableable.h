#pragma once
#include <string>
#include <string_view>

#include "engine/ui/VisualState.h"

namespace engine {

// Something that can be disabled. If a button is disabled, or is below something that is, it doesn't react when pressed
// but says why.
class Disableable : public VisualModifier {
 public:
  static void Describe(Description<Disableable>& d);

  virtual bool Interactable() const { return interactable; }
  void SetInteractable(bool value) { interactable = value; }
  // Disables it for a reason, given as a text or as the key of a translated one. An empty reason enables it.
  void SetDisabledReason(std::string_view why);
  virtual std::string DisabledReason() const { return disabledReason; }

 private:
  bool interactable = true;
  std::string disabledReason;
};

}  // namespace engine
