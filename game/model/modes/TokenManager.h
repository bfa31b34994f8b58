#pragma once
#include <cstdint>
#include <memory>

#include "engine/core/DateTime.h"
#include "game/config/Currency.h"

namespace config {
struct TokensParametersMap;
}

namespace model {

class Character;
class Token;

// Tokens for the maze or the tower. Each new day (UTC) adds some, up to the soft cap. Days missed at the cap stay owed
// until tokens are spent.
class TokenManager {
 public:
  TokenManager(Character& hero, config::TokenTypesEnum type, int64_t& lastGainTime);  // Unix milliseconds, as saved
  ~TokenManager();

  int Tokens();                                             // adds those owed, then counts them
  engine::TimeSpan TimeToMore();                            // 0 at the soft cap
  void DecreaseTokens(int value, std::string_view reason);  // or as many as there are

 private:
  int Count() const;

  Character& hero;
  const config::TokensParametersMap& rules;
  const std::shared_ptr<const Token> sample;
  int64_t& lastGainTime;
};

}  // namespace model
