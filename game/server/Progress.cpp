#include "game/server/Progress.h"

#include "engine/data/Signer.h"
#include "game/model/items/Stackable.h"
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

// A new day pays for yesterday's quests, and adds tokens and achievements to claim.
void ClearGifts(model::save::PlayerSave& save) {
  using Resource = model::Resource::ResourceEnum;
  const auto isGift = [](const model::save::Item& item) {
    const auto* resource = std::get_if<model::save::Resource>(&item);
    return std::holds_alternative<model::save::Token>(item) ||
           (resource && resource->Type == static_cast<int>(Resource::Soul));
  };
  save.Hard = 0;
  save.GrantedRewards.clear();
  save.PromotedPurchases.clear();
  save.ArenaReports.clear();
  for (model::save::Character& hero : save.Characters) {
    std::erase_if(hero.Stash.Resources, isGift);
    std::erase_if(hero.Stash.Consumables, isGift);
    for (model::save::Quest& achievement : hero.Progress.Achievements) achievement.Claimed = 0;
    std::erase_if(hero.Progress.Achievements, [](const auto& achievement) { return achievement.Complete == 0; });
  }
}

std::string DigestOf(const model::save::PlayerSave& save) {
  return engine::DigestOf(engine::ToJson(save)).substr(0, 16);
}

}  // namespace

Progress ProgressOf(const std::string& text) {
  auto save = engine::FromJson<model::save::PlayerSave>(text);
  Progress progress{.experience = -save.AwayExperience,
                    .crystals = save.Hard,
                    .version = save.Version,
                    .rewards = save.GrantedRewards};
  for (const model::save::Character& hero : save.Characters) {
    progress.experience += hero.Experience;
    progress.lastPlayed = std::max(progress.lastPlayed, hero.LastUpdate);
  }
  ClearTimeDependentData(save);
  progress.mark = DigestOf(save);
  ClearGifts(save);
  progress.deeds = DigestOf(save);
  return progress;
}

}  // namespace server
