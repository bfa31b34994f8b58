#pragma once
#include "engine/core/Record.h"

namespace config {

// Fights and new opponent lists cost tokens. Players refill tokens by watching videos or paying crystals.
struct ArenaConfig {
  int MaxRefreshTokens = 3, MaxFightTokens = 3;
  int UnlockLevel = 12;
  int FightTokenPrice = 5, RefreshTokenPrice = 5;
  int RefreshTokenPerRefillWithAd = 1, RefreshTokenPerRefillWithHard = 3;
  int FightTokenPerRefillWithAd = 1, FightTokenPerRefillWithHard = 3;
  MEMBERS(MaxRefreshTokens, MaxFightTokens, UnlockLevel, FightTokenPrice, RefreshTokenPrice,
          RefreshTokenPerRefillWithAd, RefreshTokenPerRefillWithHard, FightTokenPerRefillWithAd,
          FightTokenPerRefillWithHard)
};

}  // namespace config
