#pragma once
#include "engine/core/DateTime.h"

namespace config {
struct ArenaConfig;
}
namespace model {
struct FreeTokens;
class SavedGame;
namespace save {
struct ArenaTokens;
}
}  // namespace model
namespace online {
struct ArenaTokensDto;
}

namespace arena {

enum class Token { Fight, Refresh };           // a fight token pays for a fight, a refresh token for new opponents
enum class PaymentMethod { Video, Crystals };  // how to get more tokens

// The arena tokens of the selected hero. Free ones arrive over time, and the player can get more for videos or
// crystals.
//
// Tokens are in the save, like the crystals that have paid for them. So one can't get lost without the other.
class Tokens {
 public:
  explicit Tokens(model::SavedGame& savedGame);

  int Count(Token kind) const;
  int Max(Token kind) const;                             // free ones only arrive until there are this many
  engine::TimeSpan TimeToNext(Token kind) const;         // zero while there are enough
  int Price(Token kind) const;                           // in crystals
  int CountFor(Token kind, PaymentMethod method) const;  // how many one payment buys

  // Also saves the game. The reason is for analytics.
  void Change(Token kind, int amount, const char* reason);

  // Call this with the server's tokens. They are only used if the save has none, because it's from an earlier version
  // of the game. In that version, only the server knew how many tokens there are, and some may have been bought.
  void TakeOver(const online::ArenaTokensDto& serverTokens);

  void Update();  // call every frame

 private:
  const config::ArenaConfig& Config() const;
  int64_t Now() const;  // Unix milliseconds
  model::FreeTokens Free(Token kind) const;
  model::save::ArenaTokens& Stored(Token kind) const;
  void Store(Token kind, const model::save::ArenaTokens& tokens);
  model::save::ArenaTokens Current(Token kind) const;  // the stored ones, and the free ones that have arrived since

  model::SavedGame& savedGame;
};

}  // namespace arena
