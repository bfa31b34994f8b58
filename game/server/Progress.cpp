#include "game/server/Progress.h"

#include "engine/data/Signer.h"
#include "game/model/save/Save.h"

namespace server {

namespace {

// Timers, goods and tries change while nobody plays, so they don't count as progress.
void ClearTimeDependentData(model::save::PlayerSave& save) {
  save.PlayerTimers.Clear();
  save.LastUpdate = {};
  save.LastEntryDate = save.DailyEntryCounter = 0;
  for (model::save::Character& hero : save.Characters) {
    hero.LastUpdate = {};
    hero.LastEntryDate = hero.DailyEntryCounter = 0;
    hero.AdsData.Clear();
    hero.SpecialOffers.reset();
    hero.Shop = {.Soft = hero.Shop.Soft};
    hero.Progress.FortuneWheelDto.reset();
    hero.Progress.InvasionPortals.reset();
    hero.Progress.Daily.clear();
    hero.Progress.Maze.Timer = 0;
    if (hero.Progress.Tower) hero.Progress.Tower->Timer = 0;
  }
}

}  // namespace

Progress ProgressOf(const std::string& text) {
  auto save = engine::FromJson<model::save::PlayerSave>(text);
  Progress progress{.experience = -save.AwayExperience,
                    .actions = save.Actions,
                    .version = save.Version,
                    .rewards = save.GrantedRewards};
  for (const model::save::Character& hero : save.Characters) {
    progress.experience += hero.Experience;
    progress.lastPlayed = std::max(progress.lastPlayed, hero.LastUpdate);
  }
  ClearTimeDependentData(save);
  progress.mark = engine::DigestOf(engine::ToJson(save)).substr(0, 16);
  return progress;
}

}  // namespace server
