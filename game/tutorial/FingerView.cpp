/*
 * Puts a hand's fingertip on a control, and the key for it nearby. PoseAt chooses the point and
 * the angle. PointAt moves the owner to that point, but rotates only the hand.
 */
#include "game/tutorial/FingerView.h"

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "game/tutorial/Step.h"

namespace tutorial {

using engine::Rect;

namespace {

constexpr float pointingDown = 180;

struct Pose {
  engine::Vector2 fingertip;
  float angle;  // in degrees; 0 points up
};

Pose PoseAt(const Rect& target, Hand from, const Rect& screen) {
  constexpr float length = 78, touch = 12;  // `touch`: how far the fingertip overlaps the control
  if (from == Hand::LowerLeft) return {{target.x + touch, target.y + touch}, -45};
  if (from == Hand::Right) return {{target.MaxX() - touch, target.Centre().y}, 90};
  // From below, the hand needs 78 - 12 = 66 under the control's lower edge. With the screen
  // starting at 0, a control at y = 50 has too little room, so the hand comes from above.
  const bool fitsBelow = target.y + touch - length > screen.y;
  if (fitsBelow) return {{target.Centre().x, target.y + touch}, 0};
  return {{target.Centre().x, target.MaxY() - touch}, pointingDown};
}

}  // namespace

void FingerView::Describe(engine::Description<FingerView>& d) {
  FIELDS(hand, key, letter);
}

void FingerView::PointAt(const engine::Object& control, Hand from, engine::Key pressedBy,
                         const engine::Element& screen) {
  const Pose pose = PoseAt(control.Need<engine::Element>().LocalIn(screen), from, screen.Local());
  Owner().Need<engine::Element>().SetPosition(pose.fingertip);
  hand->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, pose.angle));

  const bool showsKeyItself = control.Find("KeyPlate");
  key->Owner().SetActive(pressedBy != engine::Key::None && !showsKeyItself);
  letter->SetText(engine::NameOf(pressedBy));
  constexpr float margins = 22, gap = 42, height = 40;
  // Measures the text set just before. Content 18 wide gives a key 40 wide at offset 62, which
  // keeps the gap at 42 for any width.
  const float width = letter->ContentSize().x + margins, offset = gap + width / 2;
  key->SetWidth(width);
  key->SetPosition({from == Hand::LowerLeft ? -offset : offset, pose.angle == pointingDown ? height : -height});
}

}  // namespace tutorial
