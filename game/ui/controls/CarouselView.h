#pragma once
#include <array>
#include <functional>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// An endless ring of cards, the middle one of which is chosen. The player drags or throws it, presses a card beside the
// middle, or the arrows. The pattern, the one child of "Cards", stands where the chosen card does; those beside it are
// smaller and darker.
class CarouselView : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<CarouselView>& d);

  using Write = std::function<void(engine::Object& card, int index)>;
  void Show(int newCount, int newSelected, Write newWrite);
  void Rewrite();  // all cards, where they are
  int Selected() const { return IndexAt(goal); }
  bool IsSelected() const { return isResting; }  // it has come to rest
  engine::Event<int> OnSelected;                 // each time it does

  void Next() { Turn(1); }
  void Previous() { Turn(-1); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  static constexpr int cardCount = 5;  // three in sight, and one that comes on each side
  int IndexAt(int position) const;
  void Turn(int steps);
  void MeasureSpeed();
  int ThrownCards() const;
  void Glide();  // to its goal
  void Arrange();
  void Place(engine::Object& object, float distance) const;
  void MarkSelected();

  engine::Ref<engine::Object> cards;
  engine::Ref<engine::Icon> mark;     // one for each thing
  engine::Ref<engine::Label> number;  // in their place where there are too many
  engine::Vector2 sideSize{152, 330};
  float sideDistance = 204;

  int count = 0;
  Write write;
  std::array<int, cardCount> shown{};  // which position of the ring each card has
  engine::Vector2 middleSize, middle;

  float place = 0;  // the position that is in the middle now
  int goal = 0;     // and the one that will be
  bool dragging = false, isResting = true;
  float dragStart = 0, placeBefore = 0;
  float speed = 0;  // of the drag, in cards a second
};

}  // namespace ui
