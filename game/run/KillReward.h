#pragma once

namespace app {
class Gates;
}
namespace config {
struct Location;
}
namespace creatures {
class BaseMonster;
}
namespace model {
class Hero;
}

namespace run {

// Call when the hero has killed a monster. Grants experience, drops the loot and, if this was the last enemy the hero
// had to beat, ends the fight with a victory. A boss that dies after the hero gives nothing.
void RewardKill(creatures::BaseMonster& monster);

// What the reward for a kill depends on, besides the location and the tutorial.
struct Kill {
  bool isBoss = false;
  bool isLastOfPack = false;
  bool isLastInRoom = false;
  bool needsScrolls = false;  // the hero doesn't have enough of them to open the portal
};

struct KillReward {
  bool isForTutorialBoss = false;  // a whole level and fixed loot, for the first boss that a new player meets
  bool isPartOfVictory = false;    // the victory screen includes the experience
  bool hasLoot = false;
  bool hasScroll = false;
  bool endsFight = false;  // with a victory
  bool operator==(const KillReward&) const = default;
};

KillReward DecideReward(const Kill& kill, const config::Location& location, const app::Gates& gates);

// Experience for a kill. It shrinks with every level that the hero is above the dungeon.
int ExperienceForKill(float experience, float multiplier, int levelsAbove);

// Whether the hero still has to find scrolls to open the portal.
bool NeedsScrolls(const model::Hero& hero, const config::Location& location);

}  // namespace run
