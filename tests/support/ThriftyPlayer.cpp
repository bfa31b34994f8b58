/*
 * Improves the hero step by step, buying the cheapest useful thing as long as the gold lasts. Shop
 * learns skills once, then repeats a round of wearing, clearing the bag, filling sockets and a
 * single purchase. The Wish methods each add offers, made of a price and an action, and
 * BuyTheCheapest carries out one of them. Decisions come from the hero's data, while nearly all
 * actions press buttons as a player would, starting with LeaveWindows so that the footer can be
 * reached.
 */
#include "tests/support/ThriftyPlayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/shop/Payments.h"
#include "game/ui/windows/Screen.h"
#include "tests/support/PlayedGame.h"

using app::Gate;
using config::GearTypeEnum;
using config::RarityEnum;
using model::CraftStuff;
using model::Gem;
using model::Workshop;

namespace {

constexpr double betweenPresses = 0.6;  // seconds; a button ignores a second press that comes sooner

model::Character& Hero() {
  return app::App::Data().Hero();
}

const config::StuffTables& Stuff() {
  return Hero().Context().stuff;
}

bool IsOpen(Gate gate) {
  return app::App::Service<app::Gates>().IsOpen(gate);
}

// Each step of rarity adds attributes worth about one and a half levels.
float Worth(RarityEnum rarity, int level) {
  // At level 10, a rarity with the value 2 is worth 10 + 1.5 * 2 = 13, as much as value 0 at level
  // 13.
  return static_cast<float>(level) + 1.5f * static_cast<float>(rarity);
}

// Sockets alternate between damage and health. Double gems would take more gems than the hero finds.
int Worth(const Gem* gem, size_t socket) {
  const auto wanted = socket % 2 == 0 ? Gem::GemTypeEnum::Strength : Gem::GemTypeEnum::Vitality;
  // A gem of the wrong kind is worth as little as an empty socket, so any gem of the wanted kind
  // replaces it.
  return gem && gem->GemType == wanted ? gem->Level() : 0;
}

// In the order of the selection window.
std::vector<std::shared_ptr<Gem>> Gems() {
  std::vector<std::shared_ptr<Gem>> gems;
  for (const auto& cell : Hero().Resources.Cells()) {
    // Other things in the bag are skipped without leaving a gap, because SetGem uses the index as
    // a place in the window's list.
    if (const auto gem = std::dynamic_pointer_cast<Gem>(cell->Held())) gems.push_back(gem);
  }
  return gems;
}

}  // namespace

void ThriftyPlayer::Shop() {
  LearnSkills();
  do {
    // The order matters: better gear must be worn before the bag is cleared, or it would be sold.
    // Sockets are filled last, and so a gem that was upgraded in the previous round is put back
    // before the next purchase.
    WearWhatIsBetter();
    ClearTheBag();
    FillSockets();
  } while (BuyTheCheapest());
}

// Pressing buttons

void ThriftyPlayer::LeaveWindows() {
  constexpr int mostWindows = 10;
  // Stops at a screen. Other windows, or none at all, fail the cast and get another Escape, ten at
  // most.
  for (int i = 0; i < mostWindows && !dynamic_cast<ui::Screen*>(game.TopWindow()); ++i) game.Press(engine::Key::Escape);
}

void ThriftyPlayer::Press(const Buttons& buttons) {
  for (const std::string& button : buttons) {
    game.WaitFor(button);
    game.Tap(button);
    game.Play(betweenPresses);
  }
}

void ThriftyPlayer::PressInList(const char* list, size_t place, std::string_view part) {
  // `place` counts the children of the list from 0. Without a `part`, the whole entry is tapped.
  const engine::Object* shown = engine::FindShown(list);
  if (!shown) throw std::runtime_error(fmt::format("{} isn't visible", list));
  const engine::Object& thing = shown->Child(static_cast<int>(place));
  game.Tap(part.empty() ? thing : *thing.Find(part));
  game.Play(betweenPresses);
}

void ThriftyPlayer::PressAtSkills(const std::string& skill, const Buttons& buttons) {
  LeaveWindows();
  // The cards are spread over tabs by damage type, so the right tab has to be opened first.
  Press(
      {"Footer/Skills", fmt::format("Tabs/{}", engine::NameOf(Stuff().PlayerAttacks.GetSkillGroup(skill).DamageType))});
  Press(buttons);
}

void ThriftyPlayer::PressAtSlot(GearTypeEnum slot, const Buttons& buttons) {
  LeaveWindows();
  Press({"Footer/Equipment", fmt::format("Slots/{}", engine::NameOf(slot))});
  Press(buttons);
}

// Free improvements

void ThriftyPlayer::LearnSkills() {
  if (!IsOpen(Gate::IsSkillUpgraded)) return;
  std::vector<std::pair<int, std::string>> skills;  // sorted by the level that unlocks them
  for (const auto& [id, skill] : Stuff().PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == Hero().Class) skills.emplace_back(skill.UnlockLevel, id);
  }
  std::ranges::sort(skills);
  for (const auto& [level, id] : skills) {
    // Asked just before each press, so that the effect of earlier unlocks counts.
    if (Hero().CanUnlockSkill(id)) PressAtSkills(id, {fmt::format("Cards/{}/Purchase", id)});
  }
  for (const auto& skill : Hero().Skills) {
    const auto& places = Hero().EquipSkills;
    // Searched again for each skill, since the previous one may have taken a place. The buttons
    // count from 1: the place with index 2 is "Slots/3".
    const auto free = std::ranges::find_if(places, [](const auto& place) { return !place.Value(); });
    if (skill->IsEquipped() || free == places.end()) continue;
    PressAtSkills(skill->Id, {"Cards/" + skill->Id, "SkillInfoView/Content/Buttons/Select",
                              fmt::format("Slots/{}", free - places.begin() + 1)});
  }
}

void ThriftyPlayer::WearWhatIsBetter() {
  if (!IsOpen(Gate::IsSlotEquipInteractive)) return;
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    const auto best = Hero().Inventory.GetBestGearOfSlotType(type);
    if (best && Hero().Equipment.IsBeatenBy(*best))
      PressAtSlot(type, {"SlotInfoView/Content/Change", "ItemChangingView/Content/Inventory/View/Things/Card/Equip"});
  }
}

// Sells common gear for gold, and recycles the rest for crafting materials. Until recycling is unlocked, everything is
// sold.
void ThriftyPlayer::ClearTheBag() {
  if (!IsOpen(Gate::IsSellItemInteractive)) return;
  for (const RarityEnum rarity : config::Rarity::GetRarities(false)) {
    // Read again for each rarity, because the previous round may have emptied part of the bag.
    const auto gears = Hero().Inventory.Gears();
    const bool isThere = std::ranges::any_of(gears, [rarity](const auto& gear) { return gear->Rarity() == rarity; });
    const bool isSold = rarity == RarityEnum::Common || !IsOpen(Gate::IsRecycleItemInteractive);
    if (isThere) GetRidOf(rarity, isSold ? "Sell" : "Recycle");
  }
}

void ThriftyPlayer::GetRidOf(RarityEnum rarity, const char* way) {
  LeaveWindows();
  Press({"Footer/Inventory", fmt::format("Main/Buttons/{}", way)});
  // The row is picked by the number of the rarity, so the rows must stay in the order of the
  // enumeration.
  PressInList("AllItemOperationView/Content/Rows", static_cast<size_t>(rarity), "Button");
  Press({"MessageWindowView/Content/Buttons/Confirm"});
}

void ThriftyPlayer::FillSockets() {
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    for (size_t i = 0; i < slot.Sockets.size(); ++i) {
      // Read again for each socket, because SetGem takes one gem from the bag and may return
      // another.
      const auto gems = Gems();
      if (!slot.Sockets[i].WasUnlocked || gems.empty()) continue;
      const auto best = std::ranges::max_element(gems, {}, [i](const auto& gem) { return Worth(gem.get(), i); });
      const Gem* old = slot.Sockets[i].SocketedStone.Value().get();
      // Must be strictly better. An equal gem would only be swapped for its like, and one worth 0
      // stays out of an empty socket.
      if (Worth(best->get(), i) > Worth(old, i)) SetGem(type, i, **best);
    }
  }
}

// A gem that was already in the socket returns to the bag.
void ThriftyPlayer::SetGem(GearTypeEnum slot, size_t socket, const Gem& gem) {
  const std::string button = fmt::format("SlotInfoView/Content/Sockets/Socket{}", socket);
  const bool isFilled = Hero().Equipment.At(slot).Sockets[socket].SocketedStone.Value() != nullptr;
  PressAtSlot(slot, isFilled ? Buttons{button, button} : Buttons{button});
  // Read only now, because a gem that has returned may have shifted the places. Any gem of the
  // same type and level will do. The caller's own list keeps `gem` alive meanwhile.
  const auto gems = Gems();
  const auto place = std::ranges::find_if(
      gems, [&gem](const auto& held) { return held->GemType == gem.GemType && held->Level() == gem.Level(); });
  PressInList("GemsSelectionView/Content/List/View/Things", static_cast<size_t>(place - gems.begin()));
}

// Purchases

bool ThriftyPlayer::BuyTheCheapest() {
  Wishes wishes;
  WishSkills(wishes);
  WishSharpness(wishes);
  WishGear(wishes);
  WishSockets(wishes);
  WishGems(wishes);
  const auto cheapest = std::ranges::min_element(wishes, {}, &Wish::price);
  // If the cheapest is too expensive, so is everything else. With 500 gold and wishes for 300 and
  // 450, the first is bought, and the remaining 200 end the shopping.
  if (cheapest == wishes.end() || cheapest->price > Hero().Soft) return false;
  cheapest->fulfil();
  return true;
}

void ThriftyPlayer::WishSkills(Wishes& wishes) {
  if (!IsOpen(Gate::IsSkillUpgraded)) return;
  for (const auto& skill : Hero().Skills) {
    if (!skill->IsEquipped() || !Hero().IsSkillUpgradeAllowed(skill->Id)) continue;
    const int price = Stuff().PlayerAttacks.GetSkillUpgradePrice(skill->Id, skill->Level());
    // The action runs after this loop has ended, so it holds a copy of the id.
    wishes.push_back({price, [this, id = skill->Id] { PressAtSkills(id, {fmt::format("Cards/{}/Purchase", id)}); }});
  }
}

void ThriftyPlayer::WishSharpness(Wishes& wishes) {
  if (!IsOpen(Gate::IsCanSharp)) return;
  const config::QualitiesStuff& qualities = Stuff().Qualities;
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    // Skips slots at the highest quality, and those whose next quality needs a higher hero level.
    if (qualities.IsMaxQualityLevel(slot.Quality) || !qualities.IsRequiredLevel(Hero().Level(), slot.Quality + 1))
      continue;
    const auto cost = CraftStuff(Stuff()).GetSharpening(slot);
    // Materials have to be checked here, because BuyTheCheapest only compares gold.
    if (!Hero().Resources.Contains(cost.Stacks)) continue;
    wishes.push_back({cost.Soft, [this, type] {
                        PressAtSlot(type, {"SlotInfoView/Content/Sharp", "ItemSharpeningView/Content/Sharped/Sharp"});
                      }});
  }
}

void ThriftyPlayer::WishGear(Wishes& wishes) {
  constexpr float worthwhile = 2;  // levels
  if (!IsOpen(Gate::IsOpenCraft)) return;
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    // Anything beats an empty slot that is worth at least the 2 levels below.
    const float worn = slot.Held() ? Worth(slot.Held()->Rarity(), slot.Held()->Level()) : 0;
    for (const RarityEnum rarity : {RarityEnum::Legendary, RarityEnum::Unique, RarityEnum::Rare, RarityEnum::Common}) {
      const auto cost = CraftStuff(Stuff()).GetResources(type, rarity, Hero().Level());
      // With worn gear worth 10, the new piece must reach 12. At hero level 9, a rarity of value 1
      // gives 10.5 and is refused, while value 2 gives 12 and passes.
      if (Worth(rarity, Hero().Level()) < worn + worthwhile || !Hero().Resources.Contains(cost.Stacks)) continue;
      wishes.push_back({cost.Soft, [this, type, rarity] { Craft(type, rarity); }});
      // Rarities are tried from the best down, so each slot wishes for the best one that the
      // materials allow.
      break;
    }
  }
}

void ThriftyPlayer::Craft(GearTypeEnum slot, RarityEnum rarity) {
  LeaveWindows();
  Press({"Footer/Hall", "MenuView/Craft", fmt::format("CraftView/Content/Main/Tabs/{}", engine::NameOf(rarity)),
         fmt::format("CraftView/Content/Main/Cards/{}", engine::NameOf(slot)), "CraftView/Content/Chosen/Craft",
         "CraftResultView/Content/Agree"});
}

void ThriftyPlayer::WishSockets(Wishes& wishes) {
  if (!IsOpen(Gate::WasSocketingTutorPassed)) return;
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    const auto locked = std::ranges::find_if(slot.Sockets, [](const auto& socket) { return !socket.WasUnlocked; });
    // Only the first locked socket of a slot is considered, even if a later one could be unlocked.
    if (locked == slot.Sockets.end() || !locked->CanUnlock) continue;
    // Socket buttons count from 0, unlike the places for skills.
    const auto index = locked - slot.Sockets.begin();
    wishes.push_back({CraftStuff(Stuff()).SocketSlotRequiredSoft(slot), [this, type, index] {
                        PressAtSlot(type, {fmt::format("SlotInfoView/Content/Sockets/Socket{}", index),
                                           "MessageWindowView/Content/Buttons/Confirm"});
                      }});
  }
}

// A socketed gem is upgraded in the bag, and the next FillSockets puts it back. That would take a dozen presses, so it
// bypasses the interface.
void ThriftyPlayer::WishGems(Wishes& wishes) {
  // No gate is needed here, since there is nothing to wish for until a wanted gem sits in a
  // socket.
  const CraftStuff craft(Stuff());
  for (const auto& [type, slot] : Hero().Equipment.Cells()) {
    for (size_t i = 0; i < slot.Sockets.size(); ++i) {
      const auto gem = slot.Sockets[i].SocketedStone.Value();
      // An empty socket is worth 0 as well, so `gem` isn't null after the first condition.
      if (Worth(gem.get(), i) == 0 || gem->Level() == craft.GemMaxLevel(gem->GemType)) continue;
      const int next = gem->Level() + 1;
      const int price = craft.GetGemUpgrade(gem->GemType, next).Soft;
      // Copies the type and level instead of holding the gem, as it runs later. The gem must leave
      // its socket before it is upgraded, because the upgrade happens in the bag.
      const auto raise = [type, i, raised = gem->GemType, next] {
        Workshop(Hero()).RemoveGemFromItem(type, i);
        Workshop(Hero()).UpgradeGem(raised, next);
      };
      wishes.push_back(
          {price, [price, raise] {
             // The upgrade is handed over with the payment rather than run here, which ties it to
             // the charge.
             app::Session<shop::Payments>().Charge({"gem_upgrade", Hero(), config::CurrencyEnum::Soft, price, raise});
           }});
    }
  }
}
