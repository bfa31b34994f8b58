#pragma once
#include "engine/ui/Switch.h"

namespace engine {

// Governs all elements at and below its object.
class Group : public Switch {
 public:
  static void Describe(Description<Group>& d);

  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }
  bool TakesPresses() const { return takesPresses; }  // without it a press reaches what lies behind
  void SetTakesPresses(bool value) { takesPresses = value; }

  // The nearest at or above an object that is off.
  static const Group* FindOff(const Object& object);

  void Apply(Sight& sight) const override;

 private:
  float alpha = 1;
  bool takesPresses = true;
};

// Shows what stands at and below its object only inside its own element.
class Viewport : public Influence {
 public:
  void Apply(Sight& sight) const override;
};

}  // namespace engine
