#pragma once
#include <array>
#include <functional>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// An endless carousel whose middle card is selected. The player drags or flicks it, or presses an arrow or a card at
// the side. The only child of "Cards" is the template, and has the size and position of the selected card; cards at the
// side are smaller and darker.
class CarouselView : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<CarouselView>& d);

  using FillCard = std::function<void(engine::Object& card, int index)>;
  void Show(int newCount, int newSelected, FillCard newFillCard);
  void RefreshCards();  // updates all cards where they are
  int Selected() const { return IndexAt(goal); }
  bool IsSelected() const { return isResting; }  // false while it is moving
  engine::Event<int> OnSelected;                 // raised each time it comes to rest

  void Next() { Turn(1); }
  void Previous() { Turn(-1); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  static constexpr int cardCount = 5;  // three visible, plus one coming in on each side
  int IndexAt(int position) const;     // positions wrap around: -1 is the last entry
  void Turn(int steps);
  void MeasureSpeed();
  int CardsAfterFlick() const;  // how many more cards pass by; negative if it moves backwards
  void Glide();                 // towards `goal`
  void Arrange();
  void Place(engine::Object& object, float distance) const;
  void MarkSelected();

  engine::Ref<engine::Object> cards;
  engine::Ref<engine::Icon> mark;     // template for the marks, one per entry
  engine::Ref<engine::Label> number;  // replaces the marks if there are too many entries
  engine::Vector2 sideSize{152, 330};
  float sideDistance = 204;

  int count = 0;
  FillCard fillCard;
  std::array<int, cardCount> shown{};  // the carousel position that each card currently shows
  engine::Vector2 middleSize, middle;

  float scrollPosition = 0;  // the position currently in the middle
  int goal = 0;              // the position it is moving to
  bool dragging = false, isResting = true;
  float dragStart = 0, previousPosition = 0;
  float speed = 0;  // of the drag, in cards per second
};

}  // namespace ui
