#include "game/server/SeasonChange.h"

#include <algorithm>
#include <utility>

#include "game/server/Ranking.h"
#include "game/server/Season.h"

namespace server {

using online::RewardSource;

namespace {

online::RewardDto MakeSeasonPrize(std::string id, int crystals, RewardSource source, const char* title) {
  return {.Id = std::move(id),
          .Container = {.Hard = online::HardResourceDto{crystals}},
          .SourceType = source,
          .Placement = online::RewardPlacement::Arena,
          .LocaleId = title};
}

void AddSeasonPrizes(ArenaRecord& arena, online::CharacterType hero, engine::DateTime now) {
  // If the clock is set back, the hero lives through some seasons again. Each is only paid once. The ids of its prizes
  // begin with `id`.
  const std::string id = fmt::format("season-{}-{}", online::ToId(hero), arena.season);
  const bool isPaid = std::ranges::any_of(arena.prizes, [&id](const auto& prize) { return prize.Id.starts_with(id); });
  if (isPaid) return;

  const int place = PlaceWith(arena.stars, arena.season, now);
  arena.prizes.push_back(
      MakeSeasonPrize(id, PrizeOfPlace(place), RewardSource::ArenaSeasonPlacesRewards, "arena_seasonover"));
  if (const int crystals = PrizeOfStars(arena.stars))
    arena.prizes.push_back(
        MakeSeasonPrize(id + "-stars", crystals, RewardSource::ArenaSeasonStarsRewards, "arena_seasonstars"));
  constexpr size_t maxPrizes = 4;  // of two seasons; players have received all earlier ones
  if (arena.prizes.size() > maxPrizes) arena.prizes.erase(arena.prizes.begin(), arena.prizes.end() - maxPrizes);
}

}  // namespace

// Call this if `arena.season` is over.
static void EndSeason(ArenaRecord& arena, online::CharacterType hero, engine::DateTime now) {
  if (arena.hasFought) AddSeasonPrizes(arena, hero, now);
  arena.hasFought = false;
  arena.stars /= 2;
  arena.mostStars = arena.stars;
}

void ChangeSeason(ArenaRecord& arena, online::CharacterType hero, engine::DateTime now) {
  const int64_t currentSeason = SeasonOf(now);
  const bool wasClockSetBack = currentSeason < arena.season;
  if (wasClockSetBack) {
    arena.interruptedSeason = std::max(arena.interruptedSeason, arena.season);
  } else {
    // If the clock was only wrong for a while, the hero continues in the season that this has interrupted. Otherwise,
    // it was wrong before that, and the seasons go on from here.
    const int64_t interrupted = std::exchange(arena.interruptedSeason, 0);
    const bool isClockRightAgain = currentSeason >= interrupted;
    if (isClockRightAgain) arena.season = std::max(arena.season, interrupted);
    if (arena.season < currentSeason) EndSeason(arena, hero, now);
  }
  arena.season = currentSeason;
}

}  // namespace server
