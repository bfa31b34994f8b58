#include "engine/ui/Interface.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

namespace {
PerWorld<Interface*> current;
}

Interface::Interface(World& world) {
  *current = this;
  onInput = world.OnInput.Connect([this] { HandlePointer(); });
  onLayout = world.OnLayout.Connect([this] { UpdateLayouts(); });
}

Interface::~Interface() {
  *current = nullptr;
}

Interface& Interface::Current() {
  if (!*current) throw std::logic_error("There is no interface");
  return **current;
}

void Interface::InvalidateHover() {
  if (*current) (*current)->hoverInvalid = true;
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

namespace {

// Lets the object's components change how it is displayed.
VisualState ApplyModifiers(VisualState visual, const Object& object) {
  for (auto& component : object.Components()) {
    if (const auto* modifier = dynamic_cast<const VisualModifier*>(component.get())) modifier->Apply(visual);
  }
  if (visual.alpha <= 0) visual.hidden = true;
  return visual;
}

// An element that fails to paint is logged once, then disabled.
void PaintOne(Element& element, Painter& painter) {
  try {
    element.Paint(painter);
  } catch (...) {
    WriteException(std::current_exception(), element.Owner().Path());
    element.SetEnabled(false);
  }
}

}  // namespace

void Interface::Paint(Painter& painter) {
  Collect();
  const float unitsPerPixel = Canvas::UnitsPerPixel();
  for (const auto& [element, visual] : visibleElements) {
    const Matrix onScreen = Matrix::FromTransform({0, visual.shift, 0}, {}, one * unitsPerPixel);
    if (visual.clip) painter.PushClip(*visual.clip);
    painter.SetTransform(onScreen * element->Owner().ToWorld(), visual.alpha, visual.brightness);
    element->greyedOut = visual.greyedOut;
    PaintOne(*element, painter);
    if (visual.clip) painter.PopClip();
  }
  painter.SetTransform(Matrix());
  OnPainted.RaiseSafely(painter);
}

const std::vector<Interface::VisibleElement>& Interface::VisibleElements() {
  Collect();
  return visibleElements;
}

// Elements are painted in the order of the hierarchy. The exceptions are canvases inside another one that have an order
// above 0: they wait until everything else in the outer canvas has been added. Then the lowest order comes first.
void Interface::Collect() {
  visibleElements.clear();
  waiting.clear();
  for (const Canvas* canvas : Canvas::AllEnabled()) {
    if (!canvas->IsOutermost()) continue;
    const VisualState visual = ApplyModifiers({}, canvas->Owner());
    if (!visual.hidden) waiting.push_back({&canvas->Owner(), visual, waiting.size()});
  }
  SortWaiting(0);

  while (!waiting.empty()) {
    const WaitingCanvas next = waiting.back();
    waiting.pop_back();
    const size_t outside = waiting.size();
    AddTree(*next.object, next.visual);
    SortWaiting(outside);  // canvases inside this one are next, before all others that are waiting
  }
}

// Sorts the canvases from this index on, so that the next one is at the end.
void Interface::SortWaiting(size_t first) {
  // std::stable_sort wouldn't need the index, but it would allocate memory in every frame.
  const auto comesLater = [](const WaitingCanvas& a, const WaitingCanvas& b) {
    return std::pair(a.visual.order, a.index) > std::pair(b.visual.order, b.index);
  };
  std::sort(waiting.begin() + static_cast<std::ptrdiff_t>(first), waiting.end(), comesLater);
}

void Interface::AddTree(const Object& object, const VisualState& visual) {
  Element* element = object.Get<Element>();
  if (element && element->Enabled()) visibleElements.push_back({element, visual});

  VisualState inherited = visual;
  inherited.order = 0;  // otherwise, everything inside a canvas that has waited would have to wait again
  for (auto& child : object.Children()) {
    if (!child->ActiveSelf()) continue;
    const VisualState childVisual = ApplyModifiers(inherited, *child);
    if (childVisual.hidden) continue;
    if (childVisual.order > 0)
      waiting.push_back({child.get(), childVisual, waiting.size()});
    else
      AddTree(*child, childVisual);
  }
}

// Pointer

void Interface::HandlePointer() {
  Input::Advance();
  const bool hasInput = pointer.Read();

  // Without input, the pointer usually stays on the same object, and searching all elements takes time. So only search
  // again after InvalidateHover, or if there is no such object: it was destroyed, or a popup is appearing there.
  const bool mustSearch = hasInput || hoverInvalid || !pointer.State().under;
  hoverInvalid = false;
  if (mustSearch) pointer.Send(ObjectUnderPointer());
}

Ref<Object> Interface::ObjectUnderPointer() {
  if (!pointerEnabled) return background;
  const std::vector<Ref<Object>> hits = HitTest(pointer.State().position);
  return hits.empty() ? background : hits.front();
}

std::vector<Ref<Object>> Interface::HitTest(Vector2 screen) {
  Collect();
  std::vector<Ref<Object>> hits;
  for (const auto& [element, visual] : visibleElements | std::views::reverse) {
    const bool letsPressesThrough = !element->TakesPresses() || !visual.takesPresses;
    if (letsPressesThrough) continue;

    const bool isClippedAway = visual.clip && !visual.clip->Contains(screen * Canvas::UnitsPerPixel());
    if (isClippedAway || !element->Contains(screen)) continue;

    hits.emplace_back(visual.reactsToPresses ? &element->Owner() : nullptr);
  }
  return hits;
}

bool Interface::CanPress(const Object& object) {
  const auto corners = object.Need<Element>().Corners();
  const Vector3 centre = (corners[0] + corners[2]) / 2;
  const std::vector<Ref<Object>> hits = HitTest({centre.x, centre.y});
  const Ref<Object> topmost = hits.empty() ? nullptr : hits.front();
  return topmost && topmost->IsWithin(object);
}

// Finding elements by path

namespace {

bool IsAt(const Object& object, std::string_view path) {
  const size_t slash = path.rfind('/');
  const std::string_view name = path.substr(slash + 1);
  const bool matches = name == "*" ? object.SiblingIndex() == 0 : object.Name() == name;
  if (!matches) return false;
  return slash == path.npos || (object.Parent() && IsAt(*object.Parent(), path.substr(0, slash)));
}

Object* FindShownBelow(Object& object, std::string_view path) {
  if (!object.ActiveSelf()) return nullptr;
  if (IsAt(object, path) && object.Get<Element>()) return &object;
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
