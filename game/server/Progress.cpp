#include "game/server/Progress.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Signer.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace server {

namespace {

// The server needs time and 1.6 KB of memory for each hero in a save, even for an empty "{}". So a malicious save with
// hundreds of thousands of objects would block it for all other players. The fullest save of the game has about 1500.
constexpr std::ptrdiff_t maxObjects = 5000;

// Maps are slow if many of their keys have the same hash, and anybody can find such keys. With 10,000 of them, a save
// would block the server for a second. The largest map of the game has about 100 entries.
constexpr int maxMembers = 1000;

// The server reads the ids of rewards with every request. The game keeps the last 500 of them.
constexpr size_t maxRewards = 1000;

// Estimates for how many minutes somebody has played a hero. A minute at level 40 brings as much experience as twenty
// at level 10. But the square root of the experience grows by about one per minute at any level: by 0.9 to 1.5 from
// level 10 on, and by up to 2.6 in the first hour. What the hero has won while nobody played doesn't count.
double PlayTimeOf(const model::save::Hero& hero) {
  const double played = static_cast<double>(hero.experience) - static_cast<double>(hero.awayExperience);
  return std::sqrt(std::max(0.0, played));
}

// Returns how many members the largest object has. `json` may be malformed.
int MembersOfLargestObject(std::string_view json) {
  std::vector<int> members{0};  // of each object or list that begins before this letter and ends after it
  int most = 0;
  bool isInText = false;
  for (size_t i = 0; i < json.size(); ++i) {
    const char letter = json[i];
    if (letter == '"') isInText = !isInText;
    if (isInText && letter == '\\') ++i;  // the next letter belongs to the text, even if it's a quotation mark
    if (isInText) continue;
    if (letter == '{' || letter == '[') members.push_back(0);
    if ((letter == '}' || letter == ']') && members.size() > 1) members.pop_back();
    if (letter == ':') most = std::max(most, ++members.back());
  }
  return most;
}

// Timers, goods and tries change while nobody plays, so they don't count as progress.
void ClearTimeDependentData(model::save::PlayerSave& save) {
  save.playerTimers.Clear();
  save.lastUpdate = {};
  save.lastEntryDate = save.dailyEntryCounter = 0;
  for (model::save::Hero& hero : save.characters) {
    hero.lastUpdate = {};
    hero.lastEntryDate = hero.dailyEntryCounter = 0;
    hero.adsData.Clear();
    hero.specialOffers.reset();
    hero.shop = {.soft = hero.shop.soft};
    hero.rolls = {};  // counts how often the goods were replaced
    hero.progress.fortuneWheelDto.reset();
    hero.progress.invasionPortals.reset();
    hero.progress.daily.clear();
    hero.progress.maze.timer = 0;
    hero.progress.arena.reset();
    if (hero.progress.tower) hero.progress.tower->timer = 0;
  }
}

}  // namespace

Progress ProgressOf(const std::string& text) {
  if (std::ranges::count(text, '{') > maxObjects) throw engine::JsonError("the save has too many objects");
  if (MembersOfLargestObject(text) > maxMembers) throw engine::JsonError("an object in the save has too many members");
  auto save = engine::FromJson<model::save::PlayerSave>(text);
  model::MoveAwayExperienceToHero(save);
  Progress progress{.actions = save.actions, .version = save.version, .rewards = save.grantedRewards};
  if (progress.rewards.size() > maxRewards)
    progress.rewards.erase(progress.rewards.begin(), progress.rewards.end() - maxRewards);
  for (const model::save::Hero& hero : save.characters) {
    progress.playTime += PlayTimeOf(hero);
    progress.lastPlayed = std::max(progress.lastPlayed, hero.lastUpdate);
  }
  ClearTimeDependentData(save);
  progress.mark = engine::DigestOf(engine::ToJson(save)).substr(0, 16);
  return progress;
}

}  // namespace server
