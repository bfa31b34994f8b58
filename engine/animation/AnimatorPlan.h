#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// An animation state machine. Creatures of many shapes share one plan, but each has its own clips:
//   bool moving
//   trigger attack
//   state base.spawn plays spawn                     the first state is the initial one
//   state base.walk plays walk{move_type} at move_speed
//   from base.spawn to base.idle at end
//   from base.idle to base.walk when moving in .12   cross-fades for .12 seconds; the default is .1
//   from any to base.attack on attack
// A clip name may end in parameters, which are replaced by their integer values. If there is no such clip, the last
// parameter is dropped, and so on: hit{side}{height} can stand for hit10, hit1 or just hit.
struct AnimatorPlan {
  enum class Kind { Bool, Int, Float, Trigger };
  struct Parameter {
    std::string name;
    Kind kind;
  };
  struct State {
    std::string name, clip;
    int speedParameter = -1;  // index of the parameter that multiplies the speed, or -1
  };
  struct Transition {
    enum class Cause { End, True, False, Trigger };
    int from = -1;  // -1 means any state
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
