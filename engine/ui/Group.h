#pragma once
#include "engine/ui/Sight.h"

namespace engine {

// Governs all elements at and below its object.
class Group : public Influence {
 public:
  static void Describe(Description<Group>& d);

  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }
  bool Interactable() const { return interactable; }  // whether buttons and their like answer
  void SetInteractable(bool value) { interactable = value; }
  bool TakesPresses() const { return takesPresses; }  // without it a press reaches what lies behind
  void SetTakesPresses(bool value) { takesPresses = value; }

  // What all groups above an object allow.
  static bool IsInteractable(const Object& object);

  void Apply(Sight& sight) const override;

 private:
  float alpha = 1;
  bool interactable = true, takesPresses = true;
};

// Shows what stands at and below its object only inside its own element.
class Viewport : public Influence {
 public:
  void Apply(Sight& sight) const override;
};

}  // namespace engine
