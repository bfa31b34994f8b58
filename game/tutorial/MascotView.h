#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Label.h"

namespace tutorial {

// The Lantern Moth, which explains the game in a speech bubble. It sits at the left or right of the screen, with the
// bubble next to it. There are eight spots for the two. They take the one where they cover the fewest buttons and
// texts.
class MascotView : public engine::Component {
 public:
  struct Speech {
    std::string text;
    std::string button;     // below the text, to close the bubble; empty if there is none
    engine::Rect awayFrom;  // only covered if there is no other way
    bool operator==(const Speech&) const = default;
  };

  static void Describe(engine::Description<MascotView>& d);
  void OnDisable() override;
  void Say(const Speech& speech, const engine::Element& screen);  // call this in every frame

 private:
  struct Spot {
    float height;  // above the middle of the screen
    bool isRight;
  };
  void Write(const Speech& speech);  // into the bubble, whose height depends on the text
  std::vector<Spot> AllSpots() const;
  std::array<engine::Rect, 2> AreasAt(const Spot& spot) const;  // of the bubble and the moth
  Spot FindBestSpot(const engine::Element& screen) const;
  void MoveTo(const Spot& spot);

  engine::Ref<engine::Element> moth, bubble, tail;
  engine::Ref<engine::Object> figure;  // the model of the moth
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Object> button;
  engine::Ref<engine::Label> buttonText;
  bool mustLookAgain = false;     // for a spot, in the next frame
  std::optional<Speech> current;  // empty if the moth has yet to look for a spot on this screen
};

}  // namespace tutorial
