#pragma once
#include "game/model/account/Player.h"

namespace model {

// What lasts of the player: the account and its save. Everything that changes it calls Save; it is written a little
// later.
class Data2 {
 public:
  explicit Data2(const config::StuffStorage& stuff) : player(stuff) {}

  model::Player& Player() { return player; }
  void Save() { dataDirty = true; }

 private:
  model::Player player;
  bool dataDirty = false;
};

}  // namespace model
