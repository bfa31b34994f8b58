/*
 * Keeps the monsters of a location by class and type, and lends them to the run. `Load` collects
 * the templates and makes copies in advance, `GetMonster` hands out the copy that has waited
 * longest or makes a new one, and `Put` takes it back. Bosses go another way: `SpawnBoss` returns
 * an operation at once, and `CopyBoss` completes it when the asset has loaded.
 */
#include "game/run/pools/MonsterPool.h"

#include "engine/core/Random.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/presentation/texts/StringFromEnum.h"

namespace run {

using creatures::BaseMonster;
using presentation::StringFromEnum;

// The parameters are taken by value, because the routine goes on after the caller's own arguments
// may be gone.
engine::Routine MonsterPool::Load(std::vector<config::MonsterSignature> signatures,
                                  std::map<config::MonsterType, int> counts) {
  if (signatures.empty()) {
    throw std::invalid_argument("MonsterPool synchronization failed. Monster signatures is null or empty");
  }
  for (const config::MonsterSignature& signature : signatures) {
    const std::string label =
        StringFromEnum::GetText(signature.monsterClass) + "_" + StringFromEnum::GetText(signature.type);
    engine::Routine loading = LoadTemplates(label, "asset", fmt::format("the monsters \"{}\"", label));
    co_await loading;
    auto& looks = monsters[{signature.monsterClass, signature.type}].templates;
    // Taken over at once, because the next `LoadTemplates` clears `loaded`.
    for (auto& original : loaded) looks.push_back(original->Owner().Need<BaseMonster>());
  }
  co_await engine::EndOfFrame();

  for (auto& [kind, each] : monsters) {
    // The count depends on the type alone, so each class of that type gets the full number. A type
    // that isn't in `counts` reads as 0. With a count of 5 and two looks, the copies get looks 0,
    // 1, 0, 1, 0.
    for (int i = 0; i < counts[kind.second]; ++i)
      each.copies.push_back(MakeCopy(*each.templates[static_cast<size_t>(i) % each.templates.size()]));
    // Spreads the copying over several frames, one kind at a time.
    co_await engine::EndOfFrame();
  }
}

BaseMonster& MonsterPool::GetMonster(config::MonsterClass monsterClass, config::MonsterType type) {
  // A kind that was never loaded gets an empty entry here, which the check below reports.
  auto& [templates, copies] = monsters[{monsterClass, type}];
  if (templates.empty()) {
    throw std::out_of_range(
        fmt::format("MonsterPool has no monster [{} {}]", engine::NameOf(monsterClass), engine::NameOf(type)));
  }
  BaseMonster* copy = TakeFirst(copies);
  BaseMonster& monster = copy ? *copy : MakeCopy(*templates[static_cast<size_t>(Random().Next()) % templates.size()]);
  monster.OnGetFromPool();
  return monster;
}

void MonsterPool::Put(BaseMonster& monster) {
  // A boss was never among the copies, so it must not join them.
  if (monster.isBoss) return monster.Owner().Destroy();
  monster.OnPutToPool();
  monster.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  // Goes to the back of the queue, so the copies take turns.
  monsters[{monster.MonsterClass(), monster.MonsterType()}].copies.push_back(monster);
}

// Bosses

engine::Operation<MonsterPool::Boss> MonsterPool::SpawnBoss(const std::string& address) {
  // Both this function and `CopyBoss` hold the same operation, so completing it there also
  // completes it for the caller.
  const engine::Operation<Boss> result;
  CopyBoss(app::App::Service<assets::Templates>().LoadAt(address), result);
  return result;
}

engine::Routine MonsterPool::CopyBoss(engine::Operation<engine::Ref<engine::Object>> original,
                                      engine::Operation<Boss> result) {
  co_await original;
  if (original.Failed()) {
    // Errors are passed on through `result` instead of being thrown, so whoever awaits the boss
    // has to check for failure.
    result.Fail(original.Error());
  } else if (!original.Value()->Get<BaseMonster>()) {
    result.Fail("Obtained asset is not a monster!");
  } else {
    // The callback switches the boss off as part of the copying, so it is already inactive when
    // the caller receives it.
    engine::Object& copy =
        engine::Instantiate(*original.Value(), &Owner(), [](engine::Object& boss) { boss.SetActive(false); });
    result.Succeed(copy.Need<BaseMonster>());
  }
}

}  // namespace run
