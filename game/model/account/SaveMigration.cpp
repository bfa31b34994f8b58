#include "game/model/account/SaveMigration.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <span>

#include "game/config/HeroLookups.h"
#include "game/config/ItemRecords.h"
#include "game/config/Locations.h"
#include "game/foundation/Numbers.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/AchievementRules.h"

namespace model {

using config::HeroLookups;

namespace {

struct EarlierCurve {
  int lastVersion;             // of the saves to which it applies
  bool hadWeakerMonsters;      // than today, in the same dungeon
  std::array<int, 50> levels;  // the experience at which each level began
};
constexpr EarlierCurve earlierCurves[] = {
    {.lastVersion = 597666,
     .hadWeakerMonsters = true,
     .levels = {0,       60,      240,     320,     690,     1790,    3590,    6190,    9790,     14590,
                20690,   28390,   37990,   49990,   63990,   80990,   100990,  124990,  152990,   185990,
                224990,  269990,  321990,  381990,  449990,  526990,  613990,  712990,  822990,   952990,
                1092990, 1252990, 1432990, 1642990, 1872990, 2132990, 2422990, 2752990, 3122990,  3542990,
                4012990, 4542990, 5132990, 5802990, 6552990, 7392990, 8332990, 9432990, 10632990, 11932990}},
    {.lastVersion = 597667,
     .hadWeakerMonsters = true,
     .levels = {0,       60,      240,     320,     700,     1540,    2740,     4440,     6840,     10340,
                15340,   22240,   31440,   42440,   54440,   68440,   83440,    100440,   118440,   138440,
                162440,  190440,  223440,  261440,  306440,  359440,  422440,   496440,   583440,   683440,
                803440,  943440,  1113440, 1313440, 1543440, 1813440, 2133440,  2513440,  2953440,  3473440,
                4083440, 4803440, 5653440, 6653440, 7853440, 9253440, 10853440, 12753440, 15053440, 17753440}},
    {.lastVersion = 597668,
     .hadWeakerMonsters = false,
     .levels = {0,       60,      240,     320,     560,      930,      1470,     2250,     3350,     5550,
                8750,    14050,   21750,   31250,   43250,    57250,    74250,    94250,    118250,   146250,
                178250,  216250,  260250,  311250,  370250,   439250,   520250,   614250,   724250,   854250,
                1014250, 1204250, 1434250, 1714250, 2044250,  2424250,  2864250,  3384250,  3984250,  4684250,
                5504250, 6464250, 7564250, 8864250, 10364250, 12164250, 14264250, 16664250, 19464250, 22764250}},
};

// Older saves had the tutorial stage and the daily entries in the account. Now each hero has their own.
void MoveToHeroes(save::PlayerSave& saved) {
  save::Hero& selected = saved.characters[static_cast<size_t>(saved.characterSelected)];
  if (saved.tutorialStage && !saved.tutorialStage->empty()) selected.tutorialStage = *saved.tutorialStage;
  if (selected.dailyEntryCounter == 0) selected.dailyEntryCounter = saved.dailyEntryCounter;

  for (save::Hero& hero : saved.characters) {
    if (hero.lastEntryDate == 0) hero.lastEntryDate = saved.lastEntryDate;
    if (hero.dailyEntryCounter == 0) hero.dailyEntryCounter = 1;  // the other heroes begin with their first day
    if (hero.tutorialStage == "Shop.AddGold") hero.tutorialStage = "Shop.AddGoldWithoutOfflineResult";  // step removed
  }

  saved.tutorialStage.reset();
  saved.lastEntryDate = saved.dailyEntryCounter = 0;
}

// Returns the id of the same type of gear, `levels` higher. Special gear stays as it was bought.
std::string RaisedGear(const std::string& id, int levels, const config::Tables& tables) {
  const config::EquipmentTiersRow* gear = tables.equipments.Find(id);
  if (!gear || gear->IsSpecial) return id;
  const int level = tables.levels.Clamp(gear->ItemLvl + levels);
  for (const auto& [otherID, other] : tables.equipments) {
    const bool isSameType = other.Type == gear->Type && other.PlayerClass == gear->PlayerClass && !other.IsSpecial;
    if (isSameType && other.ItemLvl == level) return otherID;
  }
  return id;
}

// Skills and gear are raised along with the level. Otherwise the hero would die to the first monsters of the dungeon.
void RaiseSkillsAndGear(save::Hero& hero, int levels, const config::Tables& tables) {
  constexpr int levelsPerSkillLevel = 2, levelsPerSharpening = 3;
  hero.skillPoints = foundation::Sum(hero.skillPoints, levels);
  for (save::Skill& skill : hero.skills) skill.level = foundation::Sum(skill.level, levels / levelsPerSkillLevel);
  for (save::Slot& slot : hero.stash.equipment) {
    slot.quality = foundation::Sum(slot.quality, levels / levelsPerSharpening);
    if (slot.gear) slot.gear->id = RaisedGear(slot.gear->id, levels, tables);
  }
}

struct LevelAndProgress {
  int level;
  double progress;  // to the next level, from 0 to 1
};

LevelAndProgress EarlierLevel(int64_t experience, std::span<const int> levels) {
  const auto next = std::ranges::upper_bound(levels, std::max<int64_t>(0, experience));
  const int level = static_cast<int>(next - levels.begin());
  const bool isHighest = next == levels.end();
  if (isHighest) return {level, 0};
  const int begin = *std::prev(next), end = *next;
  return {level, static_cast<double>(experience - begin) / (end - begin)};
}

void RaiseExperience(save::Hero& hero, const EarlierCurve& earlier, const config::Tables& tables) {
  const auto experienceAt = [&tables](int level) -> double {
    return tables.levelingExperience.At(tables.levels.Clamp(level));
  };

  // The hero keeps their level, including the progress to the next one.
  const auto [level, progress] = EarlierLevel(hero.experience, earlier.levels);
  const double forLevel = std::lerp(experienceAt(level), experienceAt(level + 1), progress);

  // They also keep their experience. If that is enough for two more levels now, they only gain one of them.
  auto kept = static_cast<double>(hero.experience);
  const int secondLevel = level + 2;
  if (secondLevel <= tables.levels.highest) kept = std::min(kept, experienceAt(secondLevel) - 1);

  double experience = std::max(kept, forLevel);
  if (earlier.hadWeakerMonsters) {  // then the hero reaches at least the level of their dungeon
    const int lastDungeon = static_cast<int>(tables.dungeons.Count()) - 1;
    const int dungeon = std::clamp(hero.progress.dungeon.max, 0, lastDungeon);
    experience = std::max(experience, experienceAt(tables.dungeons.At(dungeon).level));
  }

  hero.experience = static_cast<int64_t>(experience);
  hero.expOnCurrentLevel = 0;  // it was relative to the old start of the level
  const int newLevel = HeroLookups(tables).GetPlayerLevel(static_cast<float>(experience));
  hero.level = newLevel;  // otherwise, `Hero` would add the skill points a second time
  RaiseSkillsAndGear(hero, newLevel - level, tables);
}

// There used to be only 800 dungeons. Heroes who have won the last one go on with the next. `Dungeon` doesn't say that
// they have won it, but an achievement does: its stages are named after dungeons, and are reached by beating their
// bosses. So the stage 800 proves that the hero has won dungeon 800.
void OpenDungeonAfterWonOnes(save::Hero& hero, const config::Tables& tables) {
  constexpr auto task = config::TaskIDs::KillingNewBossInDungeon;
  const auto& achievements = hero.progress.achievements;
  const auto saved = std::ranges::find(achievements, static_cast<int>(task), &save::Achievement::id);
  if (saved == achievements.end()) return;
  const std::vector<AchievementStage> stages = StagesOf(task, tables);
  const auto reached = static_cast<size_t>(std::max(0, foundation::Sum(saved->paid, saved->unclaimed)));
  if (reached == 0 || reached > stages.size()) return;

  const int next = stages[reached - 1].Count;  // stages count dungeons from 1, but their indices begin at 0
  save::Dungeon& dungeon = hero.progress.dungeon;
  if (next <= dungeon.max) return;
  const bool wasInLatest = dungeon.current == dungeon.max;
  if (wasInLatest) dungeon.current = next;
  dungeon.max = next;
}

// The tutorial stage from which the remaining lessons begin.
const char* StageAtLevel(int level) {
  if (level < Maze::FirstLevel()) return "Maze.AwaitOfflineResult";    // the maze and the tower are still locked
  if (level < Tower::FirstLevel()) return "Tower.AwaitOfflineResult";  // only the tower is
  return "AwaitingOfflineResult";                                      // there are no lessons left
}

// Players who have played before there was a tutorial don't need it. They have a hero above level 1, but no hero has a
// tutorial stage.
void SkipTutorial(save::PlayerSave& saved, const config::Tables& tables) {
  if (!saved.tutorialStageGlobal.empty()) return;
  int highestLevel = 1;
  for (const save::Hero& hero : saved.characters) {
    if (!hero.tutorialStage.empty()) return;
    const int level = HeroLookups(tables).GetPlayerLevel(static_cast<float>(hero.experience));
    highestLevel = std::max({highestLevel, level, hero.lastSeenLevel});
  }
  if (highestLevel > 1) saved.tutorialStageGlobal = StageAtLevel(highestLevel);
}

}  // namespace

void MigrateSave(save::PlayerSave& saved, const config::Tables& tables) {
  const int version = saved.version;
  saved.version = saveVersion;
  if (saved.characters.empty()) return;
  saved.characterSelected = std::clamp(saved.characterSelected, 0, static_cast<int>(saved.characters.size()) - 1);

  MoveToHeroes(saved);
  MoveAwayExperienceToHero(saved);
  for (const EarlierCurve& earlier : earlierCurves) {
    if (version > earlier.lastVersion) continue;
    for (save::Hero& hero : saved.characters) RaiseExperience(hero, earlier, tables);
    break;
  }
  for (save::Hero& hero : saved.characters) OpenDungeonAfterWonOnes(hero, tables);
  SkipTutorial(saved, tables);
}

void MoveAwayExperienceToHero(save::PlayerSave& saved) {
  const bool isDone =
      std::ranges::any_of(saved.characters, [](const save::Hero& hero) { return hero.awayExperience != 0; });
  if (isDone || saved.characters.empty()) return;
  std::ranges::max_element(saved.characters, {}, &save::Hero::experience)->awayExperience = saved.awayExperience;
}

}  // namespace model
