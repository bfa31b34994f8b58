/*
 * Ties the elements of a world to its input, layout and painting. The constructor hooks into the
 * world's onInput and onLayout events, while Paint has to be called. Painting and hit tests use
 * the same list of visible elements: Paint goes through it forwards and HitTest backwards, so that
 * a press reaches what is seen on top. HandlePointer passes the object it finds to PointerInput,
 * with the background as a fallback. FindShown is independent of this and searches the scenes by
 * path.
 */
#include "engine/ui/Interface.h"

#include <ranges>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UpdateLayout.h"

namespace engine {

namespace {
PerWorld<Interface*> current;
}

Interface::Interface(World& world) {
  *current = this;
  onInput = world.onInput.Connect([this] { HandlePointer(); });
  onLayout = world.onLayout.Connect([this] { UpdateLayouts(); });
}

Interface::~Interface() {
  *current = nullptr;
}

Interface& Interface::Current() {
  if (!*current) throw std::logic_error("There is no interface");
  return **current;
}

// Layout

void Interface::UpdateLayouts() {
  for (Canvas* canvas : Canvas::AllEnabled()) {
    if (!canvas->IsOutermost()) continue;
    const Rect area = canvas->Area();
    for (auto& child : canvas->Owner().Children()) {
      if (child->ActiveSelf()) UpdateLayout(*child, area);
    }
  }
}

// Painting

// An element that fails to paint is logged once, then disabled.
void Interface::PaintOne(Element& element, Painter& painter) {
  element.isPainting = true;
  try {
    element.Paint(painter);
  } catch (...) {
    WriteException(std::current_exception(), element.Owner().Path());
    element.SetEnabled(false);
  }
  // Also reached after a failure, because the exception ends in the catch block above.
  element.isPainting = false;
}

void Interface::Paint(Painter& painter, float progress) {
  const float unitsPerPixel = Canvas::UnitsPerPixel();
  for (const auto& [element, visual] : VisibleElements()) {
    const Matrix onScreen = Matrix::FromTransform({0, visual.shift, 0}, {}, one * unitsPerPixel);
    if (visual.clip) painter.PushClip(*visual.clip);
    const Matrix transform = element->Blend(onScreen * element->Owner().ToWorld(), progress);
    painter.SetTransform(transform, visual.alpha, visual.brightness);
    element->greyedOut = visual.greyedOut;
    PaintOne(*element, painter);
    if (visual.clip) painter.PopClip();
  }
  // Otherwise, listeners would start with the transform and opacity of the last element.
  painter.SetTransform(Matrix());
  onPainted.RaiseSafely(painter);
}

// Each call fills the same vector again. Don't keep the result across another call, and don't call
// HitTest or CanPress while going through it.
const std::vector<VisibleElement>& Interface::VisibleElements() {
  FindVisibleElements(visibleElements);
  return visibleElements;
}

// Pointer

void Interface::HandlePointer() {
  Input::Advance();
  // Searching for the object under the pointer takes time. Without input, every third frame is enough to notice
  // changes.
  const bool mustSearch = pointer.Read() || Time::Frame() % 3 == 0;
  // Read comes first in the condition because it must run in every frame. The other way round, the
  // short circuit would skip it in every third.
  if (mustSearch) pointer.Send(ObjectAt(pointer.State().position));
}

// Does nothing in a world without an interface, where Current would throw.
void Interface::MarkAsNew(const Object& object) {
  if (*current) (*current)->pointer.MarkAsNew(object);
}

bool Interface::WasPressedOutside(const Object& object) const {
  if (!Input::PointerWentDown() || pointer.IsSurprised()) return false;
  // A press with nothing under the pointer counts as outside, too.
  return !Pointer().under || !Pointer().under->IsWithin(object);
}

Object* Interface::HitTest(Vector2 screen) {
  for (const auto& [element, visual] : VisibleElements() | std::views::reverse) {  // topmost first
    // Clip areas are in canvas units, but the pointer is in pixels: with 0.5 units per pixel,
    // (200, 100) is looked up at (100, 50).
    const bool isClippedAway = visual.clip && !visual.clip->Contains(screen * Canvas::UnitsPerPixel());
    const bool takesPresses = element->TakesPresses() && visual.takesPresses;
    if (takesPresses && !isClippedAway && element->Contains(screen)) return &element->Owner();
  }
  return nullptr;
}

Ref<Object> Interface::ObjectAt(Vector2 screen) {
  Object* element = pointerEnabled ? HitTest(screen) : nullptr;
  return element ? Ref<Object>(*element) : background;
}

// Uses HitTest directly, so it ignores pointerEnabled and the background. A child that covers the
// centre is no obstacle, since it is within the object.
bool Interface::CanPress(const Object& object) {
  const auto corners = object.Need<Element>().Corners();
  const Vector3 centre = (corners[0] + corners[2]) / 2;
  const Object* topmost = HitTest({centre.x, centre.y});
  return topmost && topmost->IsWithin(object);
}

// Finding elements by path

namespace {

// Compares from the last name upwards: for "Footer/Equipment", the object must be called Equipment
// and its parent Footer, whatever is above. Without a slash, npos + 1 wraps round to 0, so the
// name is the whole path.
bool IsAt(const Object& object, std::string_view path) {
  const size_t slash = path.rfind('/');
  const std::string_view name = path.substr(slash + 1);
  const bool matches = name == "*" ? object.SiblingIndex() == 0 : object.Name() == name;
  if (!matches) return false;
  return slash == path.npos || (object.Parent() && IsAt(*object.Parent(), path.substr(0, slash)));
}

Object* FindShownBelow(Object& object, std::string_view path) {
  // An inactive object hides everything below it, so the search doesn't go deeper.
  if (!object.ActiveSelf()) return nullptr;
  if (IsAt(object, path) && object.GetInAncestors<Canvas>()) return &object;
  for (auto& child : object.Children()) {
    if (Object* found = FindShownBelow(*child, path)) return found;
  }
  return nullptr;
}

}  // namespace

Object* FindShown(std::string_view path) {
  for (auto& scene : World::Current().Scenes()) {
    if (!scene->Awake()) continue;
    for (auto& root : scene->Roots()) {
      if (Object* found = FindShownBelow(*root, path)) return found;
    }
  }
  return nullptr;
}

}  // namespace engine
