#pragma once
#include <array>
#include <functional>
#include <string>

#include "engine/scene/Component.h"

namespace ui {

// What a motion changes on its object: the place of its element, its size in shares, its turn in degrees, the colour or
// the alpha of all that it shows.
enum class Moved { Place, Scale, Turn, Colour, Alpha };

// One to four numbers, as many as the moved value has; a colour as "#RRGGBB".
using Amounts = std::array<float, 4>;

// Moves one value of its object. Time runs as outside the game, so that it goes on while that is paused.
class Motion : public engine::Component {
 public:
  static void Describe(engine::Description<Motion>& d);

  void Play(std::function<void()> whenDone = {});  // from the start; who waited for an earlier play is forgotten
  void Stop();                                     // at its end
  bool IsPlaying() const { return passed >= 0; }

  void OnEnable() override;
  void OnUpdate() override;

  // Plays all of that name at and below the object, and tells once the last has ended; at once if there is none.
  static void PlayAll(engine::Object& top, std::string_view name, std::function<void()> whenDone = {});

 private:
  void Apply(float share) const;
  void End();

  std::string name;
  Moved moves = Moved::Alpha;
  Amounts from{}, to{1, 1, 1, 1};
  float time = 0.25f, delay = 0;  // seconds
  bool plays = true;              // whenever the object appears
  bool loops = false;
  bool returns = false;  // to its start, in the second half of its time

  float waited = 0, passed = -1;  // of the delay, then of the time; below 0 it rests
  std::function<void()> done;
};

}  // namespace ui
