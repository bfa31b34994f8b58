#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Which movement follows which. Creatures of many shapes share one plan; each has its own clips:
//   bool moving
//   trigger attack
//   state base.spawn plays spawn                     the first state is the one it starts in
//   state base.walk plays walk{move_type} at move_speed
//   from base.spawn to base.idle at end
//   from base.idle to base.walk when moving in .12   blended over so many seconds, .1 if not said
//   from any to base.attack on attack
// A clip's name may end in parameters, whole numbers. Where there is no such clip the last of them is left out, and so
// on: for hit{side}{height} there may be hit10, hit1 or just hit.
struct AnimatorPlan {
  enum class Kind { Bool, Int, Float, Trigger };
  struct Parameter {
    std::string name;
    Kind kind;
  };
  struct State {
    std::string name, clip;
    int speed = -1;  // the parameter that multiplies it
  };
  struct Transition {
    enum class Cause { End, True, False, Trigger };
    int from = -1;  // any
    int to = 0;
    Cause cause = Cause::End;
    int parameter = -1;
    float blend = 0.1f;
  };

  std::vector<Parameter> parameters;
  std::vector<State> states;
  std::vector<Transition> transitions;

  int FindParameter(std::string_view name) const;  // -1 if there is none
  int FindState(std::string_view name) const;
};

AnimatorPlan ReadAnimatorPlan(const std::filesystem::path& file);

}  // namespace engine
