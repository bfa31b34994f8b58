/*
 * One static table of transitions serves all creatures. Each row becomes a behaviour in a
 * creature's machine, which runs that creature's own enter, update and exit functions and looks up
 * events in the row. The behaviours own their functions but only refer to the transitions.
 */
#include "game/creatures/CreatureStates.h"

#include <algorithm>
#include <vector>

namespace creatures {

namespace {

struct Transition {
  Event event;
  State next;
};
using Transitions = std::vector<Transition>;

struct Row {
  State state;
  Transitions transitions;  // the first match wins
};

// Adds the transitions that the idle, move and attack states have in common.
Transitions InCombat(Transitions transitions) {
  // These go after the state's own transitions, so a state can override one of them: the lookup
  // stops at the first match.
  const Transitions common = {
      {Event::GotHit, State::GotHit},    {Event::Stun, State::Stun},          {Event::Die, State::Die},
      {Event::AttackEnded, State::Idle}, {Event::EnterPortal, State::Portal}, {Event::StartBonusHop, State::BonusHop}};
  transitions.insert(transitions.end(), common.begin(), common.end());
  return transitions;
}

// No event leads out of Die. Portal and BonusHop each have a single way out, so hits, stuns and
// even Die are ignored there.
const Row rows[] = {
    {State::Load, {{Event::OnLoad, State::Spawn}}},
    {State::Spawn, {{Event::SpawnEnded, State::Idle}, {Event::SpawnInterrupted, State::Idle}}},
    {State::Idle, InCombat({{Event::Move, State::Move}, {Event::Attack, State::Attack}})},
    {State::Move, InCombat({{Event::Idle, State::Idle}, {Event::Attack, State::Attack}})},
    {State::Attack, InCombat({{Event::Idle, State::Idle}, {Event::Move, State::Move}})},
    {State::GotHit,
     {{Event::GotHit, State::GotHit},
      {Event::GotHitEnded, State::Idle},
      {Event::Stun, State::Stun},
      {Event::Die, State::Die},
      {Event::EnterPortal, State::Portal}}},
    {State::Stun, {{Event::StunEnded, State::Idle}, {Event::GotHit, State::GotHit}, {Event::Die, State::Die}}},
    {State::Die, {}},
    {State::Portal, {{Event::ExitPortal, State::Idle}}},
    {State::BonusHop, {{Event::EndBonusHop, State::Idle}}},
};

class CreatureState : public StateMachine::Behaviour {
 public:
  CreatureState(const Transitions& transitions, StateActions actions)
      : transitions(transitions), actions(std::move(actions)) {}

  std::optional<State> Enter(std::optional<State>) override {
    // Calling an empty `std::function` throws, so each action is checked first.
    if (actions.enter) actions.enter();
    return {};
  }
  void Exit(State) override {
    if (actions.exit) actions.exit();
  }
  void Service() override {
    if (actions.update) actions.update();
  }
  // Inside the class, `Event` means this method, so the enum needs its namespace.
  std::optional<State> Event(creatures::Event event) override {
    const auto transition = std::ranges::find(transitions, event, &Transition::event);
    if (transition == transitions.end()) return {};
    return transition->next;
  }

 private:
  // Must outlive the machine. The rows do, because they are static.
  const Transitions& transitions;
  const StateActions actions;
};

}  // namespace

std::unique_ptr<StateMachine> MakeCreatureStates(std::string name, CreatureActions actions) {
  auto machine = std::make_unique<StateMachine>(std::move(name));
  // For a state that the caller left out, `actions[]` creates empty actions, so it still gets its
  // transitions.
  for (const Row& row : rows)
    machine->Add(row.state, std::make_unique<CreatureState>(row.transitions, std::move(actions[row.state])));
  return machine;
}

}  // namespace creatures
