#pragma once

namespace model {

// What quests and achievements count. Whoever lets a hero do such a thing says so in one call, with how often or with
// the number that is named here: hero.Did(Deed::Recycle, 5)
enum class Deed {
  EnterHall,
  BeatKing,  // the number of his dungeon
  ClearTowerFloor,
  BeatMazeBoss,
  BlitzMazeBoss,
  FightInArena,
  Sharpen,
  Craft,
  Recycle,
  ImproveGem,  // each try
  Buy,
  RefreshMarket,
  WatchVideo,
};

}  // namespace model
