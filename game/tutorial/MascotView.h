#pragma once
#include <array>
#include <string>

#include "engine/ui/Label.h"
#include "game/tutorial/Step.h"

namespace tutorial {

// The Lantern Moth, which explains the game in a speech bubble.
class MascotView : public engine::Component {
 public:
  static void Describe(engine::Description<MascotView>& d);
  void OnDisable() override;

  // Picks the position that covers as little of the screen as possible and, above all, nothing of `awayFrom`. If
  // several are equally good, the one at the given side wins.
  void Say(const std::string& text, Side side, const engine::Rect& awayFrom, const engine::Element& screen);
  void ShowButton(const char* term);  // call this before `Say`, which makes room for it; null hides the button

 private:
  struct Spot {
    float height;  // above the middle of the screen
    bool isRight;
  };
  using Areas = std::array<engine::Rect, 2>;  // of the bubble and the moth
  Areas AreasAt(const Spot& spot) const;
  Spot FindSpot(Side side, const engine::Element& screen) const;
  void MoveTo(const Spot& spot);

  engine::Ref<engine::Element> moth, bubble, tail;
  engine::Ref<engine::Object> figure, dismiss;
  engine::Ref<engine::Label> words, answer;  // in the bubble and on its button
  engine::Rect avoided;
  bool hasSpot = false;
};

}  // namespace tutorial
