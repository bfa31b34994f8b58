/*
 * Loads monster templates by kind, prepares inactive copies of them, and lends these out, making
 * more when a kind runs out. `Load` works in two passes: all templates first, then the copies, one
 * kind per frame. A returned monster goes to the back of its list, so the copies that have waited
 * longest are used first.
 */
#include "game/level/pools/MonstersResourcePool.h"

#include "engine/core/Random.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/level/pools/ResAddresses.h"

namespace level {

using creatures::BaseMonster;

engine::Routine MonstersResourcePool::Load(std::vector<config::MonsterSignature> signatures,
                                           std::map<config::MonsterType, int> counts) {
  if (signatures.empty()) {
    throw std::invalid_argument("MonstersResourcePool synchronization failed. Monster signatures is null or empty");
  }
  for (const config::MonsterSignature& signature : signatures) {
    const std::string address = ResAddresses::GetMonsterAddresses(signature.Class, signature.Type);
    engine::Routine loading = LoadTemplates(address, "asset", fmt::format("the monsters \"{}\"", address));
    co_await loading;
    // Has to happen before the next `LoadTemplates`, which replaces `loaded`. Signatures of the
    // same kind share one entry, so the pass below handles each kind once.
    auto& looks = monsters[{signature.Class, signature.Type}].templates;
    for (auto& original : loaded) looks.push_back(original->Owner().Need<BaseMonster>());
  }
  co_await engine::EndOfFrame();

  for (auto& [kind, each] : monsters) {
    // The count is per type, so two classes of the same type get the full number each. A type
    // missing from `counts` gets 0 and is copied on demand. Looks take turns: 4 copies of 3 looks
    // use 0, 1, 2, 0.
    for (int i = 0; i < counts[kind.second]; ++i)
      each.copies.push_back(MakeCopy(*each.templates[static_cast<size_t>(i) % each.templates.size()]));
    co_await engine::EndOfFrame();
  }
}

BaseMonster& MonstersResourcePool::GetMonster(MonsterKind kind) {
  const auto found = monsters.find(kind);
  if (found == monsters.end()) {
    throw std::out_of_range(fmt::format("MonstersResourcePool has no monster [{} {}]", engine::NameOf(kind.first),
                                        engine::NameOf(kind.second)));
  }
  auto& [templates, copies] = found->second;
  if (BaseMonster* copy = TakeFirst(copies)) return *copy;
  // Only this path draws a random number; prepared copies come in the order of their list.
  return MakeCopy(*templates[static_cast<size_t>(context->gameRnd.Next()) % templates.size()]);
}

void MonstersResourcePool::Put(BaseMonster& monster) {
  // Puts the monster back under the pool's object, wherever it was attached while in use.
  monster.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  monsters[{monster.MonsterClass(), monster.MonsterType()}].copies.push_back(monster);
}

}  // namespace level
