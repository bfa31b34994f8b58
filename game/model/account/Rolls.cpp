/*
 * Seeds a generator with the record's seed, the attempt's name and its count, which is 0 for a new
 * attempt.
 */
#include "game/model/account/Rolls.h"

#include <fmt/format.h>

#include "game/foundation/MD5.h"
#include "game/model/save/Save.h"

namespace model {

engine::Random Rolls::Peek(const std::string& attempt) const {
  const int* attempts = record.attempts.Find(attempt);
  return foundation::RandomFor(fmt::format("{} {} {}", record.seed, attempt, attempts ? *attempts : 0));
}

engine::Random Rolls::Take(const std::string& attempt) {
  // Must precede the increment, or Take would differ from Peek.
  const engine::Random random = Peek(attempt);
  ++record.attempts.GetOrCreate(attempt);
  return random;
}

}  // namespace model
