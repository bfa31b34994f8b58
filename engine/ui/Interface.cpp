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

// Elements are painted in the order of their objects in the hierarchy. The exceptions are canvases with an order above
// 0: they come after everything else in the canvas around them, the lowest order first.
void Interface::Collect() {
  visibleElements.clear();
  postponed.clear();
  for (const Canvas* canvas : Canvas::AllEnabled()) {
    if (!canvas->IsOutermost()) continue;
    const VisualState visual = ApplyModifiers({}, canvas->Owner());
    if (!visual.hidden) postponed.push_back({&canvas->Owner(), visual});
  }
  AddPostponed(0);
}

// Canvases can be nested, so `postponed` is a stack: each canvas adds those inside it at the end, and removes them
// again when they are done.
void Interface::AddCanvas(const Object& object, const VisualState& visual) {
  const size_t first = postponed.size();
  AddTree(object, visual);
  AddPostponed(first);
}

void Interface::AddPostponed(size_t first) {
  // An insertion sort, because std::stable_sort would allocate memory in every frame.
  const auto begin = postponed.begin() + static_cast<std::ptrdiff_t>(first);
  const auto isLower = [](const auto& a, const auto& b) { return a.visual.order < b.visual.order; };
  for (auto i = begin; i != postponed.end(); ++i) {
    const auto newPlace = std::upper_bound(begin, i, *i, isLower);
    std::rotate(newPlace, i, i + 1);
  }

  const size_t end = postponed.size();
  for (size_t i = first; i < end; ++i) {
    const PostponedCanvas canvas = postponed[i];  // a copy, because AddCanvas changes the vector
    AddCanvas(*canvas.object, canvas.visual);
  }
  postponed.resize(first);
}

void Interface::AddTree(const Object& object, const VisualState& visual) {
  Element* element = object.Get<Element>();
  if (element && element->Enabled()) visibleElements.push_back({element, visual});

  VisualState inherited = visual;
  inherited.order = 0;  // only concerns the canvas itself, not what is inside
  for (auto& child : object.Children()) {
    if (!child->ActiveSelf()) continue;
    const VisualState childVisual = ApplyModifiers(inherited, *child);
    if (childVisual.hidden) continue;
    if (childVisual.order > 0)
      postponed.push_back({child.get(), childVisual});
    else
      AddTree(*child, childVisual);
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
    const bool takesPresses = element->TakesPresses() && visual.takesPresses;
    const bool isVisibleThere = !visual.clip || visual.clip->Contains(screen * Canvas::UnitsPerPixel());
    if (!takesPresses || !isVisibleThere || !element->Contains(screen)) continue;

    const bool ignoresThem = !visual.reactsToPresses;
    found.emplace_back(ignoresThem ? nullptr : &element->Owner());
  }
  return found;
}

bool Interface::CanPress(const Object& object) {
  const auto corners = object.Need<Element>().Corners();
  const Vector3 middle = (corners[0] + corners[2]) / 2;
  const auto hits = HitTest({middle.x, middle.y});
  const Ref<Object> topmost = hits.empty() ? nullptr : hits.front();
  return topmost && topmost->IsWithin(object);
}

void Interface::HandlePointer() {
  Input::Advance();
  const Vector2 position = Input::Pointer();
  pointer.delta = position - pointer.position;
  pointer.position = position;
  pointer.wheel = Input::Wheel();

  const bool moved = pointer.delta != Vector2{};
  const bool hasInput = moved || Input::PointerWentDown() || Input::PointerReleased() || pointer.wheel != 0;

  // Elements also move and disappear without any input. If the one under the pointer is gone, or is part of a popup
  // that ignores presses until it has appeared, look again in every frame. Other changes are reported by
  // InvalidateHover.
  const bool mustLookAgain = !pointer.under || hoverInvalid;
  hoverInvalid = false;
  if (!hasInput && !mustLookAgain) return;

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
  clickTarget = HandlerAbove<ClickHandler>(pointer.under.Get());
  dragTarget = HandlerAbove<DragHandler>(pointer.under.Get());
  Notify(pointer.pressed, &PressHandler::OnPointerDown, pointer);
  Notify(dragTarget, &DragHandler::OnPossibleDrag, pointer);
}

void Interface::Drag() {
  if (!dragTarget) return;
  if (!pointer.dragging) {
    const float distance = Distance(pointer.position, pointer.pressPosition) * Canvas::UnitsPerPixel();
    if (distance < dragThreshold) return;
    BeginDrag();
  }
  Notify(dragTarget, &DragHandler::OnDrag, pointer);
}

// The player turns out to be dragging. If the press was on something else than what is dragged, such as a button in a
// list, that isn't pressed any more and won't be clicked. If it is the same object, such as a slider, it stays pressed.
void Interface::BeginDrag() {
  pointer.dragging = true;
  if (pointer.pressed && pointer.pressed != dragTarget) {
    Notify(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);
  }
  if (clickTarget != dragTarget) clickTarget = {};
  Notify(dragTarget, &DragHandler::OnBeginDrag, pointer);
}

void Interface::Release() {
  Notify(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);

  const Ref<Object> clicked = std::exchange(clickTarget, {});
  const bool isStillOnIt = HandlerAbove<ClickHandler>(pointer.under.Get()) == clicked;
  if (clicked && isStillOnIt) Notify(clicked, &ClickHandler::OnPointerClick, pointer);

  const Ref<Object> dragged = std::exchange(dragTarget, {});
  if (pointer.dragging) Notify(dragged, &DragHandler::OnEndDrag, pointer);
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
