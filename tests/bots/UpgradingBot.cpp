#include "tests/bots/UpgradingBot.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/ItemRecords.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/shop/Payments.h"
#include "game/ui/screens/results/LevelUpWindow.h"
#include "game/ui/windows/Screen.h"
#include "tests/bots/GameDriver.h"

using app::Feature;
using app::Gate;
using config::GearTypeEnum;
using config::RarityEnum;
using model::Gem;
using model::ItemPrices;
using model::Resource;
using model::Workshop;

namespace {

constexpr double betweenPresses = 0.6;  // seconds; a button ignores a second press that comes sooner

model::Hero& Hero() {
  return app::App::SavedGame().Hero();
}

const config::Tables& Tables() {
  return Hero().Context().tables;
}

// Whether the tutorial has unlocked a feature.
bool IsOpen(Feature feature) {
  return app::App::Service<app::Gates>().IsOpen(feature);
}

// Each step of rarity adds attributes worth about one and a half levels.
float ValueOf(RarityEnum rarity, int level) {
  return static_cast<float>(level) + 1.5f * static_cast<float>(rarity);
}

int CountWorn(Gem::GemTypeEnum colour) {
  int count = 0;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    for (const model::Socket& socket : slot.sockets) {
      const auto gem = socket.socketedStone.Value();
      count += gem && gem->gemType == colour;
    }
  }
  return count;
}

// A mixture of colours makes heroes strongest, so each gem of the same colour counts as much as a level.
int ValueInNewSocket(const Gem& gem) {
  return gem.Level() - CountWorn(gem.gemType);
}

// In the order of the selection window.
std::vector<std::shared_ptr<Gem>> GemsInBag() {
  std::vector<std::shared_ptr<Gem>> gems;
  for (const auto& cell : Hero().resources.Cells()) {
    if (const auto gem = std::dynamic_pointer_cast<Gem>(cell->Held())) gems.push_back(gem);
  }
  return gems;
}

// Materials. A missing one can be made from several of the next lower rarity. If these are missing as well, they are
// made first, from even lower ones.

std::shared_ptr<Resource> Missing(const Resource& needed) {
  const auto missing = std::static_pointer_cast<Resource>(needed.GetEmptyStack());
  missing->SetQuantity(std::max(0, needed.Quantity() - Hero().resources.Peek(needed)));
  return missing;
}

std::shared_ptr<Resource> LesserMaterials(const Resource& missing) {
  const int each = ItemPrices(Tables()).GetResourceUpgrade(missing.Rarity()).Result;  // how many make one
  const auto lesser = std::static_pointer_cast<Resource>(missing.GetEmptyStack());
  lesser->SetRarity(config::Rarity::Decrease(missing.Rarity()));
  lesser->SetQuantity(each * missing.Quantity());
  return lesser;
}

// What it costs to make the missing ones, in gold. Nothing if there aren't enough lesser materials.
std::optional<int> PriceOfMissing(const Resource& needed) {
  const auto missing = Missing(needed);
  if (missing->Quantity() == 0) return 0;
  if (missing->Rarity() == RarityEnum::Common) return {};
  const auto lesser = PriceOfMissing(*LesserMaterials(*missing));
  if (!lesser) return {};
  return *lesser + missing->Quantity() * ItemPrices(Tables()).GetResourceUpgrade(missing->Rarity()).Price;
}

std::optional<int> PriceWithMaterials(const ItemPrices::Resources& cost) {
  int price = cost.gold;
  for (const auto& needed : cost.stacks) {
    const auto missing = PriceOfMissing(*needed);
    if (!missing) return {};
    price += *missing;
  }
  return price;
}

void MakeMissing(const Resource& needed) {
  const auto missing = Missing(needed);
  if (missing->Quantity() == 0) return;
  MakeMissing(*LesserMaterials(*missing));
  Workshop(Hero()).UpgradeResource(*missing, missing->Rarity(), missing->Quantity());
}

}  // namespace

void UpgradingBot::UpgradeHero() {
  LearnSkills();
  do {
    EquipBetterGear();
    RemoveSpareGear();
    FillSockets();
  } while (BuyTheCheapest());
}

// Pressing buttons

void UpgradingBot::CloseWindows() {
  constexpr int maxWindows = 10;
  for (int i = 0; i < maxWindows && !dynamic_cast<ui::Screen*>(game.TopWindow()); ++i) game.Press(engine::Key::Escape);
}

// The run continues behind the hall, so a new level may be announced at any moment.
void UpgradingBot::Press(const Buttons& buttons) {
  for (const std::string& button : buttons) {
    game.PlayUntil(button, 10, [&] {
      const bool isLevelAnnounced = dynamic_cast<ui::LevelUpWindow*>(game.TopWindow());
      if (isLevelAnnounced) game.Press(engine::Key::Enter);
      return !isLevelAnnounced && engine::FindShown(button);
    });
    game.WaitFor(button);
    game.Tap(button);
    game.Play(betweenPresses);
  }
}

void UpgradingBot::PressInList(const char* list, size_t index, std::string_view part) {
  const engine::Object* shown = engine::FindShown(list);
  if (!shown) throw std::runtime_error(fmt::format("{} isn't visible", list));
  const engine::Object& item = shown->Child(static_cast<int>(index));
  game.Tap(part.empty() ? item : *item.Find(part));
  game.Play(betweenPresses);
}

void UpgradingBot::PressAtSkills(const std::string& skill, const Buttons& buttons) {
  CloseWindows();
  const auto element = Tables().playerAttacks.GetSkillGroup(skill).DamageType;
  Press({"Footer/Skills", fmt::format("Tabs/{}", engine::NameOf(element))});
  Press(buttons);
}

void UpgradingBot::PressAtSlot(GearTypeEnum slot, const Buttons& buttons) {
  CloseWindows();
  Press({"Footer/Equipment", fmt::format("Slots/{}", engine::NameOf(slot))});
  Press(buttons);
}

// Improvements that cost no gold

void UpgradingBot::LearnSkills() {
  if (!IsOpen(Feature::Skills)) return;
  std::vector<std::pair<int, std::string>> skills;  // sorted by the level that unlocks them
  for (const auto& [id, skill] : Tables().playerAttacks.skillGroups) {
    if (skill.PlayerClass == Hero().playerClass) skills.emplace_back(skill.UnlockLevel, id);
  }
  std::ranges::sort(skills);
  for (const auto& [level, id] : skills) {
    if (Hero().CanUnlockSkill(id)) PressAtSkills(id, {fmt::format("Cards/{}/Purchase", id)});
  }
}

void UpgradingBot::EquipBetterGear() {
  if (!IsOpen(Feature::ItemsInBag)) return;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    if (model::BetterGear(Hero().inventory, Hero().equipment).Has(type))
      PressAtSlot(type,
                  {"SlotInfoWindow/Content/Change", "ItemChangingWindow/Content/Inventory/View/Things/Card/Equip"});
  }
}

// Sells common gear for gold, and recycles the rest for crafting materials. Until recycling is unlocked, everything is
// sold.
void UpgradingBot::RemoveSpareGear() {
  if (!IsOpen(Feature::ItemsInBag)) return;
  for (const RarityEnum rarity : config::Rarity::GetRarities()) {
    const auto gears = Hero().inventory.Gears();
    const bool hasSome = std::ranges::any_of(gears, [rarity](const auto& gear) { return gear->Rarity() == rarity; });
    const bool isSold = rarity == RarityEnum::Common || !IsOpen(Feature::Recycling);
    if (hasSome) SellOrRecycle(rarity, isSold ? "Sell" : "Recycle");
  }
}

void UpgradingBot::SellOrRecycle(RarityEnum rarity, const char* button) {
  CloseWindows();
  Press({"Footer/Inventory", fmt::format("Main/Buttons/{}", button)});
  PressInList("AllItemOperationWindow/Content/Rows", static_cast<size_t>(rarity), "Button");
  Press({"MessageWindow/Content/Buttons/Confirm"});
}

// An empty socket gets a gem of a colour that few others have. From then on, only a gem of a higher level replaces it,
// because levels are worth much more. Ignores double gems: they are made from more gems than the hero finds.
void UpgradingBot::FillSockets() {
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    for (size_t i = 0; i < slot.sockets.size(); ++i) {
      auto gems = GemsInBag();
      std::erase_if(gems, [](const auto& gem) { return gem->IsDouble(); });
      if (!slot.sockets[i].wasUnlocked || gems.empty()) continue;
      const auto old = slot.sockets[i].socketedStone.Value();
      const auto best = old ? std::ranges::max_element(gems, {}, &Gem::Level)
                            : std::ranges::max_element(gems, {}, [](auto& gem) { return ValueInNewSocket(*gem); });
      if (!old || (*best)->Level() > old->Level()) SetGem(type, i, **best);
    }
  }
}

// The first press on a filled socket returns its gem to the bag.
void UpgradingBot::SetGem(GearTypeEnum slot, size_t socket, const Gem& gem) {
  const std::string button = fmt::format("SlotInfoWindow/Content/Sockets/Socket{}", socket);
  const bool isFilled = Hero().equipment.At(slot).sockets[socket].socketedStone.Value() != nullptr;
  PressAtSlot(slot, isFilled ? Buttons{button, button} : Buttons{button});
  const auto gems = GemsInBag();
  const auto found = std::ranges::find_if(
      gems, [&gem](const auto& held) { return held->gemType == gem.gemType && held->Level() == gem.Level(); });
  PressInList("GemsSelectionWindow/Content/List/View/Things", static_cast<size_t>(found - gems.begin()));
}

// Purchases

bool UpgradingBot::BuyTheCheapest() {
  Purchases purchases;
  AddSkillUpgrades(purchases);
  AddSharpening(purchases);
  AddCraftedGear(purchases);
  AddSockets(purchases);
  AddGemUpgrades(purchases);
  const auto cheapest = std::ranges::min_element(purchases, {}, &Purchase::price);
  if (cheapest == purchases.end() || cheapest->price > Hero().Gold()) return false;
  cheapest->buy();
  return true;
}

void UpgradingBot::AddSkillUpgrades(Purchases& purchases) {
  if (!IsOpen(Feature::Skills)) return;
  for (const auto& skill : Hero().skills) {
    if (!skill->IsEquipped() || !Hero().IsSkillUpgradeAllowed(skill->id)) continue;
    const int price = Tables().playerAttacks.GetSkillUpgradePrice(skill->id, skill->Level());
    purchases.push_back({price, [this, id = skill->id] { PressAtSkills(id, {fmt::format("Cards/{}/Purchase", id)}); }});
  }
}

void UpgradingBot::AddSharpening(Purchases& purchases) {
  if (!IsOpen(Feature::Sharpening)) return;
  const config::SharpnessSteps& steps = Tables().sharpening;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    if (steps.IsMaxSharpness(slot.sharpness) || !steps.IsRequiredLevel(Hero().Level(), slot.sharpness + 1)) continue;
    const auto cost = ItemPrices(Tables()).GetSharpening(slot);
    if (!Hero().resources.Contains(cost.stacks)) continue;
    const auto sharpen = [this, type] {
      PressAtSlot(type, {"SlotInfoWindow/Content/Sharp", "ItemSharpeningWindow/Content/Sharped/Sharp"});
    };
    purchases.push_back({cost.gold, sharpen});
  }
}

// Materials are made without the interface, because that would take many presses.
void UpgradingBot::AddCraftedGear(Purchases& purchases) {
  constexpr float worthwhile = 2;  // levels
  if (!IsOpen(Feature::Crafting)) return;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    const float worn = slot.Held() ? ValueOf(slot.Held()->Rarity(), slot.Held()->Level()) : 0;
    // Only the best rarity that there are materials for.
    for (const RarityEnum rarity : {RarityEnum::Legendary, RarityEnum::Unique, RarityEnum::Rare, RarityEnum::Common}) {
      const auto cost = ItemPrices(Tables()).GetCraftingCost(type, rarity, Hero().Level());
      const auto price = PriceWithMaterials(cost);
      if (ValueOf(rarity, Hero().Level()) < worn + worthwhile || !price) continue;
      purchases.push_back({*price, [this, type, rarity, materials = cost.stacks] {
                             for (const auto& needed : materials) MakeMissing(*needed);
                             Craft(type, rarity);
                           }});
      break;
    }
  }
}

void UpgradingBot::Craft(GearTypeEnum slot, RarityEnum rarity) {
  CloseWindows();
  Press({"Footer/Hall"});
  CloseWindows();  // a special offer may have opened
  Press({"HallScreen/Craft", fmt::format("CraftScreen/Content/Main/Tabs/{}", engine::NameOf(rarity)),
         fmt::format("CraftScreen/Content/Main/Cards/{}", engine::NameOf(slot)), "CraftScreen/Content/Chosen/Craft",
         "CraftResultWindow/Content/Agree"});
}

void UpgradingBot::AddSockets(Purchases& purchases) {
  if (!IsOpen(Feature::Gems)) return;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    const auto locked = std::ranges::find_if(slot.sockets, [](const auto& socket) { return !socket.wasUnlocked; });
    if (locked == slot.sockets.end() || !locked->canUnlock) continue;
    const auto index = locked - slot.sockets.begin();
    const auto unlock = [this, type, index] {
      PressAtSlot(type, {fmt::format("SlotInfoWindow/Content/Sockets/Socket{}", index),
                         "MessageWindow/Content/Buttons/Confirm"});
    };
    purchases.push_back({ItemPrices(Tables()).SocketPrice(slot), unlock});
  }
}

// Gems can only be upgraded in the bag. Taking them out and upgrading them would take a dozen presses, so this is done
// without the interface. The next FillSockets puts them back.
void UpgradingBot::AddGemUpgrades(Purchases& purchases) {
  const ItemPrices itemPrices(Tables());
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    for (size_t i = 0; i < slot.sockets.size(); ++i) {
      const auto gem = slot.sockets[i].socketedStone.Value();
      if (!gem || gem->IsDouble() || gem->Level() == itemPrices.GemMaxLevel(gem->gemType)) continue;
      const int next = gem->Level() + 1;
      const int price = itemPrices.GetGemUpgradeCost(gem->gemType, next).gold;
      const auto upgrade = [type, i, gemType = gem->gemType, next] {
        Workshop(Hero()).RemoveGemFromItem(type, i);
        Workshop(Hero()).UpgradeGem(gemType, next);
      };
      const auto buy = [price, upgrade] {
        app::Session<shop::Payments>().Charge({"gem_upgrade", Hero().wallet, price, upgrade});
      };
      purchases.push_back({price, buy});
    }
  }
}
