#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "game/tutorial/Step.h"

namespace tutorial {

// The Lantern Moth, which explains the game. It sits at the left or right of the screen, next to its speech bubble.
// Both appear wherever they cover the fewest buttons and texts.
class MascotView : public engine::Component {
 public:
  static void Describe(engine::Description<MascotView>& d);
  void OnDisable() override;

  // Only covers `awayFrom` if there is no other way. If several spots are equally good, takes the one at the given
  // side.
  void Say(const std::string& text, Side side, const engine::Rect& awayFrom, const engine::Element& screen);
  void ShowButton(const char* term);  // call this before `Say`, which makes room for it; null hides the button

 private:
  struct Spot {
    float height;  // above the middle of the screen
    bool isRight;
  };
  using Areas = std::array<engine::Rect, 2>;  // of the bubble and the moth
  Areas AreasAt(const Spot& spot) const;
  std::vector<Spot> SpotsFor(Side side) const;
  Spot FindBestSpot(Side side, const engine::Element& screen) const;
  void MoveTo(const Spot& spot);

  engine::Ref<engine::Element> moth, bubble, tail;
  engine::Ref<engine::Object> figure, dismiss;
  engine::Ref<engine::Label> words, answer;  // in the bubble and on its button
  engine::Rect avoided;                      // the area to keep away from
  bool hasSpot = false;                      // false until the moth has found one on the current screen
};

}  // namespace tutorial
