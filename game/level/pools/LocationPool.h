#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Instantiate.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"

namespace assets {
class ResourceManager;
}
namespace engine {
class Random;
}

namespace level {

// What the loading of a location's content depends on.
struct LocationContext {
  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  bool isArena = false;
};

// Base of the pools for a location's rooms, items and monsters.
//
// A pool is filled while the location loads: first with templates, and then with copies of them, so that hardly any
// object has to be created during the run. If the copies aren't enough, the pool makes another one.
class LocationPool : public engine::Component {
 public:
  void Init(const LocationContext& value) { context.emplace(value); }

 protected:
  using Templates = std::vector<engine::Ref<assets::PoolableBehaviour>>;

  // Loads all templates with this address, which takes several frames. Throws if there are none, or if one can't be
  // loaded. `kind` and `description` are for the error messages, such as "room asset" and "the rooms of the level theme
  // \"Sewers\"".
  engine::Routine LoadTemplates(std::string address, std::string kind, std::string description);
  Templates loaded;  // by the last call of LoadTemplates

  // Copies that aren't in use, first in, first out. They are inactive.
  template <class T>
  using Copies = std::deque<engine::Ref<T>>;
  template <class T>
  static T* TakeFirst(Copies<T>& copies);  // null if there is none
  template <class T>
  T& MakeCopy(const T& original);

  std::optional<LocationContext> context;
};

template <class T>
T* LocationPool::TakeFirst(Copies<T>& copies) {
  if (copies.empty()) return nullptr;
  T* first = copies.front().Get();
  copies.pop_front();
  return first;
}

template <class T>
T& LocationPool::MakeCopy(const T& original) {
  T& copy = engine::Instantiate(original.Owner(), &Owner()).template Need<T>();
  copy.OnPutToPool();
  return copy;
}

}  // namespace level
