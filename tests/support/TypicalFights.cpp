/*
 * Plays fights in an offscreen game and tallies how many were won, how long they took and how much
 * life they cost. Enter sets the hero's experience back and loads a location, then FightUntil runs
 * the game until one side has lost. Bosses and arena opponents get a freshly loaded location for
 * each fight, while packs are met one after the other in a single endless dungeon. All fights
 * share one game and one hero, so they can't run side by side. The simulated player acts through
 * the game's frame callback, as long as isPlaying is set.
 */
#include "tests/support/TypicalFights.h"
#include "game/app/Session.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/server/Opponents.h"
#include "game/ui/windows/GuiManager.h"

namespace {

// Takes the first eight matches in the order of the table. The pointers lead into the table
// itself, so whoever wants to change a dungeon has to copy it first. The result is empty if no
// dungeon has exactly this level.
std::vector<const config::DungeonLocation*> DungeonsOf(int level) {
  constexpr size_t maxDungeons = 8;
  std::vector<const config::DungeonLocation*> dungeons;
  for (const auto& [index, dungeon] : app::App::Service<config::StuffTables>().Dungeons) {
    if (dungeon.Level == level && dungeons.size() < maxDungeons) dungeons.push_back(&dungeon);
  }
  return dungeons;
}

}  // namespace

// Everything is a sum, not an average. Two fights that cost 0.3 and 1 lives add up to 1.3, and
// dividing by the number of fights gives 0.65 for each.
void FightTally::operator+=(const FightTally& other) {
  fights += other.fights;
  won += other.won;
  seconds += other.seconds;
  lives += other.lives;
}

TypicalFights::TypicalFights(config::PlayerClass hero, int level, int seed)
    : heroClass(hero),
      level(level),
      game({.offscreen = true, .seed = seed, .start = {.dungeon = 1, .hero = hero, .level = level}}) {
  game.EnterLocation();
  // Set after the first location is entered, so the player doesn't act before that. The callback
  // holds a pointer to this object, which therefore has to stay where it is.
  game.OnFrame = [this] {
    if (isPlaying) player.Update();
  };
}

FightTally TypicalFights::Fight(std::shared_ptr<const config::DungeonLocation> location) {
  Enter(std::move(location));
  return FightUntil([] { return app::App::Game().Fight.IsWon(); });
}

FightTally TypicalFights::AgainstBosses(int fightsEach,
                                        const std::function<bool(const std::string& boss)>& isIncluded) {
  FightTally tally;
  for (const config::DungeonLocation* dungeon : DungeonsOf(level)) {
    if (!isIncluded(dungeon->Boss)) continue;
    // A copy, because the dungeon in the table is constant and shared. One copy serves all fights
    // against this boss.
    const auto bossRoom = std::make_shared<config::DungeonLocation>(*dungeon);
    bossRoom->IsBossFight = true;
    bossRoom->MonsterSignatures.clear();  // loads faster without the other monsters
    for (int i = 0; i < fightsEach; ++i) tally += Fight(bossRoom);
  }
  return tally;
}

FightTally TypicalFights::InArena(online::CharacterType opponent, int stars, int seed) {
  using enum online::CharacterType;
  // Any hero who isn't a dwarf counts as a drow here.
  const server::Matchup matchup{.Hero = heroClass == config::PlayerClass::Dwarf ? Dwarf : Drow,
                                .Opponent = opponent,
                                .Level = level,
                                .Stars = stars};
  const auto bot = std::make_shared<online::ArenaBotDto>(
      server::MakeOpponent(app::App::Service<config::StuffTables>(), matchup, seed));
  return Fight(std::make_shared<model::ArenaLocation>(bot, level));
}

FightTally TypicalFights::AgainstPacks(int packs) {
  EnterEndlessDungeon();
  const auto& hero = app::Session<creatures::Player>();
  const auto isFighting = [&] {
    return hero.IsAttacking() && hero.CurrentTarget() && hero.CurrentTarget()->IsAvailable();
  };
  const auto isAlive = [](const auto& monster) { return monster && monster->IsAlive(); };
  FightTally tally;
  // A lost fight is counted too, and then ends the loop. If the hero dies in the third of five
  // fights, the tally has 3 fights and 2 won.
  while (tally.fights < packs && hero.IsAlive()) {
    game.PlayUntil("fight", 60, isFighting);
    // The pack is taken from the target before the fight, because the target changes while its
    // members die. The cast throws if the target isn't a monster.
    const auto pack = dynamic_cast<creatures::BaseMonster&>(*hero.CurrentTarget()).Pack;
    tally += FightUntil([&] { return std::ranges::none_of(pack->Members, isAlive); });
  }
  return tally;
}

// Runs the same dungeon twice, first without the simulated player and then with it. If the hero
// gains 200 alone and 300 with the player, the result is 1.5. Without any gain in the first run,
// the division has no finite result.
double TypicalFights::GainFromPlaying(double minutes) {
  isPlaying = false;
  const double alone = GainExperience(minutes);
  isPlaying = true;
  return GainExperience(minutes) / alone;
}

int TypicalFights::GainExperience(double minutes) {
  EnterEndlessDungeon();
  app::Session<ui::GuiManager>().CloseAll();  // one that opened after an earlier fight may pause the game
  foundation::ModelPInt& experience = app::App::Data().Hero().Experience;
  const int before = experience;
  int gained = 0;
  // Experience is set back after each kill, so every difference starts from the same value. If it
  // goes from 1000 to 1040, 40 is added to the sum and the hero is back at 1000. The handler
  // refers to local variables and mustn't be called after this method returns.
  const auto kills = app::App::Game().OnKillRewarded.Connect([&] {
    gained += experience - before;
    experience.SetValue(before);  // so that the hero's level doesn't rise
  });
  game.Play(60 * minutes);
  return gained;
}

void TypicalFights::EnterEndlessDungeon() {
  // Throws if there is no dungeon of this level.
  const auto dungeon = std::make_shared<config::DungeonLocation>(*DungeonsOf(level).at(0));
  dungeon->ScrollsAmount = std::numeric_limits<int>::max();  // the hero never leaves for the boss
  dungeon->Interactives.clear();                             // obelisks would call more monsters
  Enter(dungeon);
}

void TypicalFights::Enter(std::shared_ptr<const config::DungeonLocation> location) {
  // The experience from earlier fights would raise the hero's level.
  const auto& levels = app::App::Service<config::StuffTables>().LevelingExperience;
  app::App::Data().Hero().Experience.SetValue(static_cast<int>(levels.At(level)));
  app::App::Game().CustomLocation = std::move(location);
  app::App::FSM().Event(app::Event::LoadLocation);
  game.EnterLocation();
}

// The time starts with this call, so the location must be entered before. Winning means being
// alive at the end. The cost is the share of life that is missing then: 30 of 120 left gives 0.75,
// and death gives 1.
FightTally TypicalFights::FightUntil(const std::function<bool()>& isWon) {
  constexpr double timeout = 300;
  const double start = engine::Time::Now();
  const auto& hero = app::Session<creatures::Player>();
  game.PlayUntil("end of the fight", timeout, [&] { return isWon() || !hero.IsAlive(); });
  const combat::Creature& stats = hero.Parameters();
  return {.fights = 1,
          .won = hero.IsAlive(),
          .seconds = engine::Time::Now() - start,
          .lives = hero.IsAlive() ? 1 - stats.CurrentLife() / stats.MaximumLife() : 1};
}
