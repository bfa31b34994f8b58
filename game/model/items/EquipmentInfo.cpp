/*
 * Tracks what a hero wears, with one slot per gear type that has its own gear, sharpening and four
 * sockets, and works out how strong each slot is. The constructor creates all slots and ties
 * changes of gear, sharpening and gems to one event, so listeners need a single subscription.
 * Socket levels come from the tables, and CheckSocketsCanUnlock compares them with the hero's
 * level.
 */
#include "game/model/items/EquipmentInfo.h"

#include "engine/core/Enumeration.h"
#include "game/config/Bases.h"
#include "game/config/GameConstants.h"
#include "game/config/StuffManager.h"

namespace model {

// Sockets

void Socket::Unlock() {
  WasUnlocked.SetValue(true);
  HasNotification.SetValue(false);
}

void Socket::CheckCanUnlock(int heroLevel) {
  if (WasUnlocked) return;
  // Read before the update, so that only the step from locked to available notifies. With
  // LevelUnlock 10, level 10 raises the mark and level 11 doesn't raise it again.
  const bool couldUnlock = CanUnlock;
  CanUnlock.SetValue(heroLevel >= LevelUnlock);
  if (CanUnlock && !couldUnlock) HasNotification.SetValue(true);
}

// Slots

SlotInfo::SlotInfo(config::GearTypeEnum type, const config::StuffTables& stuff)
    : CellInfo(Item::TypeEnum::Equipment), SlotType(type), stuff(stuff) {
  // A type without an entry keeps the default level 0 in its sockets.
  const std::array<int, 4>* levels = stuff.SocketUnlockLevel.Find(type);
  for (size_t i = 0; levels && i < Sockets.size(); ++i) Sockets[i].LevelUnlock = levels->at(i);
}

config::ParameterEnum SlotInfo::ModType() const {
  return config::StuffManager(stuff).GetGearBase(SlotType, 1).ImplicitParameterType;
}

float SlotInfo::GetQualifiedImplicit() const {
  return Held() ? Held()->Implicit.Value * config::StuffManager(stuff).GetQualityMultiplier(Quality) : 0;
}

static float ValueOf(const std::vector<Attribute>& attributes, config::AttributeEnum type) {
  const auto attribute = std::ranges::find(attributes, type, &Attribute::Type);
  return attribute == attributes.end() ? 0 : attribute->Value;
}

// Without gear the gems count for nothing. With 10 on the gear and gems of 3 and 2 it returns 15.
float SlotInfo::GetQualifiedAttribute(config::AttributeEnum type) const {
  if (!Held()) return 0;
  float value = ValueOf(Held()->Attributes, type);
  for (const Socket& socket : Sockets) {
    if (const auto& gem = socket.SocketedStone.Value()) value += ValueOf(gem->Attributes, type);
  }
  return value;
}

float SlotInfo::GetPowerValue() const {
  float power = GetQualifiedImplicit();
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) {
    power += GetQualifiedAttribute(type) * config::GameConstants::GetAttributePowerMultiplier(type);
  }
  return power;
}

const Socket* SlotInfo::GetFirstLockedSocket() const {
  const auto locked = std::ranges::find_if(Sockets, [](const Socket& socket) { return !socket.WasUnlocked; });
  return locked == Sockets.end() ? nullptr : &*locked;
}

// Equipment

EquipmentInfo::EquipmentInfo(const config::StuffTables& stuff) {
  for (auto [name, type] : engine::Members<config::GearTypeEnum>()) {
    SlotInfo& slot = cells.try_emplace(type, type, stuff).first->second;
    // The handlers keep `this`, so the object must stay at one address while they are connected.
    const auto changed = [this] { OnChanged.RaiseSafely(); };
    connections.push_back(slot.ItemModel.OnChange.Connect(changed));
    connections.push_back(slot.Quality.OnChange.Connect(changed));
    for (const Socket& socket : slot.Sockets) connections.push_back(socket.SocketedStone.OnChange.Connect(changed));
  }
}

bool EquipmentInfo::IsBeatenBy(const Gear& gear) const {
  // An empty slot counts as 0, and equal power doesn't beat what is worn.
  const auto& worn = cells.at(gear.Slot).Held();
  return gear.Power() > (worn ? worn->Power() : 0);
}

std::shared_ptr<Gear> EquipmentInfo::PutOn(std::shared_ptr<Gear> gear) {
  if (!gear) return nullptr;
  // Must come before the move, which empties `gear`.
  SlotInfo& slot = At(gear->Slot);
  return slot.PlaceItem(std::move(gear));
}

void EquipmentInfo::CheckSocketsCanUnlock(int heroLevel) {
  for (auto& [type, slot] : cells) {
    for (Socket& socket : slot.Sockets) socket.CheckCanUnlock(heroLevel);
  }
}

}  // namespace model
