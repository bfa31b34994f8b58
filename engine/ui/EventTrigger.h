/*
 * Turns the pointer callbacks of four handler interfaces into events that other code can subscribe
 * to. Each override passes its kind and the pointer event to Tell(), which raises the matching
 * entry of one array; On() gives listeners access to that same entry.
 */
#pragma once
#include <array>

#include "engine/ui/PointerEvent.h"

namespace engine {

// The values serve as indices into `events`, so they must stay consecutive from 0.
enum class PointerEventKind { Enter, Exit, Down, Up, Click, PossibleDrag, BeginDrag, Drag, EndDrag };

// Makes any element tell others of the pointer.
class EventTrigger : public Component,
                     public HoverHandler,
                     public PressHandler,
                     public ClickHandler,
                     public DragHandler {
 public:
  // Returns a reference into this component, so it is valid only as long as the component exists.
  Event<const PointerEvent&>& On(PointerEventKind kind) { return events[static_cast<size_t>(kind)]; }

  void OnPointerEnter(const PointerEvent& event) override { Tell(PointerEventKind::Enter, event); }
  void OnPointerExit(const PointerEvent& event) override { Tell(PointerEventKind::Exit, event); }
  void OnPointerDown(const PointerEvent& event) override { Tell(PointerEventKind::Down, event); }
  void OnPointerUp(const PointerEvent& event) override { Tell(PointerEventKind::Up, event); }
  void OnPointerClick(const PointerEvent& event) override { Tell(PointerEventKind::Click, event); }
  void OnPossibleDrag(const PointerEvent& event) override { Tell(PointerEventKind::PossibleDrag, event); }
  void OnBeginDrag(const PointerEvent& event) override { Tell(PointerEventKind::BeginDrag, event); }
  void OnDrag(const PointerEvent& event) override { Tell(PointerEventKind::Drag, event); }
  void OnEndDrag(const PointerEvent& event) override { Tell(PointerEventKind::EndDrag, event); }

 private:
  void Tell(PointerEventKind kind, const PointerEvent& event) { On(kind).RaiseEach(event); }

  // One for each PointerEventKind; a new kind needs a larger array.
  std::array<Event<const PointerEvent&>, 9> events;
};

}  // namespace engine
