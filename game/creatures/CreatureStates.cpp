#include "game/creatures/CreatureStates.h"

#include <algorithm>
#include <vector>

#include "game/creatures/BaseCreature.h"

namespace creatures {

namespace {

using Hook = void (BaseCreature::*)();

struct Answer {
  std::string_view event;
  const char* next;
};
using Answers = std::vector<Answer>;

struct Row {
  const char* name;
  Answers answers{};  // the first one counts
  Hook enter = nullptr, update = nullptr, exit = nullptr;
};

Answers InCombat(Answers first) {
  const Answers always = {{events::GotHit, "GotHitState"},
                          {events::Stun, "StunState"},
                          {events::Die, "DieState"},
                          {events::AttackEnded, "IdleState"},
                          {events::EnterPortal, "PortalState"},
                          {events::EnterSpecialTransition, "SpecialTransitionState"}};
  first.insert(first.end(), always.begin(), always.end());
  return first;
}

using C = BaseCreature;
const Row rows[] = {
    {.name = "LoadState", .answers = {{events::OnLoad, "SpawnState"}}, .enter = &C::LoadState_Enter},
    {.name = "SpawnState",
     .answers = {{events::SpawnEnded, "IdleState"}, {events::SpawnInterrupted, "IdleState"}},
     .enter = &C::SpawnState_Enter,
     .exit = &C::SpawnState_Exit},
    {.name = "IdleState",
     .answers = InCombat({{events::Move, "MoveState"}, {events::Attack, "AttackState"}}),
     .enter = &C::IdleState_Enter,
     .update = &C::IdleState_Update},
    {.name = "MoveState",
     .answers = InCombat({{events::Idle, "IdleState"}, {events::Attack, "AttackState"}}),
     .enter = &C::MoveState_Enter,
     .update = &C::MoveState_Update,
     .exit = &C::MoveState_Exit},
    {.name = "AttackState",
     .answers = InCombat({{events::Idle, "IdleState"}, {events::Move, "MoveState"}}),
     .enter = &C::AttackState_Enter,
     .update = &C::AttackState_Update,
     .exit = &C::AttackState_Exit},
    {.name = "GotHitState",
     .answers = {{events::GotHit, "GotHitState"},
                 {events::GotHitEnded, "IdleState"},
                 {events::Stun, "StunState"},
                 {events::Die, "DieState"},
                 {events::EnterPortal, "PortalState"}},
     .enter = &C::GotHitState_Enter,
     .update = &C::GotHitState_Update},
    {.name = "StunState",
     .answers = {{events::StunEnded, "IdleState"}, {events::GotHit, "GotHitState"}, {events::Die, "DieState"}},
     .enter = &C::StunState_Enter,
     .update = &C::StunState_Update,
     .exit = &C::StunState_Exit},
    {.name = "DieState", .enter = &C::DieState_Enter, .update = &C::DieState_Update, .exit = &C::DieState_Exit},
    {.name = "PortalState",
     .answers = {{events::ExitPortal, "IdleState"}},
     .enter = &C::PortalState_Enter,
     .exit = &C::PortalState_Exit},
    {.name = "SpecialTransitionState",
     .answers = {{events::ExitSpecialTransition, "IdleState"}},
     .enter = &C::SpecialTransitionState_Enter,
     .update = &C::SpecialTransitionState_Update,
     .exit = &C::SpecialTransitionState_Exit},
};

class CreatureState : public foundation::State {
 public:
  CreatureState(BaseCreature& creature, const Row& row) : creature(creature), row(row) {}

  std::string Enter(const std::string&) override { return Call(row.enter); }
  std::string Exit(const std::string&) override { return Call(row.exit); }
  void Service() override { Call(row.update); }
  std::string Event(const std::string& name) override {
    const auto answer = std::ranges::find(row.answers, std::string_view(name), &Answer::event);
    return answer == row.answers.end() ? "" : answer->next;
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
