#pragma once
#include "engine/scene/Action.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Switch.h"

namespace engine {

// Something to press. Everything at and below its object is seen lighter under the pointer, and darker and lower while
// pressed.
class Pressable : public Switch, public HoverHandler, public PressHandler {
 public:
  static void Describe(Description<Pressable>& d);

  bool Answers() const;  // interactable itself, and allowed to by the groups above
  bool IsPressed() const { return pressed; }

  void OnPointerEnter(const PointerEvent&) override { hovered = true; }
  void OnPointerExit(const PointerEvent&) override { hovered = false; }
  void OnPointerDown(const PointerEvent&) override { pressed = true; }
  void OnPointerUp(const PointerEvent&) override { pressed = false; }
  void OnUpdate() override;
  void OnDisable() override;
  void Apply(Sight& sight) const override;

 private:
  bool hovered = false, pressed = false;
  float hover = 0, press = 0;  // how far the look has followed
};

class Button : public Pressable, public ClickHandler {
 public:
  static void Describe(Description<Button>& d);

  Event<> OnClick;  // what content has bound comes first, and stays when this is emptied
  void OnPointerClick(const PointerEvent&) override;

 private:
  void TellWhyNot() const;

  Action onClick;
};

}  // namespace engine
