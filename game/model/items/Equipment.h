#pragma once
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "game/model/items/ItemCell.h"

namespace config {
struct Tables;
}

namespace model {

// A gem socket. It can be bought once the hero has reached its level.
struct Socket {
  void Unlock();
  void CheckCanUnlock(int heroLevel);

  int levelUnlock = 0;
  bool wasUnlocked = false, canUnlock = false;
  bool hasNotification = false;  // that it can be bought; until the player has seen it
  foundation::Observable<std::shared_ptr<Gem>> socketedStone;
};

// A hero's slot for one piece of gear. Sharpness and gems belong to the slot and stay when the gear changes.
class GearSlot : public ItemCell<Gear> {
 public:
  GearSlot(config::GearTypeEnum type, const config::Tables& tables);

  config::ParameterEnum ModType() const;                      // the stat that all gear of this slot has
  float ImplicitWithSharpness() const;                        // including sharpness
  float AttributeWithGems(config::AttributeEnum type) const;  // including gems; unaffected by sharpness
  // How much a piece of gear adds to the hero's power if they wear it here. That decides which piece is better.
  float PowerOf(const Gear& gear) const;  // including sharpness, but not the gems, which stay anyway
  float GetPowerValue() const;            // of the gear worn, including gems

  const config::GearTypeEnum slotType;
  foundation::ObservableInt sharpness;  // how many times it was sharpened
  std::array<Socket, 4> sockets;
  const Socket* GetFirstLockedSocket() const;  // null if all are unlocked

 private:
  const config::Tables& tables;
};

// A hero's equipment: one slot of each type.
class Equipment {
 public:
  explicit Equipment(const config::Tables& tables);

  const std::map<config::GearTypeEnum, GearSlot>& Cells() const { return cells; }
  GearSlot& At(config::GearTypeEnum type) { return cells.at(type); }
  float PowerOf(const Gear& gear) const { return cells.at(gear.slot).PowerOf(gear); }
  bool IsBeatenBy(const Gear& gear) const;                  // true if it has more power than the gear worn in its slot
  std::shared_ptr<Gear> PutOn(std::shared_ptr<Gear> gear);  // returns the gear it replaces
  void CopyFrom(const Equipment& other);                    // its gear, sharpness and gems
  void CheckSocketsCanUnlock(int heroLevel);
  void ClearSocketNotifications();  // the player has seen which sockets they can buy
  // The hero level from which a slot can be sharpened again. Null once all are as sharp as possible.
  std::optional<int> LevelForSharpening() const;

  engine::Event<> onChanged;  // gear, sharpness or gems have changed

 private:
  const config::Tables& tables;
  std::map<config::GearTypeEnum, GearSlot> cells;
  std::vector<engine::Connection> connections;
};

}  // namespace model
