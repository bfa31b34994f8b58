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
  void AwaitEnd();  // for summaries
  void Point(engine::Object* at);
  bool CanPress(const engine::Object& object) const;
  bool IsAlone() const;
  engine::Rect PlaceOf(const engine::Object& object) const;
  void Show(const Step& step);

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> control;  // the step's control, once found
  engine::Ref<engine::Object> target;   // `control` while it can be pressed, otherwise null
  engine::Connection press;
  float shownFor = 0;  // real seconds since the step began or a window last opened or closed
  bool isDismissed = false;
};

}  // namespace tutorial
