#include "tests/support/ThriftyPlayer.h"

#include <algorithm>

#include "game/model/Context.h"
#include "game/model/account/Character.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"

using config::GearTypeEnum;
using config::RarityEnum;
using model::CraftStuff;
using model::Gem;
using model::Workshop;

namespace {

// With its further attributes a rarity is worth about one and a half levels.
float Worth(RarityEnum rarity, int level) {
  return static_cast<float>(level) + 1.5f * static_cast<float>(rarity);
}

// Each piece gets damage first, then life. Double gems would take more gems than he finds.
int Worth(const Gem* gem, size_t socket) {
  const auto wanted = socket % 2 == 0 ? Gem::GemTypeEnum::Strength : Gem::GemTypeEnum::Vitality;
  return gem && gem->GemType == wanted ? gem->Level() : 0;
}

std::vector<std::shared_ptr<Gem>> GemsOf(const model::Character& hero) {
  std::vector<std::shared_ptr<Gem>> gems;
  for (const auto& cell : hero.Resources.Cells()) {
    if (const auto gem = std::dynamic_pointer_cast<Gem>(cell->Held())) gems.push_back(gem);
  }
  return gems;
}

}  // namespace

void ThriftyPlayer::Shop() {
  LearnSkills();
  do {
    WearWhatIsBetter(hero);
    ClearTheBag();
    FillSockets();
  } while (BuyTheCheapest());
}

void WearWhatIsBetter(model::Character& hero) {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const auto best = hero.Inventory.GetBestGearOfSlotType(type);
    if (best && hero.Equipment.IsBeatenBy(*best)) Workshop(hero).Wear(best);
  }
}

// Plain pieces bring gold, better ones what the next one is made of.
void ThriftyPlayer::ClearTheBag() {
  for (const auto& gear : hero.Inventory.Gears()) {
    if (gear->Rarity() == RarityEnum::Common)
      Workshop(hero).SellItem(gear);
    else
      Workshop(hero).RecycleItem(gear);
  }
}

void ThriftyPlayer::FillSockets() {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    for (size_t i = 0; i < slot.Sockets.size(); ++i) {
      const auto gems = GemsOf(hero);
      if (!slot.Sockets[i].WasUnlocked || gems.empty()) continue;
      const auto best = *std::ranges::max_element(gems, {}, [i](const auto& gem) { return Worth(gem.get(), i); });
      if (Worth(best.get(), i) > Worth(slot.Sockets[i].SocketedStone.Value().get(), i))
        Workshop(hero).AddGemInSocket(type, *best, i);
    }
  }
}

void ThriftyPlayer::LearnSkills() {
  for (const auto& [id, skill] : hero.Context().stuff.PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == hero.Class) hero.UnlockSkill(id);
  }
  for (const auto& skill : hero.Skills) {
    const auto free = std::ranges::find_if(hero.EquipSkills, [](const auto& button) { return !button.Value(); });
    if (!skill->IsEquipped() && free != hero.EquipSkills.end())
      hero.EquipSkill(skill->Id, static_cast<int>(free - hero.EquipSkills.begin()));
  }
}

bool ThriftyPlayer::BuyTheCheapest() {
  const Wishes wishes = AllWishes();
  const auto cheapest = std::ranges::min_element(wishes, {}, &shop::Payment::Price);
  if (cheapest == wishes.end() || cheapest->Price > hero.Soft) return false;
  payments.Charge(*cheapest);
  return true;
}

// What he could have for gold

shop::Payment ThriftyPlayer::Pay(const char* what, int price, std::function<void()> action) const {
  return {what, hero, config::CurrencyEnum::Soft, price, std::move(action)};
}

ThriftyPlayer::Wishes ThriftyPlayer::AllWishes() {
  Wishes wishes;
  WishSkills(wishes);
  WishSharpness(wishes);
  WishGear(wishes);
  WishSockets(wishes);
  WishGems(wishes);
  return wishes;
}

void ThriftyPlayer::WishSkills(Wishes& wishes) {
  for (const auto& skill : hero.Skills) {
    if (!skill->IsEquipped() || !hero.IsSkillUpgradeAllowed(skill->Id)) continue;
    const int price = hero.Context().stuff.PlayerAttacks.GetSkillUpgradePrice(skill->Id, skill->Level());
    wishes.push_back(Pay("skill_upgrade", price, [this, id = skill->Id] { hero.UpgradeSkill(id); }));
  }
}

void ThriftyPlayer::WishSharpness(Wishes& wishes) {
  const config::QualitiesStuff& qualities = hero.Context().stuff.Qualities;
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    if (qualities.IsMaxQualityLevel(slot.Quality) || !qualities.IsRequiredLevel(hero.Level(), slot.Quality + 1))
      continue;
    const auto cost = CraftStuff(hero.Context().stuff).GetSharpening(slot);
    if (!hero.Resources.Contains(cost.Stacks)) continue;
    wishes.push_back(Pay("sharp_item", cost.Soft, [this, type] { Workshop(hero).SharpSlot(type); }));
  }
}

void ThriftyPlayer::WishGear(Wishes& wishes) {
  constexpr float worthwhile = 2;  // levels
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const float worn = slot.Held() ? Worth(slot.Held()->Rarity(), slot.Held()->Level()) : 0;
    for (const RarityEnum rarity : {RarityEnum::Legendary, RarityEnum::Unique, RarityEnum::Rare, RarityEnum::Common}) {
      const auto cost = CraftStuff(hero.Context().stuff).GetResources(type, rarity, hero.Level());
      if (Worth(rarity, hero.Level()) < worn + worthwhile || !hero.Resources.Contains(cost.Stacks)) continue;
      wishes.push_back(
          Pay("item_craft", cost.Soft, [this, type, rarity] { Workshop(hero).CraftItem(type, rarity, hero.Level()); }));
      break;
    }
  }
}

void ThriftyPlayer::WishSockets(Wishes& wishes) {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const auto locked = std::ranges::find_if(slot.Sockets, [](const auto& socket) { return !socket.WasUnlocked; });
    if (locked == slot.Sockets.end() || !locked->CanUnlock) continue;
    const int price = CraftStuff(hero.Context().stuff).SocketSlotRequiredSoft(slot);
    wishes.push_back(Pay("unlock_socket_item", price, [this, type] { Workshop(hero).UnlockSocketItem(type); }));
  }
}

// The gem in a socket is raised in the bag, and set again with the next look at the sockets.
void ThriftyPlayer::WishGems(Wishes& wishes) {
  const CraftStuff craft(hero.Context().stuff);
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    for (size_t i = 0; i < slot.Sockets.size(); ++i) {
      const auto gem = slot.Sockets[i].SocketedStone.Value();
      if (Worth(gem.get(), i) == 0 || gem->Level() == craft.GemMaxLevel(gem->GemType)) continue;
      const int next = gem->Level() + 1;
      wishes.push_back(Pay("gem_upgrade", craft.GetGemUpgrade(gem->GemType, next).Soft,
                           [this, type, i, raised = gem->GemType, next] {
                             Workshop(hero).RemoveGemFromItem(type, i);
                             Workshop(hero).UpgradeGem(raised, next);
                           }));
    }
  }
}
