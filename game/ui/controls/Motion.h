#pragma once
#include <array>
#include <functional>
#include <string>

#include "engine/scene/Component.h"

namespace ui {

// The property that a motion animates: the element's position, the object's scale or its rotation in degrees, the
// element's colour, or the alpha of everything it shows.
enum class AnimatedProperty { Place, Scale, Turn, Colour, Alpha };

// One to four numbers, depending on the property. Colours are written as "#RRGGBB".
using Amounts = std::array<float, 4>;

// Animates one property of its object. It runs on real time, so it carries on while the game is paused.
class Motion : public engine::Component {
 public:
  static void Describe(engine::Description<Motion>& d);

  void Play(std::function<void()> whenDone = {});  // from the start; replaces the callback of an earlier call
  void Stop();                                     // jumps to the end
  bool IsPlaying() const { return passed >= 0; }

  void OnEnable() override;
  void OnUpdate() override;

  // Plays all motions of that name at and below the object. Calls `whenDone` after the last one, or immediately if
  // there are none.
  static void PlayAll(engine::Object& top, std::string_view name, std::function<void()> whenDone = {});

 private:
  void Apply(float progress) const;
  void End();

  std::string name;
  AnimatedProperty property = AnimatedProperty::Alpha;
  Amounts from{}, to{1, 1, 1, 1};
  float time = 0.25f, delay = 0;  // seconds
  bool playOnEnable = true;       // starts whenever the object becomes active
  bool loops = false;
  bool returns = false;  // goes back to `from` in the second half of `time`

  float waited = 0, passed = -1;  // seconds into `delay`, then into `time`; `passed` is negative when idle
  std::function<void()> onDone;
};

}  // namespace ui
