#pragma once

namespace model {

// What lasts of the player: the account and its save. Everything that changes it calls Save; it is written a little
// later.
class Data2 {
 public:
  void Save() { dataDirty = true; }

 private:
  bool dataDirty = false;
};

}  // namespace model
