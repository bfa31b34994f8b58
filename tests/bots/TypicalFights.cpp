/*
 * Runs fights in the real game and sums up how they ended. A fight enters a location, which also
 * resets the hero's experience, then plays frames until it is won or the hero is dead, and reads
 * the result from the creatures in the room. Dungeon walks instead sample the game after each
 * frame. The callback set in the constructor lets the current `player` act, so swapping that
 * pointer changes who controls the hero from the next frame on. Locations from the tables are
 * copied before they are changed, since later fights read the same tables.
 */
#include "tests/bots/TypicalFights.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/server/Opponents.h"
#include "game/ui/windows/GuiManager.h"

namespace {

// The first dungeon of each boss at this level. The boss of the very last dungeon isn't included: it is meant for
// heroes who have everything.
std::vector<const config::Location*> DungeonsOf(int level) {
  constexpr size_t bosses = 8;
  std::vector<const config::Location*> dungeons;
  for (const auto& [index, dungeon] : app::App::Service<config::Tables>().dungeons) {
    // The order of the table decides which dungeon is a boss's first. The returned pointers lead
    // into the tables themselves, so callers copy a dungeon before changing it.
    const bool isKnown = std::ranges::count(dungeons, dungeon.boss, &config::Location::boss) > 0;
    if (dungeon.level == level && !isKnown && dungeons.size() < bosses) dungeons.push_back(&dungeon);
  }
  return dungeons;
}

// A dead creature counts as exactly 0, whatever its stats still say.
float LifeLeft(const creatures::BaseCreature& creature) {
  return creature.IsAlive() ? creature.Stats().CurrentLife() / creature.Stats().MaximumLife() : 0;
}

}  // namespace

void FightTally::operator+=(const FightTally& other) {
  fights += other.fights;
  won += other.won;
  seconds += other.seconds;
  lives += other.lives;
  bosses += other.bosses;
  worstHit = std::max(worstHit, other.worstHit);
}

void DungeonTally::operator+=(const DungeonTally& other) {
  minutes += other.minutes;
  experience += other.experience;
  walking += other.walking;
  atLastEnemy += other.atLastEnemy;
  life += other.life;
  // Extremes are merged, not summed. An empty tally starts with a lowest life of 1 and a worst hit
  // of 0, so adding it changes neither.
  lowestLife = std::min(lowestLife, other.lowestLife);
  lostToHeavyBlows += other.lostToHeavyBlows;
  lostToOthers += other.lostToOthers;
  worstHit = std::max(worstHit, other.worstHit);
  fights += other.fights;
  frights += other.frights;
  announcing += other.announcing;
  deaths += other.deaths;
}

TypicalFights::TypicalFights(config::PlayerClass hero, int level, int seed, const Neglect& neglect)
    : heroClass(hero),
      level(level),
      game({.offscreen = true, .seed = seed, .start = {.dungeon = 1, .hero = hero, .level = level - neglect.gear}}) {
  game.EnterLocation();
  // The start options have created a lower hero, whose gear is now too old. `Enter` raises them to their real level.
  const auto& tables = app::App::Service<config::Tables>();
  // Gear and skills lag independently. At level 20, `neglectedGear` starts a hero of level 19 and
  // gives them skills for 20, while `neglectedSkills` starts one of level 20 with skills for 16.
  model::ReplaceSkills(app::App::SavedGame().Hero(), model::TypicalSkills(hero, tables), level - neglect.skills,
                       tables);
  // The callback keeps `this`, so the object has to stay where it is while the game runs.
  game.onFrame = [this] {
    if (player)
      player->Update();
    else
      engine::Input::AddSignOfLife();  // somebody is still watching; otherwise, the game would pause after a while
  };
}

void TypicalFights::EquipSkills(const std::vector<std::string>& ids) {
  // Takes the full level, so a neglect of skills given to the constructor ends here.
  model::ReplaceSkills(app::App::SavedGame().Hero(), ids, level, app::App::Service<config::Tables>());
}

FightTally TypicalFights::Fight(std::shared_ptr<const config::Location> location) {
  Enter(std::move(location));
  return FightUntil([] { return app::App::Game().fight.IsWon(); });
}

FightTally TypicalFights::AgainstBosses(int fightsEach, const BossChoice& choice) {
  FightTally tally;
  for (const config::Location* dungeon : DungeonsOf(level)) {
    if (!choice.isIncluded(dungeon->boss)) continue;
    const auto bossRoom = std::make_shared<config::Location>(*dungeon);
    bossRoom->isBossFight = true;
    bossRoom->monsterSignatures.clear();  // loads faster without the other monsters
    // The hero stays at `level`, because `Enter` resets their experience before each fight.
    bossRoom->level += choice.levelsAbove;
    for (int i = 0; i < fightsEach; ++i) tally += Fight(bossRoom);
  }
  return tally;
}

FightTally TypicalFights::InArena(online::CharacterType opponent, int stars, int seed) {
  using enum online::CharacterType;
  const server::Matchup matchup{.hero = heroClass == config::PlayerClass::Dwarf ? Dwarf : Drow,
                                .opponent = opponent,
                                .level = level,
                                .stars = stars};
  const auto bot =
      std::make_shared<online::ArenaBotDto>(server::MakeOpponent(app::App::Service<config::Tables>(), matchup, seed));
  // The usual player, or null if the hero fights alone, returns after this fight.
  auto usual = std::exchange(player, std::make_unique<MashingBot>());
  const FightTally tally = Fight(std::make_shared<model::ArenaLocation>(bot, level));
  player = std::move(usual);
  return tally;
}

FightTally TypicalFights::AgainstPacks(int packs) {
  // Throws if the level has no dungeon, whereas `AgainstBosses` and `InDungeons` would return an
  // empty tally.
  EnterEndlessDungeon(*DungeonsOf(level).at(0));
  const creatures::HeroBody& hero = app::Session<creatures::HeroBody>();
  const auto isFighting = [&] {
    return hero.IsAttacking() && hero.CurrentTarget() && hero.CurrentTarget()->IsAvailable();
  };
  const auto isAlive = [](const auto& monster) { return monster && monster->IsAlive(); };
  FightTally tally;
  // A defeat counts as a fight too: if the hero dies against the third of five packs, the tally
  // has 3 fights and 2 won.
  while (tally.fights < packs && hero.IsAlive()) {
    game.PlayUntil("fight", 60, isFighting);
    // Fetched before the fight, because the hero's target may change while the same pack still has
    // to be beaten.
    const auto pack = dynamic_cast<creatures::BaseMonster&>(*hero.CurrentTarget()).pack;
    tally += FightUntil([&] { return std::ranges::none_of(pack->members, isAlive); });
  }
  return tally;
}

double TypicalFights::GainFromPlaying(double minutes) {
  auto playing = std::exchange(player, nullptr);
  const double alone = InDungeons(minutes).ExperiencePerMinute();
  player = std::move(playing);
  // The hero has to earn something alone, or this ratio has no finite value. So the time must be
  // long enough for a few kills.
  return InDungeons(minutes).ExperiencePerMinute() / alone;
}

DungeonTally TypicalFights::InDungeons(double minutes, int levelsAbove) {
  DungeonTally tally;
  const auto dungeons = DungeonsOf(level);
  for (const config::Location* dungeon : dungeons) {
    // Dungeons share the time equally: 30 minutes in four of them are 7.5 each. If the hero dies
    // after 3, they enter the same dungeon again for the other 4.5.
    const double end = tally.minutes + minutes / static_cast<double>(dungeons.size());
    while (tally.minutes < end) {
      EnterEndlessDungeon(*dungeon, levelsAbove);
      WalkFor(end - tally.minutes, tally);
    }
  }
  return tally;
}

// Stops early if the hero dies.
void TypicalFights::WalkFor(double minutes, DungeonTally& tally) {
  // Time is counted in frames of a sixtieth of a second, so this must match the step of
  // `game.Frame`.
  constexpr double frame = 1.0 / 3600;  // minutes
  auto& hero = app::Session<creatures::HeroBody>();
  model::Hero& character = app::App::SavedGame().Hero();
  const int before = character.Experience();
  // Measures each reward from the same starting value: with 1000 before and 1040 after a kill, 40
  // are added and the hero is back at 1000. Both handlers use locals of this call and must not
  // outlive it.
  const auto kills = app::App::Game().onKillRewarded.Connect([&] {
    tally.experience += character.Experience() - before;
    character.OverrideExperience(before);  // so that the hero's level doesn't rise
  });
  const auto hits = hero.onHurt.Connect([&](const combat::Strike& strike, float lifeTaken) {
    // A strike may have no execution; its damage then counts among the others.
    const bool isHeavyBlow = strike.execution && strike.execution->attack->isHeavyBlow;
    (isHeavyBlow ? tally.lostToHeavyBlows : tally.lostToOthers) += lifeTaken;
    tally.worstHit = std::max<double>(tally.worstHit, lifeTaken);
  });
  bool isFighting = false, wasFrightened = false, hasAnnounced = false;
  for (const double end = tally.minutes + minutes; tally.minutes < end && hero.IsAlive(); tally.minutes += frame) {
    game.Frame();
    // Monsters that haven't noticed the hero yet don't count, so passing them is still walking.
    const auto enemies = std::ranges::count_if(
        creatures::MonstersIn(*hero.CurrentRoom()).All(),
        [](creatures::BaseMonster* monster) { return monster->IsAlive() && monster->TimeSinceNotice() > 0; });
    if (enemies == 0) tally.walking += frame;
    if (enemies == 1) tally.atLastEnemy += frame;
    const double life = LifeLeft(hero);
    // Weighted by time, so that `MeanLife` can divide by the minutes.
    tally.life += life * frame;
    tally.lowestLife = std::min(tally.lowestLife, life);

    // A fight lasts until no enemy is left. A second pack that joins before then belongs to the
    // same fight.
    const bool isNewFight = enemies > 0 && !isFighting;
    isFighting = enemies > 0;
    if (isNewFight) {
      ++tally.fights;
      wasFrightened = hasAnnounced = false;
    }
    if (!hasAnnounced && creatures::FindHeavyAttacker(hero)) {
      ++tally.announcing;
      hasAnnounced = true;
    }
    // A hero who starts a fight with 0.4 of their life is frightened in its first frame, even if
    // an earlier fight took the rest.
    if (life < 0.5 && !wasFrightened) {
      ++tally.frights;
      wasFrightened = true;
    }
  }
  tally.deaths += !hero.IsAlive();
}

void TypicalFights::EnterEndlessDungeon(const config::Location& original, int levelsAbove) {
  const auto dungeon = std::make_shared<config::Location>(original);
  dungeon->level += levelsAbove;
  dungeon->scrollsAmount = std::numeric_limits<int>::max();  // the hero never leaves for the boss
  dungeon->interactives.clear();                             // obelisks would call more monsters
  Enter(dungeon);
  app::Session<ui::GuiManager>().CloseAll();  // a window that opened after an earlier fight may pause the game
}

void TypicalFights::Enter(std::shared_ptr<const config::Location> location) {
  // The experience from earlier fights would raise the hero's level.
  const auto& levels = app::App::Service<config::Tables>().levelingExperience;
  app::App::SavedGame().Hero().OverrideExperience(static_cast<int>(levels.At(level)));
  // The event carries no location, so this has to be set before it is raised.
  app::App::Game().nextLocation = std::move(location);
  app::App::FSM().Event(app::Event::LoadLocation);
  game.EnterLocation();
}

FightTally TypicalFights::FightUntil(const std::function<bool()>& isWon) {
  constexpr double timeout = 300;
  const double start = engine::Time::Now();
  auto& hero = app::Session<creatures::HeroBody>();
  double worstHit = 0;
  const auto hits = hero.onHurt.Connect(
      [&](const combat::Strike&, float lifeTaken) { worstHit = std::max<double>(worstHit, lifeTaken); });
  // If the fight is won in the same frame in which the hero dies, it still counts as a defeat
  // below.
  game.PlayUntil("end of the fight", timeout, [&] { return isWon() || !hero.IsAlive(); });
  const config::Location& location = *app::App::Game().Location();
  const bool canGetUp = location.isBossFight && location.mode == config::Mode::Dungeons;
  const bool getsUp = getsUpAgain && canGetUp && !hero.IsAlive();
  if (getsUp) {
    GetUp();
    // The second attempt has its own timeout, but `start` and `worstHit` carry on, so the result
    // covers both.
    game.PlayUntil("end of the fight", timeout, [&] { return isWon() || !hero.IsAlive(); });
  }
  // Stays 1 in a room without a living boss, even after a defeat, so it tells something only about
  // boss fights.
  double bosses = 1;
  for (creatures::BaseMonster* monster : creatures::MonstersIn(*hero.CurrentRoom()).All())
    if (monster->isBoss) bosses -= LifeLeft(*monster);
  return {.fights = 1,
          .won = hero.IsAlive(),
          .seconds = engine::Time::Now() - start,
          .lives = (getsUp ? 2 : 1) - LifeLeft(hero),
          .bosses = bosses,
          .worstHit = worstHit};
}

// Raises the event of the button itself, which players can only press once a minute, unless they have won.
void TypicalFights::GetUp() {
  // The fight stops as soon as the hero is dead, when the game may not have reached this state
  // yet.
  game.WaitForState("DefeatedByBossState");
  app::App::FSM().Event(app::Event::Resurrect);
  game.WaitForState("GameState");
}
