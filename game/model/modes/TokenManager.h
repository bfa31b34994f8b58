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

// The tokens that open the maze or the tower. Each day that has begun (UTC) adds some, never above the soft cap. Days
// missed at the cap stay owed until tokens are spent.
class TokenManager {
 public:
  TokenManager(Character& hero, config::TokenTypesEnum type, int64_t& lastGainTime);  // Unix milliseconds, as saved
  ~TokenManager();

  int Tokens();                                             // pays the days owed, then counts
  engine::TimeSpan TimeToMore();                            // none while there are enough
  void DecreaseTokens(int value, std::string_view reason);  // or as many as there are

 private:
  int Count() const;

  Character& hero;
  const config::TokensParametersMap& rules;
  const std::shared_ptr<const Token> sample;
  int64_t& lastGainTime;
};

}  // namespace model
