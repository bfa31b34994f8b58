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
void Tell(const Ref<Object>& object, void (Handler::*what)(const PointerEvent&), const PointerEvent& event) {
  if (!object) return;
  for (Handler* handler : object->All<Handler>()) {
    const Ref<Handler> still = handler;
    if (!still || !object) return;
    try {
      (handler->*what)(event);
    } catch (...) {
      WriteException(std::current_exception(), object ? object->Path() : "A destroyed element");
    }
  }
}

}  // namespace

Interface::Interface(World& world) {
  *current = this;
  onInput = world.OnInput.Connect([this] { HandlePointer(); });
  onLayout = world.OnLayout.Connect([this] { Layout(); });
}

Interface::~Interface() {
  *current = nullptr;
}

Interface& Interface::Current() {
  if (!*current) throw std::logic_error("There is no interface");
  return **current;
}

void Interface::LookAgain() {
  if (*current) (*current)->looksAgain = true;
}

// Layout

void Interface::Layout() {
  for (Canvas* canvas : Canvas::Shown()) {
    if (!canvas->IsOutermost()) continue;
    const Rect area = canvas->Area();
    if (const Element* element = canvas->Owner().Get<Element>()) element->Local();
    for (auto& child : canvas->Owner().Children()) {
      if (child->ActiveSelf()) LayOut(*child, area);
    }
  }
}

// Painting

namespace {

// Lets the object's components change how it is displayed.
Sight Influenced(Sight sight, const Object& object) {
  for (auto& component : object.Components()) {
    if (const auto* influence = dynamic_cast<const Influence*>(component.get())) influence->Apply(sight);
  }
  if (sight.alpha <= 0) sight.hidden = true;
  return sight;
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
  const float unit = Canvas::Unit();
  for (const auto& [element, sight] : seen) {
    const Matrix onScreen = Matrix::Placed({0, sight.shift, 0}, {}, one * unit);
    if (sight.clip) painter.PushClip(*sight.clip);
    painter.Enter(onScreen * element->Owner().ToWorld(), sight.alpha, sight.light);
    element->off = sight.off;
    PaintOne(*element, painter);
    if (sight.clip) painter.PopClip();
  }
  painter.Enter(Matrix());
  OnPainted.RaiseEach(painter);
}

void Interface::Collect() {
  seen.clear();
  waiting.clear();
  for (const Canvas* canvas : Canvas::Shown()) {
    if (!canvas->IsOutermost()) continue;
    const Sight sight = Influenced({}, canvas->Owner());
    if (!sight.hidden) waiting.push_back({&canvas->Owner(), sight});
  }
  EnterWaiting(0);
}

// Enters the waiting canvases in ascending order; those with the same order keep their sequence.
void Interface::EnterWaiting(size_t first) {
  const auto begin = waiting.begin() + static_cast<std::ptrdiff_t>(first);
  const auto lower = [](const Tree& a, const Tree& b) { return a.sight.order < b.sight.order; };
  for (auto i = begin; i != waiting.end(); ++i) std::rotate(std::upper_bound(begin, i, *i, lower), i, i + 1);

  const size_t end = waiting.size();
  for (size_t i = first; i < end; ++i) {
    const Tree tree = waiting[i];
    Enter(*tree.root, tree.sight);
    EnterWaiting(end);
  }
  waiting.resize(first);
}

void Interface::Visit(const Object& object, Sight sight) {
  sight.order = 0;
  sight = Influenced(sight, object);
  if (sight.hidden) return;
  if (sight.order > 0)
    waiting.push_back({&object, sight});
  else
    Enter(object, sight);
}

void Interface::Enter(const Object& object, const Sight& sight) {
  Element* element = object.Get<Element>();
  if (element && element->Enabled()) seen.push_back({element, sight});
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) Visit(*child, sight);
  }
}

// Pointer

const std::vector<Interface::Seen>& Interface::Look() {
  Collect();
  return seen;
}

std::vector<Ref<Object>> Interface::Under(Vector2 screen) {
  std::vector<Ref<Object>> found;
  Collect();
  for (size_t i = seen.size(); i-- > 0;) {
    const auto& [element, sight] = seen[i];
    const bool isClipped = sight.clip && !sight.clip->Contains(screen * Canvas::Unit());
    if (!element->TakesPresses() || !sight.takesPresses || isClipped || !element->Contains(screen)) continue;
    found.push_back(sight.answers ? Ref<Object>(element->Owner()) : Ref<Object>());
  }
  return found;
}

bool Interface::CanPress(const Object& object) {
  const auto corners = object.Need<Element>().Corners();
  const Vector3 middle = (corners[0] + corners[2]) / 2;
  const auto under = Under({middle.x, middle.y});
  return !under.empty() && under.front() && under.front()->IsWithin(object);
}

void Interface::HandlePointer() {
  Input::Advance();
  const Vector2 position = Input::Pointer();
  pointer.delta = position - pointer.position;
  pointer.position = position;
  pointer.wheel = Input::Wheel();
  const bool moved = !(pointer.delta == Vector2{});
  const bool busy = moved || Input::PointerWentDown() || Input::PointerReleased() || pointer.wheel != 0;
  if (!std::exchange(looksAgain, false) && !busy && pointer.under) return;

  const auto under = pointerEnabled ? Under(position) : std::vector<Ref<Object>>();
  pointer.under = under.empty() ? background : under.front();
  Hover();
  if (Input::PointerWentDown()) Press();
  if (moved) Drag();
  if (Input::PointerReleased()) Release();
  if (pointer.wheel != 0) Tell(HandlerAbove<WheelHandler>(pointer.under.Get()), &WheelHandler::OnWheel, pointer);
}

void Interface::Hover() {
  const Ref<Object> now = HandlerAbove<HoverHandler>(pointer.under.Get());
  if (now == hovered) return;
  const Ref<Object> before = std::exchange(hovered, now);
  Tell(before, &HoverHandler::OnPointerExit, pointer);
  Tell(hovered, &HoverHandler::OnPointerEnter, pointer);
}

void Interface::Press() {
  pointer.pressPosition = pointer.position;
  pointer.dragging = false;
  pointer.pressed = HandlerAbove<PressHandler>(pointer.under.Get());
  clicked = HandlerAbove<ClickHandler>(pointer.under.Get());
  dragged = HandlerAbove<DragHandler>(pointer.under.Get());
  Tell(pointer.pressed, &PressHandler::OnPointerDown, pointer);
  Tell(dragged, &DragHandler::OnPossibleDrag, pointer);
}

void Interface::Drag() {
  if (!dragged) return;
  if (!pointer.dragging) {
    const float way = Distance(pointer.position, pointer.pressPosition) * Canvas::Unit();
    if (way < dragThreshold) return;
    pointer.dragging = true;
    if (pointer.pressed && !(pointer.pressed == dragged)) {
      Tell(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);
    }
    if (!(clicked == dragged)) clicked = {};  // the inner element was dragged along, not clicked
    Tell(dragged, &DragHandler::OnBeginDrag, pointer);
  }
  Tell(dragged, &DragHandler::OnDrag, pointer);
}

void Interface::Release() {
  Tell(std::exchange(pointer.pressed, {}), &PressHandler::OnPointerUp, pointer);
  const Ref<Object> target = std::exchange(clicked, {});
  if (target && HandlerAbove<ClickHandler>(pointer.under.Get()) == target) {
    Tell(target, &ClickHandler::OnPointerClick, pointer);
  }
  const Ref<Object> moved = std::exchange(dragged, {});
  if (pointer.dragging) Tell(moved, &DragHandler::OnEndDrag, pointer);
  pointer.dragging = false;
}

void Click(Object& object) {
  Tell(HandlerAbove<ClickHandler>(&object), &ClickHandler::OnPointerClick, Interface::Current().Pointer());
}

// Finding elements by path

namespace {

bool IsAt(const Object& object, std::string_view path) {
  const size_t slash = path.rfind('/');
  const std::string_view name = path.substr(slash + 1);
  if (name == "*" ? object.SiblingIndex() != 0 : object.Name() != name) return false;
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
