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
//
// The cards show entries, for example the opponents in the arena. These repeat endlessly in both directions. So each
// card also has a position, which simply counts on. With three entries:
//
//   position  ... -2  -1   0   1   2   3   4 ...
//   entry     ...  1   2   0   1   2   0   1 ...
class CarouselView : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<CarouselView>& d);

  using FillCard = std::function<void(engine::Object& card, int entry)>;
  void Show(int newEntryCount, int selectedEntry, FillCard newFillCard);
  void RefreshCards();                              // updates all cards where they are
  int Selected() const { return EntryAt(target); }  // the entry in the middle, or the one that is moving there
  bool IsResting() const { return state == State::Resting; }
  engine::Event<int> onSelected;  // raised with the selected entry each time the carousel comes to rest

  void Next() { Turn(1); }
  void Previous() { Turn(-1); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  enum class State {
    Resting,  // the selected card is exactly in the middle
    Dragged,  // follows the pointer
    Gliding,  // moves to `target` on its own
  };

  int EntryAt(int position) const;
  void Turn(int steps);
  void MeasureSpeed();
  int CardsAfterFlick() const;
  void Glide();
  void Arrange();
  void Place(engine::Object& card, float offset) const;
  void MarkSelected();

  engine::Ref<engine::Object> cards;
  engine::Ref<engine::Icon> mark;     // template for the marks, one per entry
  engine::Ref<engine::Label> number;  // replaces the marks if there are too many entries
  engine::Vector2 sideSize{152, 330};
  float sideDistance = 204;

  static constexpr int cardCount = 5;  // three visible, plus one coming in on each side
  std::array<int, cardCount> cardPositions{};
  int entryCount = 0;
  FillCard fillCard;
  engine::Vector2 middleSize, middle;  // size and place of the selected card

  State state = State::Resting;
  float scrollPosition = 0;  // the position that is now in the middle; 1.5 is halfway between two cards
  int target = 0;            // the position that will be in the middle in the end

  // The drag
  float dragStart = 0;         // `scrollPosition` when it began
  float previousPosition = 0;  // `scrollPosition` in the previous frame
  float speed = 0;             // in cards per second; negative if it moves backwards
};

}  // namespace ui
