#include "game/model/items/OpponentGear.h"

#include <algorithm>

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

std::shared_ptr<Gear> GearOf(const online::GearDto& told, const config::StuffTables& stuff) {
  if (!stuff.Equipments.Contains(told.Id)) {
    LOG_ERROR("Skipped the unknown gear {} of an arena opponent", told.Id);
    return nullptr;
  }
  const CraftStuff craft(stuff);
  auto gear = std::make_shared<Gear>();
  gear->ID = told.Id;
  gear->Tier = craft.GetGearTier(told.Id);
  gear->Slot = craft.GetGearSlot(told.Id);
  gear->Implicit = craft.GetGearImplicit(told.Id, config::RarityEnum::Legendary);
  gear->SetLevel(craft.GetGearLevel(told.Id));
  gear->SetRarity(config::RarityEnum::Legendary);
  for (const auto& [type, value] : told.Attributes) {
    if (IsMember(type)) gear->Attributes.push_back({type, value});
  }
  return gear;
}

std::shared_ptr<Gem> GemOf(const online::GemDto& told, const config::StuffTables& stuff) {
  const auto type = static_cast<Gem::GemTypeEnum>(told.Type);
  if (told.Level < 1 || !IsMember(type)) return nullptr;
  return ItemFactory(stuff).GetGem(type, std::min(told.Level, CraftStuff(stuff).GemMaxLevel(type)));
}

}  // namespace

void Wear(EquipmentInfo& equipment, const std::vector<online::SlotDto>& slots, const config::StuffTables& stuff) {
  for (const online::SlotDto& told : slots) {
    if (!IsMember(told.SlotType)) continue;
    if (auto gear = told.Gear ? GearOf(*told.Gear, stuff) : nullptr) equipment.CramItemViolently(std::move(gear));
    SlotInfo& slot = equipment.At(told.SlotType);
    slot.Quality.SetValue(std::clamp(told.Quality, 0, stuff.Qualities.MaxQualityLevel()));
    for (size_t i = 0; i < std::min(told.Gems.size(), slot.Sockets.size()); ++i) {
      auto gem = told.Gems[i] ? GemOf(*told.Gems[i], stuff) : nullptr;
      if (!gem) continue;
      slot.Sockets[i].Unlock();
      slot.Sockets[i].SocketedStone.SetValue(std::move(gem));
    }
  }
}

}  // namespace model
