#include "tools/runs/Motion.h"

#include <fmt/format.h>

#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/account/Hero.h"
#include "game/model/account/SavedGame.h"
#include "game/world/rooms/Room.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"
#include "tools/runs/AllPlaces.h"
#include "tools/runs/Walk.h"

namespace runs {

namespace {

using creatures::BaseCreature;
using engine::Vector3;

constexpr int framesPerSecond = 60;

// What a walking creature did in a frame. Each of the faults below checks every step and returns whether it is visible.
struct Step {
  Vector3 position;  // at the end
  Vector3 movement, facing;
  float turn = 0;  // degrees; positive is clockwise
};

// Turns back and forth.
struct Trembling {
  static constexpr float minTurn = 4;  // degrees in a frame; less is hard to see
  static constexpr int maxFrames = 4;  // between turns to either side; longer ones look like a change of mind

  float lastTurn = 0;
  int framesSince = 0;

  bool Check(const Step& step) {
    ++framesSince;
    if (std::abs(step.turn) < minTurn) return false;
    const bool turnsBack = step.turn * lastTurn < 0 && framesSince <= maxFrames;
    lastTurn = step.turn;
    framesSince = 0;
    return turnsBack;
  }
};

// Wants to go somewhere, but gets nowhere.
struct Standing {
  static constexpr float minProgress = 0.3f;         // metres; less is just swaying
  static constexpr int maxFrames = framesPerSecond;  // waiting a second for others to make room looks natural

  Vector3 lastProgress;
  int framesSince = 0;

  bool Check(const Step& step) {
    ++framesSince;
    if (engine::Distance(step.position, lastProgress) > minProgress) *this = {step.position};
    return framesSince > maxFrames;
  }
};

// Moves sideways or backwards.
struct Sliding {
  static constexpr float minAngle = 60;    // degrees between movement and facing; the walk animation hides less
  static constexpr float minSpeed = 0.8f;  // metres per second; slower creatures are about to stop
  static constexpr int maxFrames = 12;     // enough to turn around

  int frames = 0;

  bool Check(const Step& step) {
    const bool isSliding = engine::Length(step.movement) * framesPerSecond > minSpeed &&
                           engine::Angle(step.movement, step.facing) > minAngle;
    frames = isSliding ? frames + 1 : 0;
    return frames > maxFrames;
  }
};

// How often a fault was visible.
struct Tally {
  const char* fault;
  double limit;  // percent of the time that creatures walk
  int64_t frames = 0;
  std::string example;  // the first time

  void Count(bool isFaulty, BaseCreature& creature) {
    if (!isFaulty) return;
    const engine::Vector2 position = creature.LocalPosition();
    if (++frames == 1)
      example = fmt::format("{} in dungeon {} after {:.1f} s, in {} at {:.1f} {:.1f}", creature.Id(),
                            app::App::Game().Location()->LevelToDisplay(), engine::Time::Now(),
                            creature.CurrentRoom()->Owner().Name(), position.x, position.y);
  }
};

// The limits are a little above the highest numbers of 24 seeds.
struct Tallies {
  int64_t walkingFrames = 0;
  Tally trembling{"tremble", 1}, standing{"stand still", 1.1}, sliding{"slide sideways", 2.3};
  Tally inWall{"are inside a wall", 0};

  std::string Report() const {
    std::string report;
    bool isTooOften = false;
    for (const Tally* tally : {&trembling, &standing, &sliding, &inWall}) {
      const double percent = 100.0 * static_cast<double>(tally->frames) / static_cast<double>(walkingFrames);
      isTooOften |= percent > tally->limit;
      report += fmt::format("\n  {:.2g} % {} (at most {} %)", percent, tally->fault, tally->limit);
      if (tally->frames > 0) report += ", first " + tally->example;
    }
    if (isTooOften) throw std::runtime_error(report);
    return report;
  }
};

// Watches the hero and the monsters in the same room.
class MotionWatch {
 public:
  explicit MotionWatch(Tallies& tallies) : tallies(tallies) {}

  void Check() {
    auto& hero = app::Session<creatures::HeroBody>();
    Check(hero);
    for (creatures::BaseMonster* monster : creatures::MonstersIn(*hero.CurrentRoom()).All()) Check(*monster);
  }

 private:
  struct Track {
    Vector3 position, facing;
    Trembling trembling;
    Standing standing{position};
    Sliding sliding;
  };

  void Check(BaseCreature& creature) {
    const bool isInBonusEntrance = creature.CurrentState() == creatures::State::BonusHop;
    const Vector3 position = creature.Position(), facing = creature.Owner().Forward();
    tallies.inWall.Count(!isInBonusEntrance && IsInWall(*creature.CurrentRoom(), position), creature);
    if (!creature.IsMoving()) {
      tracks.erase(&creature);
      return;
    }
    Track& track = tracks.try_emplace(&creature, Track{position, facing}).first->second;
    const float turn = std::remainder(engine::Yaw(facing) - engine::Yaw(track.facing), 360.0f);
    const Step step{position, position - track.position, facing, turn};
    track.position = position;
    track.facing = facing;
    ++tallies.walkingFrames;
    tallies.trembling.Count(track.trembling.Check(step), creature);
    tallies.standing.Count(track.standing.Check(step), creature);
    tallies.sliding.Count(track.sliding.Check(step), creature);
  }

  Tallies& tallies;
  std::map<const BaseCreature*, Track> tracks;  // of all that are walking now
};

// The skills that could take a hero into a wall.
void EquipLeaps(model::Hero& dwarf) {
  int button = 0;
  for (const char* leap : {"dwarf_fire_2", "dwarf_air_3", "dwarf_earth_2"}) {
    dwarf.skills.push_back(std::make_shared<model::Skill>(leap, 1));
    dwarf.EquipSkill(leap, button++);
  }
}

void WatchFight(int seed, int dungeon, config::PlayerClass hero, Tallies& tallies) {
  constexpr double maxSeconds = 5 * 60;
  constexpr int level = 6;  // at which the limits above were measured
  GameDriver game({.offscreen = true, .seed = seed, .start = {.dungeon = dungeon, .hero = hero, .level = level}});
  game.CustomDungeon().level = level;
  game.EnterLocation();
  if (hero == config::PlayerClass::Dwarf) EquipLeaps(app::App::SavedGame().Hero());
  FightingBot bot;
  MotionWatch watch(tallies);
  while (app::App::FSM().CurrentState() == app::State::Game && engine::Time::Now() < maxSeconds) {
    watch.Check();
    bot.Update();
    game.Frame();
  }
}

}  // namespace

std::string MeasureMotion(int seed) {
  Tallies tallies;
  for (int dungeon = firstWithAllPlaces; dungeon < firstWithAllPlaces + places; ++dungeon) {
    for (const auto hero : {config::PlayerClass::Dwarf, config::PlayerClass::Drow})
      WatchFight(seed, dungeon, hero, tallies);
  }
  return fmt::format("seed {}:{}", seed, tallies.Report());
}

}  // namespace runs
