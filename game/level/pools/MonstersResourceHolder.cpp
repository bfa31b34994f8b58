/*
 * Loads the monster templates for a list of signatures, groups them by class and type, and picks a
 * random look on request. `Load` has to finish before `GetMonster` is used, which returns the
 * template itself, not a copy.
 */
#include "game/level/pools/MonstersResourceHolder.h"

#include "engine/core/Random.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/level/pools/ResAddresses.h"

namespace level {

engine::Routine MonstersResourceHolder::Load(std::vector<config::MonsterSignature> signatures) {
  if (signatures.empty()) {
    throw std::invalid_argument("MonstersResourceHolder synchronization failed. Monster signatures is null or empty");
  }
  monsters.clear();
  for (const config::MonsterSignature& signature : signatures) {
    const std::string address = ResAddresses::GetMonsterAddresses(signature.Class, signature.Type);
    engine::Routine loading = LoadTemplates(address, "asset", fmt::format("the monsters \"{}\"", address));
    co_await loading;
    Looks& looks = monsters[{signature.Class, signature.Type}];
    // `loaded` holds only the result of the last `LoadTemplates`, so it must be read before the
    // next signature is loaded. If a kind is listed twice, its looks are added twice.
    for (auto& original : loaded) looks.push_back(original->Owner().Need<creatures::BaseMonster>());
  }
  co_await engine::EndOfFrame();
}

creatures::BaseMonster& MonstersResourceHolder::GetMonster(MonsterKind kind) const {
  // Throws `std::out_of_range` for a kind that wasn't loaded. A loaded kind has at least one look,
  // since `LoadTemplates` throws if it finds none, so the modulo below is valid: with 3 looks, the
  // number 7 picks look 1.
  const Looks& looks = monsters.at(kind);
  return *looks[static_cast<size_t>(GameRnd().Next()) % looks.size()];
}

}  // namespace level
