#include "game/creatures/CreatureStates.h"

#include <algorithm>
#include <vector>

#include "game/creatures/BaseCreature.h"

namespace creatures {

namespace {

using Hook = void (BaseCreature::*)();

struct Transition {
  std::string_view event;
  const char* next;
};
using Transitions = std::vector<Transition>;

struct Row {
  const char* name;
  Transitions transitions{};  // the first match wins
  Hook enter = nullptr, update = nullptr, exit = nullptr;
};

// Adds the transitions that the idle, move and attack states have in common.
Transitions InCombat(Transitions transitions) {
  const Transitions common = {{events::GotHit, states::GotHit},
                              {events::Stun, states::Stun},
                              {events::Die, states::Die},
                              {events::AttackEnded, states::Idle},
                              {events::EnterPortal, states::Portal},
                              {events::StartBonusHop, states::BonusHop}};
  transitions.insert(transitions.end(), common.begin(), common.end());
  return transitions;
}

using C = BaseCreature;
const Row rows[] = {
    {.name = states::Load, .transitions = {{events::OnLoad, states::Spawn}}, .enter = &C::LoadState_Enter},
    {.name = states::Spawn,
     .transitions = {{events::SpawnEnded, states::Idle}, {events::SpawnInterrupted, states::Idle}},
     .enter = &C::SpawnState_Enter,
     .exit = &C::SpawnState_Exit},
    {.name = states::Idle,
     .transitions = InCombat({{events::Move, states::Move}, {events::Attack, states::Attack}}),
     .enter = &C::IdleState_Enter,
     .update = &C::IdleState_Update},
    {.name = states::Move,
     .transitions = InCombat({{events::Idle, states::Idle}, {events::Attack, states::Attack}}),
     .enter = &C::MoveState_Enter,
     .update = &C::MoveState_Update,
     .exit = &C::MoveState_Exit},
    {.name = states::Attack,
     .transitions = InCombat({{events::Idle, states::Idle}, {events::Move, states::Move}}),
     .enter = &C::AttackState_Enter,
     .update = &C::AttackState_Update,
     .exit = &C::AttackState_Exit},
    {.name = states::GotHit,
     .transitions = {{events::GotHit, states::GotHit},
                     {events::GotHitEnded, states::Idle},
                     {events::Stun, states::Stun},
                     {events::Die, states::Die},
                     {events::EnterPortal, states::Portal}},
     .enter = &C::GotHitState_Enter,
     .update = &C::GotHitState_Update},
    {.name = states::Stun,
     .transitions = {{events::StunEnded, states::Idle}, {events::GotHit, states::GotHit}, {events::Die, states::Die}},
     .enter = &C::StunState_Enter,
     .update = &C::StunState_Update,
     .exit = &C::StunState_Exit},
    {.name = states::Die, .enter = &C::DieState_Enter, .update = &C::DieState_Update, .exit = &C::DieState_Exit},
    {.name = states::Portal,
     .transitions = {{events::ExitPortal, states::Idle}},
     .enter = &C::PortalState_Enter,
     .exit = &C::PortalState_Exit},
    {.name = states::BonusHop,
     .transitions = {{events::EndBonusHop, states::Idle}},
     .enter = &C::BonusHopState_Enter,
     .update = &C::BonusHopState_Update,
     .exit = &C::BonusHopState_Exit},
};

class CreatureState : public foundation::State {
 public:
  CreatureState(BaseCreature& creature, const Row& row) : creature(creature), row(row) {}

  std::string Enter(const std::string&) override { return Call(row.enter); }
  std::string Exit(const std::string&) override { return Call(row.exit); }
  void Service() override { Call(row.update); }
  std::string Event(const std::string& name) override {
    const auto transition = std::ranges::find(row.transitions, std::string_view(name), &Transition::event);
    return transition == row.transitions.end() ? "" : transition->next;
  }

 private:
  std::string Call(Hook hook) {
    if (hook) (creature.*hook)();
    return {};
  }

  BaseCreature& creature;
  const Row& row;
};

}  // namespace

std::unique_ptr<foundation::StateMachine> MakeCreatureStates(BaseCreature& creature, std::string name) {
  auto machine = std::make_unique<foundation::StateMachine>(std::move(name));
  for (const Row& row : rows) machine->Add(row.name, std::make_unique<CreatureState>(creature, row));
  return machine;
}

}  // namespace creatures
