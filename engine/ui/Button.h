#pragma once
#include "engine/scene/Action.h"
#include "engine/ui/Disableable.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Something that can be pressed. Everything at and below its object gets brighter under the pointer, and darker and
// slightly lower while pressed.
class Pressable : public Disableable, public HoverHandler, public PressHandler {
 public:
  static void Describe(Description<Pressable>& d);

  bool CanBePressed() const;  // true if it is interactable and so are all groups above it
  bool IsPressed() const { return pressed; }

  void OnPointerEnter(const PointerEvent&) override { hovered = true; }
  void OnPointerExit(const PointerEvent&) override { hovered = false; }
  void OnPointerDown(const PointerEvent&) override { pressed = true; }
  void OnPointerUp(const PointerEvent&) override { pressed = false; }
  void OnUpdate() override;
  void OnDisable() override;
  void Apply(VisualState& visual) const override;

 private:
  bool hovered = false, pressed = false;
  float hover = 0, press = 0;  // progress of the hover and press animations, from 0 to 1
};

class Button : public Pressable, public ClickHandler {
 public:
  static void Describe(Description<Button>& d);

  Event<> onPressed;  // for code; raised after `onClick`, the action that content sets
  void OnPointerClick(const PointerEvent&) override;

 private:
  void ReportDisabledReason() const;

  Action onClick;
};

}  // namespace engine
