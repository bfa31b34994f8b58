#pragma once
#include <map>
#include <utility>

#include "game/config/MonsterType.h"
#include "game/world/pools/ResourceHolder.h"

namespace config {
struct MonsterSignature;
}
namespace creatures {
class BaseMonster;
}

namespace world {

using MonsterKind = std::pair<config::MonsterClass, config::MonsterType>;

// The monsters that a location asks for. One kind may have several looks.
class MonstersResourceHolder : public ResourceHolder {
 public:
  engine::Routine SynchronizeAssets(std::vector<config::MonsterSignature> signatures);

  using Looks = std::vector<engine::Ref<creatures::BaseMonster>>;
  const std::map<MonsterKind, Looks>& Monsters() const { return monsters; }
  creatures::BaseMonster& GetMonster(MonsterKind kind) const;  // of any look

 private:
  std::map<MonsterKind, Looks> monsters;
};

}  // namespace world
