#pragma once
#include "engine/ui/Element.h"

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;
struct Step;

// What a lesson lays over the game: darkness with a hole for the one control that counts, a hand, and the moth with its
// words. All of it is seen only while that control can be pressed.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }  // what it points at now; may be none
  void Dismiss();                                                // what the moth says

 private:
  void AwaitEnd();  // of a summary
  void Point(engine::Object* at);
  bool CanPress(const engine::Object& object) const;
  bool IsAlone() const;
  engine::Rect PlaceOf(const engine::Object& object) const;
  void Show(const Step& step);

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> control;  // of the step, once it was found
  engine::Ref<engine::Object> target;   // the same, while it can be pressed
  engine::Connection press;
  float shownFor = 0;  // the step with the same windows, in real seconds
  bool isDismissed = false;
};

}  // namespace tutorial
