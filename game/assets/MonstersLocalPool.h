#pragma once
#include "engine/scene/Component.h"

namespace creatures {
class BaseMonster;
}

namespace assets {

// The monsters of the loaded location. None is made yet.
class MonstersLocalPool : public engine::Component {
 public:
  void Put(creatures::BaseMonster& monster);
};

}  // namespace assets
