#pragma once
#include "engine/ui/Disableable.h"

namespace engine {

// Sets the opacity of all elements at and below its object, and whether buttons there can be pressed.
class Group : public Disableable {
 public:
  static void Describe(Description<Group>& d);

  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }

  // Returns the nearest group at or above the object that isn't interactable; null if there is none.
  static const Group* FindDisabled(const Object& object);

  void Apply(VisualState& visual) const override;

 private:
  float alpha = 1;
};

// Clips everything at and below its object to its own element.
class Viewport : public VisualModifier {
 public:
  void Apply(VisualState& visual) const override;
};

}  // namespace engine
