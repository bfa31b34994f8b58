#include "engine/ui/Interface.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

namespace {

constexpr float dragThreshold = 8;  // canvas units

PerWorld<Interface*> current;

// The nearest object at or above this one that has such a handler.
template <class Handler>
Ref<Object> HandlerAbove(Object* object) {
  for (; object; object = object->Parent()) {
    if (object->Get<Handler>()) return *object;
  }
  return {};
}

template <class Handler>
void Notify(const Ref<Object>& object, void (Handler::*method)(const PointerEvent&), const PointerEvent& event) {
  if (!object) return;
  for (Handler* handler : object->All<Handler>()) {
    if (!object) return;  // destroyed by an earlier handler
    try {
      (handler->*method)(event);
    } catch (...) {
      WriteException(std::current_exception(), object ? object->Path() : "A destroyed element");
    }
  }
}

}  // namespace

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

void Interface::Collect() {
  visibleElements.clear();
  deferredCanvases.clear();
  for (const Canvas* canvas : Canvas::AllEnabled()) {
    if (!canvas->IsOutermost()) continue;
    const VisualState visual = ApplyModifiers({}, canvas->Owner());
    if (!visual.hidden) deferredCanvases.push_back({&canvas->Owner(), visual});
  }
  AddDeferredCanvases(0);
}

// Adds the deferred canvases from this index on in ascending order; those with the same order keep their sequence. Each
// may defer further canvases inside it, which are added directly after it.
void Interface::AddDeferredCanvases(size_t first) {
  const auto begin = deferredCanvases.begin() + static_cast<std::ptrdiff_t>(first);
  const auto lower = [](const Tree& a, const Tree& b) { return a.visual.order < b.visual.order; };
  // An insertion sort, because std::stable_sort would allocate memory in every frame.
  for (auto i = begin; i != deferredCanvases.end(); ++i) std::rotate(std::upper_bound(begin, i, *i, lower), i, i + 1);

  const size_t end = deferredCanvases.size();
  for (size_t i = first; i < end; ++i) {
    const Tree tree = deferredCanvases[i];
    AddTree(*tree.root, tree.visual);
    AddDeferredCanvases(end);
  }
  deferredCanvases.resize(first);
}

void Interface::Visit(const Object& object, VisualState visual) {
  visual.order = 0;
  visual = ApplyModifiers(visual, object);
  if (visual.hidden) return;
  if (visual.order > 0) {
    deferredCanvases.push_back({&object, visual});
  } else {
    AddTree(object, visual);
  }
}

void Interface::AddTree(const Object& object, const VisualState& visual) {
  Element* element = object.Get<Element>();
  if (element && element->Enabled()) visibleElements.push_back({element, visual});
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) Visit(*child, visual);
  }
}

// Pointer

const std::vector<Interface::VisibleElement>& Interface::VisibleElements() {
  Collect();
  return visibleElements;
}

std::vector<Ref<Object>> Interface::HitTest(Vector2 screen) {
  std::vector<Ref<Object>> found;
  Collect();
  for (size_t i = visibleElements.size(); i-- > 0;) {
    const auto& [element, visual] = visibleElements[i];
    const bool isClipped = visual.clip && !visual.clip->Contains(screen * Canvas::UnitsPerPixel());
    if (!element->TakesPresses() || !visual.takesPresses || isClipped || !element->Contains(screen)) continue;
    found.push_back(visual.reactsToPresses ? Ref<Object>(element->Owner()) : Ref<Object>());
  }
  return found;
}

bool Interface::CanPress(const Object& object) {
  const auto corners = object.Need<Element>().Corners();
  const Vector3 middle = (corners[0] + corners[2]) / 2;
  const auto hits = HitTest({middle.x, middle.y});
  return !hits.empty() && hits.front() && hits.front()->IsWithin(object);
}

void Interface::HandlePointer() {
  Input::Advance();
  const Vector2 position = Input::Pointer();
  pointer.delta = position - pointer.position;
  pointer.position = position;
  pointer.wheel = Input::Wheel();
  const bool moved = pointer.delta != Vector2{};
  const bool hasInput = moved || Input::PointerWentDown() || Input::PointerReleased() || pointer.wheel != 0;
  const bool mustUpdateHover = std::exchange(hoverInvalid, false) || !pointer.under;
  if (!hasInput && !mustUpdateHover) return;

  const auto hits = pointerEnabled ? HitTest(position) : std::vector<Ref<Object>>();
  pointer.under = hits.empty() ? background : hits.front();
  Hover();
  if (Input::PointerWentDown()) Press();
  if (moved) Drag();
  if (Input::PointerReleased()) Release();
  if (pointer.wheel != 0) Notify(HandlerAbove<WheelHandler>(pointer.under.Get()), &WheelHandler::OnWheel, pointer);
}

void Interface::Hover() {
  const Ref<Object> now = HandlerAbove<HoverHandler>(pointer.under.Get());
  if (now == hovered) return;
  const Ref<Object> before = std::exchange(hovered, now);
  Notify(before, &HoverHandler::OnPointerExit, pointer);
  Notify(hovered, &HoverHandler::OnPointerEnter, pointer);
}

void Interface::Press() {
  pointer.pressPosition = pointer.position;
  pointer.dragging = false;
  pointer.pressed = HandlerAbove<PressHandler>(pointer.under.Get());
  clicked = HandlerAbove<ClickHandler>(pointer.under.Get());
  dragged = HandlerAbove<DragHandler>(pointer.under.Get());
  Notify(pointer.pressed, &PressHandler::OnPointerDown, pointer);
  Notify(dragged, &DragHandler::OnPossibleDrag, pointer);
}

void Interface::Drag() {
  if (!dragged) return;
  if (!pointer.dragging) {
    const float distance = Distance(pointer.position, pointer.pressPosition) * Canvas::UnitsPerPixel();
    if (distance < dragThreshold) return;
    pointer.dragging = true;
    if (pointer.pressed && pointer.pressed != dragged) {
      Notify(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);
    }
    if (clicked != dragged) clicked = {};  // the inner element was dragged along, not clicked
    Notify(dragged, &DragHandler::OnBeginDrag, pointer);
  }
  Notify(dragged, &DragHandler::OnDrag, pointer);
}

void Interface::Release() {
  Notify(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);
  const Ref<Object> target = std::exchange(clicked, {});
  if (target && HandlerAbove<ClickHandler>(pointer.under.Get()) == target) {
    Notify(target, &ClickHandler::OnPointerClick, pointer);
  }
  const Ref<Object> moved = std::exchange(dragged, {});
  if (pointer.dragging) Notify(moved, &DragHandler::OnEndDrag, pointer);
  pointer.dragging = false;
}

void Click(Object& object) {
  Notify(HandlerAbove<ClickHandler>(&object), &ClickHandler::OnPointerClick, Interface::Current().Pointer());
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
