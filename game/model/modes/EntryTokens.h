#pragma once
#include <cstdint>
#include <memory>

#include "engine/core/DateTime.h"
#include "game/config/Currency.h"

namespace config {
struct TokensParametersRow;
}

namespace model {

class Hero;
class Token;

// Tokens for the maze or the tower. Each new day (UTC) adds some, up to the soft cap.
//
// As long as the hero has as many tokens as the cap allows, the days are only counted. Once the hero has spent a token,
// all of these days add tokens at once. The cap still applies, so the rest of them is lost then.
class EntryTokens {
 public:
  EntryTokens(Hero& hero, config::TokenTypesEnum type, int64_t& lastGainTime);  // Unix milliseconds, as saved
  ~EntryTokens();

  int Tokens();                                             // also adds those for days that have passed
  engine::TimeSpan TimeToMore();                            // 0 at the soft cap
  void DecreaseTokens(int value, std::string_view reason);  // or as many as there are

 private:
  void AddForPassedDays();
  int Count() const;

  Hero& hero;
  const config::TokensParametersRow& rules;
  const std::shared_ptr<const Token> sample;
  int64_t& lastGainTime;
};

}  // namespace model
