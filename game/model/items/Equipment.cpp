#include "game/model/items/Equipment.h"

#include "engine/core/Enumeration.h"
#include "game/config/Bases.h"
#include "game/config/GameConstants.h"
#include "game/config/TableLookups.h"

namespace model {

// Sockets

void Socket::Unlock() {
  WasUnlocked = true;
  HasNotification = false;
}

void Socket::CheckCanUnlock(int heroLevel) {
  if (WasUnlocked) return;
  const bool couldUnlock = CanUnlock;
  CanUnlock = heroLevel >= LevelUnlock;
  if (CanUnlock && !couldUnlock) HasNotification = true;
}

// Slots

GearSlot::GearSlot(config::GearTypeEnum type, const config::Tables& tables)
    : ItemCell(Item::TypeEnum::Equipment), SlotType(type), tables(tables) {
  const std::array<int, 4>* levels = tables.SocketUnlockLevel.Find(type);
  for (size_t i = 0; levels && i < Sockets.size(); ++i) Sockets[i].LevelUnlock = levels->at(i);
}

config::ParameterEnum GearSlot::ModType() const {
  return config::TableLookups(tables).GetGearBase(SlotType, 1).ImplicitParameterType;
}

float GearSlot::ImplicitWithSharpness() const {
  return Held() ? Held()->Implicit.Value * config::TableLookups(tables).GetSharpnessFactor(Sharpness) : 0;
}

static float ValueOf(const std::vector<Attribute>& attributes, config::AttributeEnum type) {
  const auto attribute = std::ranges::find(attributes, type, &Attribute::Type);
  return attribute == attributes.end() ? 0 : attribute->Value;
}

float GearSlot::AttributeWithGems(config::AttributeEnum type) const {
  if (!Held()) return 0;
  float value = ValueOf(Held()->Attributes, type);
  for (const Socket& socket : Sockets) {
    if (const auto& gem = socket.SocketedStone.Value()) value += ValueOf(gem->Attributes, type);
  }
  return value;
}

float GearSlot::GetPowerValue() const {
  float power = ImplicitWithSharpness();
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) {
    power += AttributeWithGems(type) * config::GameConstants::GetAttributePowerMultiplier(type);
  }
  return power;
}

const Socket* GearSlot::GetFirstLockedSocket() const {
  const auto locked = std::ranges::find_if(Sockets, [](const Socket& socket) { return !socket.WasUnlocked; });
  return locked == Sockets.end() ? nullptr : &*locked;
}

// Equipment

Equipment::Equipment(const config::Tables& tables) {
  for (auto [name, type] : engine::Members<config::GearTypeEnum>()) {
    GearSlot& slot = cells.try_emplace(type, type, tables).first->second;
    const auto changed = [this] { OnChanged.RaiseSafely(); };
    connections.push_back(slot.HeldItem.OnChange.Connect(changed));
    connections.push_back(slot.Sharpness.OnChange.Connect(changed));
    for (const Socket& socket : slot.Sockets) connections.push_back(socket.SocketedStone.OnChange.Connect(changed));
  }
}

bool Equipment::IsBeatenBy(const Gear& gear) const {
  const auto& worn = cells.at(gear.Slot).Held();
  return gear.Power() > (worn ? worn->Power() : 0);
}

std::shared_ptr<Gear> Equipment::PutOn(std::shared_ptr<Gear> gear) {
  if (!gear) return nullptr;
  GearSlot& slot = At(gear->Slot);
  return slot.PlaceItem(std::move(gear));
}

void Equipment::CheckSocketsCanUnlock(int heroLevel) {
  for (auto& [type, slot] : cells) {
    for (Socket& socket : slot.Sockets) socket.CheckCanUnlock(heroLevel);
  }
}

void Equipment::ClearSocketNotifications() {
  for (auto& [type, slot] : cells) {
    for (Socket& socket : slot.Sockets) socket.HasNotification = false;
  }
}

}  // namespace model
