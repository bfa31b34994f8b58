#include "game/creatures/CreatureStates.h"

#include <algorithm>
#include <vector>

#include "game/creatures/BaseCreature.h"

namespace creatures {

namespace {

using Hook = void (BaseCreature::*)();

struct Transition {
  Event event;
  State next;
};
using Transitions = std::vector<Transition>;

struct Row {
  State state;
  Transitions transitions{};  // the first match wins
  Hook enter = nullptr, update = nullptr, exit = nullptr;
};

// Adds the transitions that the idle, move and attack states have in common.
Transitions InCombat(Transitions transitions) {
  const Transitions common = {
      {Event::GotHit, State::GotHit},    {Event::Stun, State::Stun},          {Event::Die, State::Die},
      {Event::AttackEnded, State::Idle}, {Event::EnterPortal, State::Portal}, {Event::StartBonusHop, State::BonusHop}};
  transitions.insert(transitions.end(), common.begin(), common.end());
  return transitions;
}

using C = BaseCreature;
const Row rows[] = {
    {.state = State::Load, .transitions = {{Event::OnLoad, State::Spawn}}, .enter = &C::LoadState_Enter},
    {.state = State::Spawn,
     .transitions = {{Event::SpawnEnded, State::Idle}, {Event::SpawnInterrupted, State::Idle}},
     .enter = &C::SpawnState_Enter,
     .exit = &C::SpawnState_Exit},
    {.state = State::Idle,
     .transitions = InCombat({{Event::Move, State::Move}, {Event::Attack, State::Attack}}),
     .enter = &C::IdleState_Enter,
     .update = &C::IdleState_Update},
    {.state = State::Move,
     .transitions = InCombat({{Event::Idle, State::Idle}, {Event::Attack, State::Attack}}),
     .enter = &C::MoveState_Enter,
     .update = &C::MoveState_Update,
     .exit = &C::MoveState_Exit},
    {.state = State::Attack,
     .transitions = InCombat({{Event::Idle, State::Idle}, {Event::Move, State::Move}}),
     .enter = &C::AttackState_Enter,
     .update = &C::AttackState_Update,
     .exit = &C::AttackState_Exit},
    {.state = State::GotHit,
     .transitions = {{Event::GotHit, State::GotHit},
                     {Event::GotHitEnded, State::Idle},
                     {Event::Stun, State::Stun},
                     {Event::Die, State::Die},
                     {Event::EnterPortal, State::Portal}},
     .enter = &C::GotHitState_Enter,
     .update = &C::GotHitState_Update},
    {.state = State::Stun,
     .transitions = {{Event::StunEnded, State::Idle}, {Event::GotHit, State::GotHit}, {Event::Die, State::Die}},
     .enter = &C::StunState_Enter,
     .update = &C::StunState_Update,
     .exit = &C::StunState_Exit},
    {.state = State::Die, .enter = &C::DieState_Enter, .update = &C::DieState_Update, .exit = &C::DieState_Exit},
    {.state = State::Portal,
     .transitions = {{Event::ExitPortal, State::Idle}},
     .enter = &C::PortalState_Enter,
     .exit = &C::PortalState_Exit},
    {.state = State::BonusHop,
     .transitions = {{Event::EndBonusHop, State::Idle}},
     .enter = &C::BonusHopState_Enter,
     .update = &C::BonusHopState_Update,
     .exit = &C::BonusHopState_Exit},
};

class CreatureState : public StateMachine::Behaviour {
 public:
  CreatureState(BaseCreature& creature, const Row& row) : creature(creature), row(row) {}

  std::optional<State> Enter(std::optional<State>) override {
    Call(row.enter);
    return {};
  }
  void Exit(State) override { Call(row.exit); }
  void Service() override { Call(row.update); }
  std::optional<State> Event(creatures::Event event) override {
    const auto transition = std::ranges::find(row.transitions, event, &Transition::event);
    if (transition == row.transitions.end()) return {};
    return transition->next;
  }

 private:
  void Call(Hook hook) {
    if (hook) (creature.*hook)();
  }

  BaseCreature& creature;
  const Row& row;
};

}  // namespace

std::unique_ptr<StateMachine> MakeCreatureStates(BaseCreature& creature, std::string name) {
  auto machine = std::make_unique<StateMachine>(std::move(name));
  for (const Row& row : rows) machine->Add(row.state, std::make_unique<CreatureState>(creature, row));
  return machine;
}

}  // namespace creatures
