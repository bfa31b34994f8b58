/*
 * Runs a viewing dungeon in which a monster acts on command. Load makes a location and asks the
 * game for it; once OnUpdate sees that very location loaded, Begin takes hold of the hero and
 * switches him off. From then on SetMonster and LoadPlaceableItem place copies beside him, and
 * PlayMobAnimation stores a command that OnUpdate passes to Execute when the monster is ready. A
 * walk spans many updates, so it is kept as a list of corners that Walk works through. Monsters
 * and items need the hero, so the stage must be open before they are placed.
 */
#include "game/devtools/Stage.h"

#include "engine/core/Time.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/MonsterRecords.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/online/ArenaRecords.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/run/Run.h"
#include "game/world/items/RoomItem.h"

namespace devtools {

using creatures::BaseMonster;
using engine::Vector3;
using world::RoomItem;

namespace {

constexpr int level = 30;  // monsters of this level have all their skills
constexpr double pause = 3;

assets::Templates& Resources() {
  return app::App::Service<assets::Templates>();
}

// Loads the template by its component T and puts the copy under the run's object. The position is
// handed over as a callback to Instantiate, and the result is the same component on the copy.
template <class T>
T& CreateCopy(const std::string& path, Vector3 position) {
  const auto place = [&](engine::Object& copy) { copy.SetPosition(position); };
  engine::Object& parent = app::Session<run::Run>().Owner();
  return engine::Instantiate(Resources().Load<T>(path).Owner(), &parent, place).template Need<T>();
}

}  // namespace

// Adds the stage to the game's object on the first call and returns that same one afterwards, so
// callers share its state.
Stage& Stage::Of(app::Game& game) {
  Stage* existing = game.Owner().Get<Stage>();
  return existing ? *existing : game.Owner().Add<Stage>();
}

void Stage::Load(config::Theme theme) {
  auto dungeon = std::make_shared<config::Location>();
  dungeon->theme = theme;
  dungeon->level = level;
  // The portal to the boss opens once the hero has found enough scrolls. In this dungeon, there are none to find.
  dungeon->scrollsAmount = 1;
  location = dungeon;
  // The location has to be in place before the event asks for loading.
  app::App::Game().nextLocation = location;
  app::App::FSM().Event(app::Event::LoadLocation);
}

void Stage::OnUpdate() {
  const app::Game& game = app::App::Game();
  // Compares addresses, not contents: another dungeon with the same theme and level doesn't count
  // as the stage. That is why Load keeps its own pointer.
  const bool isLoaded = location && game.isInLocation && game.Location() == location.get();
  if (isLoaded && !hero) Begin();
  if (!monster) return;
  // Replaces a dead monster by a new one of the same id, which is what makes the Dead command
  // repeatable.
  if (monster->HasFinishedDying()) SetMonster(monsterId);
  if (walk) return Walk();
  const bool isReady = monster->IsIdling() && engine::Time::Now() >= nextCommandTime;
  if (!command || !isReady) return;
  // Copied, because the reset below would otherwise destroy the command before it is carried out.
  // With loop on, it stays stored and comes round again.
  const Command current = *command;
  // The pause counts from the start of a command, not its end. After an animation of two seconds
  // one second is left; after one of five the next command follows as soon as the monster idles.
  nextCommandTime = engine::Time::Now() + pause;
  if (!loop) command.reset();
  Execute(current);
}

// Monsters ignore a dead hero. They would attack a living one instead of following commands.
void Stage::Begin() {
  command.reset();
  hero = app::Session<creatures::HeroBody>();
  hero->SetEnabled(false);
  hero->SetAlive(false);
}

// To the right of the hero as seen by the camera; to the left if `distance` is negative.
Vector3 Stage::PositionBeside(float distance) const {
  const Vector3 viewDirection = app::Session<presentation::CameraControl>().Owner().Forward();
  // Turns the view direction a quarter about the vertical axis: looking along (0, 0, 1) gives (1,
  // 0, 0). The height is dropped before normalizing, so the camera's tilt doesn't shorten the
  // distance.
  return hero->Position() + engine::Normalized(Vector3{viewDirection.z, 0, -viewDirection.x}) * distance;
}

// Monsters

void Stage::SetMonster(const std::string& id) {
  if (monster) monster->Owner().Destroy();
  // On a respawn, id refers to monsterId itself; the assignment then changes nothing.
  monsterId = id;
  walk.reset();
  monster = id == heroId ? CreateHero() : CreateMonster(id);
  monster->hero = *hero;
  constexpr float gap = 2;
  // Large monsters stand further off: a radius of 1 gives a distance of 4, a radius of 3 gives 8.
  monster->Owner().SetPosition(PositionBeside(gap + 2 * monster->Radius()));
  monster->Owner().LookAt(hero->Position());
  monster->Spawn(*hero->CurrentRoom());
}

BaseMonster& Stage::CreateMonster(const std::string& id) const {
  const auto& factory = app::Session<combat::StatsFactory>();
  const config::MonsterParametersRow& row = factory.GetMonsterParameter(id, level);
  auto& copy = CreateCopy<BaseMonster>("Prefabs/" + row.ResourcesPath, hero->Position());
  copy.isBoss = row.Type == config::MonsterType::Boss;
  copy.SetStats(factory.CreateMonster(id, level, copy.isBoss));
  // The middle of the allowed range, so that a monster has the same size each time: 0.8 and 1.2
  // give 1.
  copy.Owner().SetScale((row.MinScale + row.MaxScale) / 2);
  return copy;
}

// The hero walks and fights on their own. But an arena opponent, who has the same body, animations and attacks, follows
// commands like any other monster.
BaseMonster& Stage::CreateHero() const {
  const model::Hero& character = app::App::SavedGame().Hero();
  const bool isDrow = character.playerClass == config::PlayerClass::Drow;
  online::ArenaBotDto look{.Type = isDrow ? online::CharacterType::Drow : online::CharacterType::Dwarf, .Level = level};
  // Empty slots are left out, because the id is read from the item held.
  for (const auto& [type, slot] : character.equipment.Cells()) {
    if (slot.Held()) look.Slots.push_back({.Gear = online::GearDto{.Id = slot.Held()->id}, .SlotType = type});
  }
  for (const auto& [id, skill] : character.Context().tables.playerAttacks.skillGroups) {
    if (skill.PlayerClass == character.playerClass) look.Skills.push_back({id, 1});
  }
  auto& copy = CreateCopy<creatures::ArenaOpponent>(
      isDrow ? "Prefabs/Monsters/arena_drow" : "Prefabs/Monsters/arena_dwarf", hero->Position());
  copy.Init(look);
  return copy;
}

std::vector<Stage::Attack> Stage::Attacks() const {
  const auto& basic = monster->Attacker().basicAttacks;
  // Basic attacks come first, then the skills in the order of their states. Needs a monster.
  std::vector<Attack> attacks(basic.begin(), basic.end());
  for (const creatures::ActiveSkillState& state : monster->Attacker().skillStates) attacks.push_back(state.skill);
  return attacks;
}

// Replaces a command that is still waiting and ends the pause, so the new one starts at the next
// update in which the monster idles. Needs a monster.
void Stage::PlayMobAnimation(AnimationsEnum animation, Attack attack) {
  command = {animation, std::move(attack)};
  nextCommandTime = 0;
  // End a walk at the next corner, which is right here.
  if (walk) walk->clear();
  // The list was emptied, not reset, so Walk still runs: it finds the agent at rest with no corner
  // left and ends the movement properly.
  if (creatures::DynamicAgent* agent = monster->Movement().AttachedAgent()) agent->Stop();
}

void Stage::Execute(const Command& current) {
  switch (current.animation) {
    case AnimationsEnum::Attack:
      // Without an attack, whatever the monster has prepared stays as it is.
      if (current.attack) monster->Attacker().SetPreparedAttack(current.attack);
      return monster->Send(creatures::Event::Attack);
    case AnimationsEnum::Dead:
      monster->Die();
      return;
    case AnimationsEnum::GotHit:
      monster->Sound().TakeDamage(hero->Sound());
      monster->Sound().CryOut();
      return monster->Send(creatures::Event::GotHit);
    case AnimationsEnum::Move:
      constexpr float length = 3;
      const engine::Vector2 home = monster->LocalPosition();
      // Worked out in world space and then converted, since home and the agent's corners are local
      // coordinates.
      const engine::Vector2 end = monster->WorldToLocal(monster->Position() + monster->Owner().Right() * length);
      walk = std::vector{home, end};  // first to the end, then home
      monster->Movement().Begin();
  }
}

// There and back, guided by the monster's navigation agent.
void Stage::Walk() {
  // The first call sends the agent to the end point, the arrival there sends it home, and the
  // arrival at home finds the list empty and ends the walk. Without an agent it waits for a later
  // update.
  creatures::Movement& movement = monster->Movement();
  creatures::DynamicAgent* agent = movement.AttachedAgent();
  if (!agent) return;
  const bool isAtCorner = !agent->IsMoving();
  if (isAtCorner && walk->empty()) {
    walk.reset();
    return movement.End();
  }
  if (isAtCorner) {
    agent->MoveStraightTo(walk->back(), movement.MaxMoveSpeed());
    walk->pop_back();
  }
  movement.Walk();
  movement.FollowAgent();
}

// Items

std::vector<std::string> Stage::PlaceableItems() const {
  std::vector<std::string> paths = Resources().TemplatesIn("Prefabs/Levels/Items/");
  // Each template has to be loaded to find out whether it can be broken.
  std::erase_if(paths, [](const std::string& path) { return !Resources().Load<RoomItem>(path).IsDestructible(); });
  return paths;
}

void Stage::LoadPlaceableItem(const std::string& path) {
  if (item) item->Owner().Destroy();
  item = CreateCopy<RoomItem>(path, PositionBeside(-2));
  item->SetCurrentRoom(hero->CurrentRoom());
  // The copy was instantiated directly and not taken from a pool, so this call is made by hand.
  item->OnGetFromPool();
}

void Stage::BreakItem() {
  if (item) item->TakeDamage(hero.Get());
}

}  // namespace devtools
