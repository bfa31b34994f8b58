#include "game/model/items/OpponentGear.h"

#include <algorithm>

#include "game/config/ItemRecords.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Log.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/ItemFactory.h"
#include "game/online/ArenaRecords.h"

namespace model {

namespace {

template <class E>
bool IsMember(E value) {
  return !engine::NameOf(value).empty();
}

std::shared_ptr<Gear> GearOf(const online::GearDto& dto, const config::StuffTables& stuff) {
  if (!stuff.Equipments.Contains(dto.Id)) {
    LOG_ERROR("Skipped the unknown gear {} of an arena opponent", dto.Id);
    return nullptr;
  }
  const CraftStuff craft(stuff);
  auto gear = std::make_shared<Gear>();
  gear->ID = dto.Id;
  gear->Tier = craft.GetGearTier(dto.Id);
  gear->Slot = craft.GetGearSlot(dto.Id);
  gear->Implicit = craft.GetGearImplicit(dto.Id, config::RarityEnum::Legendary);
  gear->SetLevel(craft.GetGearLevel(dto.Id));
  gear->SetRarity(config::RarityEnum::Legendary);
  for (const auto& [type, value] : dto.Attributes) {
    if (IsMember(type)) gear->Attributes.push_back({type, value});
  }
  return gear;
}

std::shared_ptr<Gem> GemOf(const online::GemDto& dto, const config::StuffTables& stuff) {
  const auto type = static_cast<Gem::GemTypeEnum>(dto.Type);
  if (dto.Level < 1 || !IsMember(type)) return nullptr;
  return ItemFactory(stuff).GetGem(type, std::min(dto.Level, CraftStuff(stuff).GemMaxLevel(type)));
}

}  // namespace

void EquipOpponent(EquipmentInfo& equipment, const std::vector<online::SlotDto>& slots,
                   const config::StuffTables& stuff) {
  for (const online::SlotDto& dto : slots) {
    if (!IsMember(dto.SlotType)) continue;
    if (auto gear = dto.Gear ? GearOf(*dto.Gear, stuff) : nullptr) equipment.PutOn(std::move(gear));
    SlotInfo& slot = equipment.At(dto.SlotType);
    slot.Quality.SetValue(std::clamp(dto.Quality, 0, stuff.Qualities.MaxQualityLevel()));
    for (size_t i = 0; i < std::min(dto.Gems.size(), slot.Sockets.size()); ++i) {
      auto gem = dto.Gems[i] ? GemOf(*dto.Gems[i], stuff) : nullptr;
      if (!gem) continue;
      slot.Sockets[i].Unlock();
      slot.Sockets[i].SocketedStone.SetValue(std::move(gem));
    }
  }
}

}  // namespace model
