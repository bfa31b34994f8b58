#include "game/level/pools/MonstersResourcePool.h"

#include "game/creatures/monsters/BaseMonster.h"

namespace level {

using creatures::BaseMonster;

engine::Routine MonstersResourcePool::MakeCopies(std::map<config::MonsterType, int> counts) {
  resourceHolder = Owner().Need<MonstersResourceHolder>();
  for (const auto& [kind, looks] : resourceHolder->Monsters()) {
    for (int i = 0; i < counts[kind.second]; ++i)
      monsters[kind].push_back(MakeCopy(*looks[static_cast<size_t>(i) % looks.size()], Owner()));
    co_await engine::EndOfFrame();
  }
}

BaseMonster& MonstersResourcePool::GetMonster(MonsterKind kind) {
  if (!resourceHolder) throw std::logic_error("Getting monster before MonstersResourcePool initialization");
  if (!resourceHolder->Monsters().contains(kind)) {
    throw std::out_of_range(fmt::format("MonstersResourcePool has no monster [{} {}]", engine::NameOf(kind.first),
                                        engine::NameOf(kind.second)));
  }
  BaseMonster* copy = TakeFirst(monsters[kind]);
  return copy ? *copy : MakeCopy(resourceHolder->GetMonster(kind), Owner());
}

void MonstersResourcePool::Put(BaseMonster& monster) {
  monster.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  monsters[{monster.MonsterClass(), monster.MonsterType()}].push_back(monster);
}

}  // namespace level
