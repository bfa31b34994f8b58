/*
 * Rebuilds an opponent's equipment slot by slot from the records of the server. Each slot record
 * is checked on its own: an unknown slot type drops the whole record, while unusable gear or gems
 * drop only themselves, and the sharpness and the other gems still apply.
 */
#include "game/model/items/OpponentGear.h"

#include <algorithm>

#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/ItemPrices.h"
#include "game/online/ArenaRecords.h"

namespace model {

namespace {

template <class E>
bool IsMember(E value) {
  // The server's numbers are cast to enums, so they may match no member. Such a value has no name.
  return !engine::NameOf(value).empty();
}

std::shared_ptr<Gear> GearOf(const online::GearDto& dto, const config::Tables& tables) {
  const config::EquipmentTiersRow* row = tables.equipments.Find(dto.Id);
  if (!row) {
    LOG_ERROR("Skipped the unknown gear {} of an arena opponent", dto.Id);
    return nullptr;
  }
  std::vector<Attribute> attributes;
  for (const auto& [type, value] : dto.Attributes) {
    if (IsMember(type)) attributes.push_back({type, value});
  }
  return ItemFactory(tables).GetGear(*row, config::RarityEnum::Legendary, std::move(attributes));
}

std::shared_ptr<Gem> GemOf(const online::GemDto& dto, const config::Tables& tables) {
  const auto type = static_cast<Gem::GemTypeEnum>(dto.Type);
  if (dto.Level < 1 || !IsMember(type)) return nullptr;
  // A level that is too high is lowered, not rejected: with a maximum of 10, level 12 becomes 10.
  return ItemFactory(tables).GetGem(type, std::min(dto.Level, ItemPrices(tables).GemMaxLevel(type)));
}

}  // namespace

void EquipOpponent(Equipment& equipment, const std::vector<online::SlotDto>& slots, const config::Tables& tables) {
  for (const online::SlotDto& dto : slots) {
    if (!IsMember(dto.SlotType)) continue;
    if (auto gear = dto.Gear ? GearOf(*dto.Gear, tables) : nullptr) equipment.PutOn(std::move(gear));
    GearSlot& slot = equipment.At(dto.SlotType);
    slot.sharpness.SetValue(std::clamp(dto.Quality, 0, tables.sharpening.MaxSharpness()));
    // Gems belong to sockets by position, so an empty entry leaves its socket as it is and doesn't
    // shift the later ones.
    for (size_t i = 0; i < std::min(dto.Gems.size(), slot.sockets.size()); ++i) {
      auto gem = dto.Gems[i] ? GemOf(*dto.Gems[i], tables) : nullptr;
      if (!gem) continue;
      slot.sockets[i].Unlock();
      slot.sockets[i].socketedStone.SetValue(std::move(gem));
    }
  }
}

}  // namespace model
