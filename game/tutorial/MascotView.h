#pragma once
#include <array>
#include <string>

#include "engine/ui/Label.h"
#include "game/tutorial/Step.h"

namespace tutorial {

// The Lantern Moth, who explains the game in a bubble.
class MascotView : public engine::Component {
 public:
  static void Describe(engine::Description<MascotView>& d);
  void OnDisable() override;

  // From where it covers least of the screen and nothing of one part of it, if it can be at that side.
  void Say(const std::string& text, Side side, const engine::Rect& awayFrom, const engine::Element& screen);
  void SetDismissible(bool value);

 private:
  struct Spot {
    float middle;  // from that of the screen, as its height
    bool isRight;
  };
  using Covered = std::array<engine::Rect, 2>;  // by the bubble and by the moth
  Covered At(const Spot& spot) const;
  Spot FindSpot(Side side, const engine::Element& screen) const;
  void Take(const Spot& spot);

  engine::Ref<engine::Element> moth, bubble, tail;
  engine::Ref<engine::Object> figure, dismiss;
  engine::Ref<engine::Label> words;
  engine::Rect avoided;
  bool hasSpot = false;
};

}  // namespace tutorial
