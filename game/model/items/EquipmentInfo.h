#pragma once
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "game/model/items/CellInfo.h"

namespace config {
struct StuffTables;
}

namespace model {

// A place for a gem. It is bought once the hero has reached its level.
struct Socket {
  void Unlock();
  void CheckCanUnlock(int heroLevel);

  int LevelUnlock = 0;
  foundation::ModelItem<bool> WasUnlocked{false}, CanUnlock{false};
  foundation::ModelItem<bool> IsNeedShowNotification{false};  // that it can be bought now
  foundation::ModelItem<std::shared_ptr<Gem>> SocketedStone;
};

// Where a hero wears one piece of gear. Sharpness and gems belong to the place, and stay when the gear is changed.
class SlotInfo : public CellInfo<Gear> {
 public:
  SlotInfo(config::GearTypeEnum type, const config::StuffTables& stuff);

  config::ParameterEnum ModType() const;                          // what all gear of this slot gives
  float GetQualifiedImplicit() const;                             // sharpened
  float GetQualifiedAttribute(config::AttributeEnum type) const;  // with the gems; sharpness doesn't scale it
  float GetPowerValue() const;

  const config::GearTypeEnum SlotType;
  foundation::ModelPInt Quality;  // how often it was sharpened
  std::array<Socket, 4> Sockets;
  const Socket* GetFirstLockSocket() const;  // none when all are bought

 private:
  const config::StuffTables& stuff;
};

// What a hero wears: one slot of every kind.
class EquipmentInfo {
 public:
  explicit EquipmentInfo(const config::StuffTables& stuff);

  const std::map<config::GearTypeEnum, SlotInfo>& Cells() const { return cells; }
  SlotInfo& At(config::GearTypeEnum type) { return cells.at(type); }
  bool IsBeatenBy(const Gear& gear) const;                              // in its slot
  std::shared_ptr<Gear> CramItemViolently(std::shared_ptr<Gear> gear);  // returns what was worn there
  std::shared_ptr<Gear> TakeByInstance(const Gear& gear);               // frees its slot
  void CheckSocketsCanUnlock(int heroLevel);

  engine::Event<> EquipChangeAction;  // of gear, sharpness or gems

 private:
  std::map<config::GearTypeEnum, SlotInfo> cells;
  std::vector<engine::Connection> changes;
};

}  // namespace model
