#pragma once
#include "engine/ui/Element.h"

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;
struct Step;

// The tutorial's overlay: darkness with a hole for the one control to press, a pointing hand, and the moth with its
// text. A step with a control shows them only while that control can be pressed.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }  // what it currently points at; may be null
  void Dismiss();                                                // closes the moth's text

 private:
  void UpdateSummary();                     // ends the summary on a press or after a while
  void SetControl(engine::Object* object);  // null means not found yet
  bool CanPress(const engine::Object& object) const;
  bool IsUncovered() const;
  engine::Rect RectOf(const engine::Object& object) const;
  void Show(const Step& step);

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> control;  // the step's control, once found
  engine::Ref<engine::Object> target;   // `control` while it can be pressed, otherwise null
  engine::Connection click;
  float shownFor = 0;  // real seconds since the step began or a window last opened or closed
  bool isDismissed = false;
};

}  // namespace tutorial
