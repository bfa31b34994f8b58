/*
 * Counts tokens without a timer: the save holds a count and a time, and Current works out from
 * them what has arrived by now. Reading the count writes nothing back. Change, TakeOver and Update
 * store new values through Store.
 */
#include "game/arena/Tokens.h"

#include <algorithm>

#include "game/config/ArenaConfig.h"
#include "game/config/Tables.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/ArenaTokens.h"
#include "game/online/ArenaRecords.h"

namespace arena {

Tokens::Tokens(model::SavedGame& savedGame) : savedGame(savedGame) {}

const config::ArenaConfig& Tokens::Config() const {
  return savedGame.Context().tables.arenaConfig;
}
int64_t Tokens::Now() const {
  return savedGame.Context().clock.Time().UnixMilliseconds();
}
model::FreeTokens Tokens::Free(Token kind) const {
  return kind == Token::Fight ? model::FreeFightTokens(Config()) : model::FreeRefreshTokens(Config());
}

int Tokens::Count(Token kind) const {
  return Current(kind).count;
}
int Tokens::Max(Token kind) const {
  return Free(kind).max;
}
engine::TimeSpan Tokens::TimeToNext(Token kind) const {
  // With a refill due at 90,000 ms and a clock at 60,000 ms, 30 seconds are left. A time in the
  // past gives zero.
  const int64_t refill = NextRefill(Current(kind), Free(kind));
  return std::max(engine::TimeSpan(),
                  engine::DateTime::FromUnixMilliseconds(refill) - savedGame.Context().clock.Time());
}
int Tokens::Price(Token kind) const {
  return kind == Token::Fight ? Config().FightTokenPrice : Config().RefreshTokenPrice;
}
int Tokens::CountFor(Token kind, PaymentMethod method) const {
  const config::ArenaConfig& config = Config();
  if (method == PaymentMethod::Video)
    return kind == Token::Fight ? config.FightTokenPerRefillWithAd : config.RefreshTokenPerRefillWithAd;
  return kind == Token::Fight ? config.FightTokenPerRefillWithHard : config.RefreshTokenPerRefillWithHard;
}

// Changes

// Saves the game immediately. Otherwise, players could get a token back by killing the game.
void Tokens::Change(Token kind, int amount, const char* reason) {
  // Starts from the current tokens, not the stored ones, or free ones that have arrived would be
  // lost. With 1 stored and 2 arrived, spending one stores 2. Callers check Count before they
  // spend.
  model::save::ArenaTokens tokens = Current(kind);
  tokens.count = foundation::Sum(tokens.count, amount);
  Store(kind, tokens);
  savedGame.ForceSave();
  // The sign only chooses the event, and the amount is sent without it: -1 becomes an expense of
  // 1. A returned token is reported as income.
  savedGame.Context().analytics.ReportEvent(
      amount < 0 ? "arena_expense" : "arena_income",
      {{"resource_type", kind == Token::Fight ? "ArenaFightToken" : "ArenaRefreshToken"},
       {"amount", std::abs(amount)},
       {"transaction_type", reason}});
}

void Tokens::TakeOver(const online::ArenaTokensDto& serverTokens) {
  const auto takeOver = [this](Token kind, int count) {
    // A time of zero means that the save has no tokens yet. Storing the current time ends that, so
    // later responses from the server no longer change the count.
    const bool areInSave = Stored(kind).since != 0;
    if (!areInSave) Store(kind, {.count = count, .since = Now()});
  };
  takeOver(Token::Fight, serverTokens.FightTokens);
  takeOver(Token::Refresh, serverTokens.RefreshTokens);
}

// If the clock was set back, the wait for the next free token begins again. Otherwise, it would last until the clock
// shows the old time again.
void Tokens::Update() {
  for (const Token kind : {Token::Fight, Token::Refresh}) {
    const bool wasClockSetBack = Stored(kind).since > Now();
    if (wasClockSetBack) Store(kind, Current(kind));
  }
}

// The save

model::save::ArenaTokens& Tokens::Stored(Token kind) const {
  // Looked up on each call, so the tokens follow the selected hero.
  model::save::Progress& progress = savedGame.Hero().Record().progress;
  return kind == Token::Fight ? progress.fightTokens : progress.refreshTokens;
}

void Tokens::Store(Token kind, const model::save::ArenaTokens& tokens) {
  Stored(kind) = tokens;
  // Only marks the save as changed. Where a loss would matter, Change forces the save itself.
  savedGame.Context().MarkChanged();
}

model::save::ArenaTokens Tokens::Current(Token kind) const {
  return Refilled(Stored(kind), Free(kind), Now());
}

}  // namespace arena
