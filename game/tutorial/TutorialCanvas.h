#pragma once
#include "engine/ui/Label.h"

namespace tutorial {

struct Step;

// What a lesson lays over the game: darkness with a hole for the one control that counts, a finger, and the moth with
// its words. All of it is seen only while that control can be pressed.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }  // what it points at now; may be none
  void EndSummary();

 private:
  void Point(engine::Object* at);
  bool CanPress(const engine::Object& object) const;
  void Show(const Step& step);
  void Frame(const engine::Element& around);

  engine::Ref<engine::Object> cover, left, right, upper, lower, edge, finger, bubble;
  engine::Ref<engine::Label> words;

  engine::Ref<engine::Object> control;  // of the step, once it was found
  engine::Ref<engine::Object> target;   // the same, while it can be pressed
  engine::Connection press;
  float shownFor = 0;  // real seconds, of a summary
};

}  // namespace tutorial
