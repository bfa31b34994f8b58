#pragma once
#include <map>
#include <utility>

#include "game/config/MonsterType.h"
#include "game/level/pools/ResourceHolder.h"

namespace config {
struct MonsterSignature;
}
namespace creatures {
class BaseMonster;
}

namespace level {

using MonsterKind = std::pair<config::MonsterClass, config::MonsterType>;

// The monster templates of a location. There may be several looks for one kind.
class MonstersResourceHolder : public ResourceHolder {
 public:
  engine::Routine Load(std::vector<config::MonsterSignature> signatures);

  using Looks = std::vector<engine::Ref<creatures::BaseMonster>>;
  const std::map<MonsterKind, Looks>& Monsters() const { return monsters; }
  creatures::BaseMonster& GetMonster(MonsterKind kind) const;  // with a random look

 private:
  std::map<MonsterKind, Looks> monsters;
};

}  // namespace level
