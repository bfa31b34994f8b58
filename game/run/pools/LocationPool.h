#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/scene/Instantiate.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"

namespace engine {
class Random;
}

namespace run {

// Base of the pools from which a run gets its rooms, items and monsters. They belong to the object that contains the
// run, and are replaced together with it when another location is loaded.
//
// A pool is filled while the location loads: first with templates, and then with copies of them, so that hardly any
// object has to be created during the run. If the copies aren't enough, the pool makes another one. What the run gets
// is active, and inactive again once it has been put back.
class LocationPool : public engine::Component {
 protected:
  // Loads all templates with this label, which takes several frames. Throws if there are none, or if one can't be
  // loaded. `kind` and `description` are for the error messages, such as "room asset" and "the rooms of the theme
  // \"Sewers\"".
  engine::Routine LoadTemplates(std::string label, std::string kind, std::string description);
  std::vector<engine::Ref<assets::PoolableBehaviour>> loaded;  // by the last call of LoadTemplates

  // Copies that aren't in use, first in, first out
  template <class T>
  using Copies = std::deque<engine::Ref<T>>;
  template <class T>
  static T* TakeFirst(Copies<T>& copies);  // null if there is none
  template <class T>
  T& MakeCopy(const T& original);  // inactive

  static engine::Random& Random();  // for choosing among templates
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

}  // namespace run
