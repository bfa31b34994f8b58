/*
 * Parses an animation state machine from text, line by line, into parameters, states and
 * transitions. ReadAnimatorPlan picks a reader by the first word of a line and hands it the plan
 * built so far, in which names are turned into indices at once. A parameter or state must
 * therefore be declared above the first line that refers to it, or reading throws.
 */
#include "engine/animation/AnimatorPlan.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace engine {

namespace {

using Cause = AnimatorPlan::Transition::Cause;

// If two entries have the same name, the first one is found.
int Find(const auto& list, std::string_view name) {
  for (size_t i = 0; i < list.size(); ++i) {
    if (list[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

// Passes an index through, but turns the -1 of a failed search into an exception that says what
// was missing.
int Need(int found, std::string_view kind, std::string_view name) {
  if (found < 0) throw std::invalid_argument(fmt::format("there is no {} \"{}\"", kind, name));
  return found;
}

int NeedParameter(const AnimatorPlan& plan, std::string_view name) {
  return Need(plan.FindParameter(name), "parameter", name);
}
int NeedState(const AnimatorPlan& plan, std::string_view name) {
  return Need(plan.FindState(name), "state", name);
}

void ReadState(TextLine& line, AnimatorPlan& plan) {
  AnimatorPlan::State state;
  state.name = line.Word("the state's name");
  if (line.Take("plays")) state.clip = line.Word("a clip");
  if (line.Take("at")) state.speedParameter = NeedParameter(plan, line.Word("a parameter"));
  plan.states.push_back(std::move(state));
}

void ReadTransition(TextLine& line, AnimatorPlan& plan) {
  AnimatorPlan::Transition transition;
  if (!line.Take("any")) transition.from = NeedState(plan, line.Word("a state"));
  if (!line.Take("to")) throw std::invalid_argument("expected \"to\"");
  transition.to = NeedState(plan, line.Word("a state"));
  if (line.Take("when")) {
    const bool isNot = line.Take("not");
    transition.cause = isNot ? Cause::False : Cause::True;
    transition.parameter = NeedParameter(plan, line.Word("a parameter"));
  } else if (line.Take("on")) {
    transition.cause = Cause::Trigger;
    transition.parameter = NeedParameter(plan, line.Word("a trigger"));
  } else if (!line.Take("at") || !line.Take("end")) {
    // Reached if "at" or the "end" after it is missing. With both, the transition keeps its
    // default cause, End.
    throw std::invalid_argument("expected \"when\", \"on\" or \"at end\"");
  }
  if (line.Take("in")) transition.blend = line.Number();
  plan.transitions.push_back(transition);
}

}  // namespace

int AnimatorPlan::FindParameter(std::string_view name) const {
  return Find(parameters, name);
}
int AnimatorPlan::FindState(std::string_view name) const {
  return Find(states, name);
}

AnimatorPlan ReadAnimatorPlan(const std::filesystem::path& file) {
  AnimatorPlan plan;
  ReadLines(file, [&](TextLine& line, int) {
    if (line.Take("state")) return ReadState(line, plan);
    if (line.Take("from")) return ReadTransition(line, plan);
    const auto kind = ReadText<AnimatorPlan::Kind>(line.Word("state, from or the kind of a parameter"));
    plan.parameters.push_back({std::string(line.Word("the parameter's name")), kind});
  });
  // The first state is the initial one, so a plan without states would have nowhere to start.
  if (plan.states.empty()) throw std::runtime_error(file.string() + ": there must be at least one state");
  return plan;
}

}  // namespace engine
