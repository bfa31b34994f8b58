/*
 * Holds what a hero wears and measures what it adds to their power. Sharpness and gems are read
 * from the slot, so a piece from the bag is judged as if it were worn there. A change to gear,
 * sharpness or gems in a slot raises the event of the whole equipment. Sockets first become
 * available through the hero's level and are then unlocked separately.
 */
#include "game/model/items/Equipment.h"

#include "engine/core/Enumeration.h"
#include "game/config/Bases.h"
#include "game/config/TableLookups.h"

namespace model {

// Sockets

void Socket::Unlock() {
  // Doesn't look at canUnlock, so callers have to check that first.
  wasUnlocked = true;
  hasNotification = false;
}

void Socket::CheckCanUnlock(int heroLevel) {
  if (wasUnlocked) return;
  const bool couldUnlock = canUnlock;
  canUnlock = heroLevel >= levelUnlock;
  // Only the step from locked to available notifies. For a socket of level 10, calls with 9, 10
  // and 11 notify once, at 10, so a notification the player has seen doesn't return at the next
  // level.
  if (canUnlock && !couldUnlock) hasNotification = true;
}

// Slots

GearSlot::GearSlot(config::GearTypeEnum type, const config::Tables& tables)
    : ItemCell(Item::TypeEnum::Equipment), slotType(type), tables(tables) {
  const std::array<int, 4>* levels = tables.socketUnlockLevel.Find(type);
  // If the table has no row for this type, the levels stay 0 and the sockets are available from
  // the start.
  for (size_t i = 0; levels && i < sockets.size(); ++i) sockets[i].levelUnlock = levels->at(i);
}

config::ParameterEnum GearSlot::ModType() const {
  return config::TableLookups(tables).GetGearBase(slotType, 1).implicitParameterType;
}

float GearSlot::ImplicitWithSharpness() const {
  return Held() ? Held()->implicit.value * config::TableLookups(tables).GetSharpnessFactor(sharpness) : 0;
}

static float ValueOf(const std::vector<Attribute>& attributes, config::AttributeEnum type) {
  // Only the first attribute of the type counts.
  const auto attribute = std::ranges::find(attributes, type, &Attribute::type);
  return attribute == attributes.end() ? 0 : attribute->value;
}

float GearSlot::AttributeWithGems(config::AttributeEnum type) const {
  if (!Held()) return 0;
  float value = ValueOf(Held()->attributes, type);
  for (const Socket& socket : sockets) {
    if (const auto& gem = socket.socketedStone.Value()) value += ValueOf(gem->attributes, type);
  }
  return value;
}

static float AttributePower(const std::vector<Attribute>& attributes, const config::TableLookups& lookups) {
  float power = 0;
  for (const Attribute& attribute : attributes) power += attribute.value * lookups.GetPower(attribute.type);
  return power;
}

float GearSlot::PowerOf(const Gear& gear) const {
  const config::TableLookups lookups(tables);
  // Sharpness scales the implicit stat alone. An implicit of 10 with factor 1.5 and power 2 gives
  // 30; an attribute of 4 with power 3 adds 12, for a total of 42.
  const float implicit = gear.implicit.value * lookups.GetSharpnessFactor(sharpness);
  return implicit * lookups.GetPower(gear.implicit.type) + AttributePower(gear.attributes, lookups);
}

float GearSlot::GetPowerValue() const {
  // Gems in an empty slot add nothing.
  if (!Held()) return 0;
  float power = PowerOf(*Held());
  for (const Socket& socket : sockets) {
    if (const auto& gem = socket.socketedStone.Value())
      power += AttributePower(gem->attributes, config::TableLookups(tables));
  }
  return power;
}

const Socket* GearSlot::GetFirstLockedSocket() const {
  const auto locked = std::ranges::find_if(sockets, [](const Socket& socket) { return !socket.wasUnlocked; });
  return locked == sockets.end() ? nullptr : &*locked;
}

// Equipment

Equipment::Equipment(const config::Tables& tables) : tables(tables) {
  for (auto [name, type] : engine::Members<config::GearTypeEnum>()) {
    // The first argument is the key, the others build the slot in place. A map never moves its
    // elements, so the slots stay where they are.
    GearSlot& slot = cells.try_emplace(type, type, tables).first->second;
    // Holds on to this object, so the equipment must stay at its address while the connections
    // exist.
    const auto changed = [this] { onChanged.RaiseSafely(); };
    connections.push_back(slot.heldItem.onChange.Connect(changed));
    connections.push_back(slot.sharpness.onChange.Connect(changed));
    for (const Socket& socket : slot.sockets) connections.push_back(socket.socketedStone.onChange.Connect(changed));
  }
}

bool Equipment::IsBeatenBy(const Gear& gear) const {
  const auto& worn = cells.at(gear.slot).Held();
  // An empty slot counts as 0. Gear of equal power doesn't beat what is worn.
  return PowerOf(gear) > (worn ? PowerOf(*worn) : 0);
}

std::shared_ptr<Gear> Equipment::PutOn(std::shared_ptr<Gear> gear) {
  if (!gear) return nullptr;
  GearSlot& slot = At(gear->slot);
  return slot.PlaceItem(std::move(gear));
}

// Which sockets are unlocked isn't copied. The values are set one at a time, so listeners to
// onChanged may see a mix of old and new.
void Equipment::CopyFrom(const Equipment& other) {
  for (auto& [type, slot] : cells) {
    const GearSlot& source = other.cells.at(type);
    slot.SetHeld(source.Held());
    slot.sharpness.SetValue(source.sharpness);
    for (size_t i = 0; i < slot.sockets.size(); ++i)
      slot.sockets[i].socketedStone.SetValue(source.sockets[i].socketedStone);
  }
}

void Equipment::CheckSocketsCanUnlock(int heroLevel) {
  for (auto& [type, slot] : cells) {
    for (Socket& socket : slot.sockets) socket.CheckCanUnlock(heroLevel);
  }
}

void Equipment::ClearSocketNotifications() {
  for (auto& [type, slot] : cells) {
    for (Socket& socket : slot.sockets) socket.hasNotification = false;
  }
}

std::optional<int> Equipment::LevelForSharpening() const {
  std::optional<int> lowest;
  for (const auto& [type, slot] : cells) {
    // Has to come before the lookup, as there is no next step after the last.
    if (tables.sharpening.IsMaxSharpness(slot.sharpness)) continue;
    const int level = tables.sharpening.GetStep(slot.sharpness + 1).requiredLevel;
    // The first slot is compared with itself. Slots that need levels 12 and 7 give 7.
    lowest = std::min(lowest.value_or(level), level);
  }
  return lowest;
}

}  // namespace model
