/*
 * Runs the prize wheel of a hero: it builds the prizes, decides how a spin can be paid for, and
 * carries out the spin. The prizes are kept for one hero level and made again when the level
 * differs or a spin is over. Making them and choosing the winner draw from the same random
 * generator in sequence. Free spins are kept in the hero's record together with the day of the
 * last spin.
 */
#include "game/wheel/Wheel.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "game/shop/Advertisements.h"

namespace wheel {

using config::AwardType;

namespace {

std::string_view NameOf(PaymentMethod method) {  // for analytics
  return method == PaymentMethod::Free ? "Free" : method == PaymentMethod::Video ? "Ad" : "Hard";
}

// Gold prizes grow with the hero's level, as in the shop.
int GoldFor(const model::Hero& hero, int quantity) {
  // Without a row for this level the quantity stays as it is. The cast drops fractions: 25 with a
  // multiplier of 1.5 gives 37.
  const auto* row = hero.Context().tables.shopCurrenciesMultiplier.Find(hero.Level());
  return static_cast<int>((row ? row->Multiplier : 1) * static_cast<float>(quantity));
}

model::LootPiece WeaponFor(const model::Hero& hero, engine::Random& random) {
  constexpr auto slot = config::GearTypeEnum::Weapon;
  constexpr auto rarity = config::RarityEnum::Legendary;
  const model::ItemFactory items(hero.Context().tables);
  return model::GearLoot(items.GetRandomGear(slot, rarity, hero.Level(), {hero.playerClass, hero.sex}, random));
}

model::LootPiece Make(const config::WheelAwardRow& award, const model::Hero& hero, engine::Random& random) {
  const model::ItemFactory items(hero.Context().tables);
  switch (award.AwardType) {
    case AwardType::Gear:
      return WeaponFor(hero, random);
    case AwardType::Souls:
      return model::LootPiece::FromItem(
          items.GetResource(model::Resource::ResourceEnum::Soul, config::RarityEnum::Common, award.Quantity));
    case AwardType::Crystals:
      return model::CrystalLoot(award.Quantity);
    case AwardType::Gold:
      return model::GoldLoot(GoldFor(hero, award.Quantity));
  }
  // Reached only if the table holds a type without a case above.
  throw std::invalid_argument("Unknown type of prize");
}

}  // namespace

Wheel::Wheel(model::SavedGame& savedGame, const shop::Advertisement& video)
    : savedGame(savedGame), hero(savedGame.Hero()), video(video) {}

model::save::FortuneWheelDto& Wheel::Record() {
  auto& record = hero.Record().progress.fortuneWheelDto;
  // A hero without a record gets one on first access, marked so that Spin knows the first spin.
  if (!record) record.emplace().firstTime = true;

  // There are new free spins on each day after the last spin. If the clock was ahead then, that day may be far away. So
  // it becomes today, and there are free spins again tomorrow.
  int& dayOfLastSpin = record->lastUpdatedDayTag;
  // For example, if day 20 is stored and today is 12, it becomes 12, and day 13 counts as new.
  dayOfLastSpin = std::min(dayOfLastSpin, hero.Context().Today());
  return *record;
}

int Wheel::FirstLevel() const {
  return hero.Context().tables.fortuneWheelParameters.UnlockLevel;
}
int Wheel::Price() const {
  return hero.Context().tables.fortuneWheelParameters.SpinHardPrice;
}

int Wheel::FreeSpins() {
  // The stored number only counts on the day it was stored. On a later day the full number
  // applies, even if 0 is stored.
  const bool isNewDay = Record().lastUpdatedDayTag < hero.Context().Today();
  return isNewDay ? hero.Context().tables.fortuneWheelParameters.FreeSpinsMaxCount : Record().freeRollsRemaining;
}

model::ShownLoot Wheel::Prizes() {
  if (prizesLevel != hero.Level()) GeneratePrizes();
  return ViewOf(prizes);
}

PaymentMethod Wheel::NextPayment() {
  if (FreeSpins() > 0) return PaymentMethod::Free;
  return video.IsAvailable() ? PaymentMethod::Video : PaymentMethod::Crystals;
}

void Wheel::GeneratePrizes() {
  // Peek leaves the hero's rolls as they are; only Spin takes them. The generator is kept as a
  // member because Spin continues with it after the prizes have been drawn.
  random = hero.rolls.Peek("wheel");
  prizes.clear();
  // One prize for each row, in the same order. Spin relies on this when it uses one index for both
  // lists.
  for (const config::WheelAwardRow& award : hero.Context().tables.wheelAwards)
    prizes.push_back(Make(award, hero, random));
  prizesLevel = hero.Level();
}

// Throws before anything is changed if a free spin is asked for and none is left. A video costs
// neither crystals nor a free spin here.
void Wheel::Pay(PaymentMethod method) {
  int freeSpins = FreeSpins();
  if (method == PaymentMethod::Free) {
    if (freeSpins < 1) throw std::runtime_error("There are no free spins left today.");
    --freeSpins;
  }
  if (method == PaymentMethod::Crystals) savedGame.Account().ChangeCrystals(-Price(), "fortune_wheel_spin");

  // The record may still have the number of an earlier day. So both are stored, whatever the player has paid with.
  Record().freeRollsRemaining = freeSpins;
  // The day may only change after FreeSpins has been read above. Otherwise an old number would
  // pass for today's.
  Record().lastUpdatedDayTag = hero.Context().Today();
}

SpinResult Wheel::Spin(PaymentMethod method) {
  if (prizesLevel != hero.Level()) GeneratePrizes();
  // Checked before Pay, so an empty wheel costs nothing.
  if (prizes.empty()) throw std::runtime_error("The wheel is empty.");
  Pay(method);
  const bool isFirst = std::exchange(Record().firstTime, false);
  // The first spin always wins the first row of the table. Later ones give each prize the same
  // chance.
  const int index = isFirst ? 0 : random.Next(static_cast<int>(prizes.size()));
  hero.rolls.Take("wheel");  // the next spin gets other numbers
  // A copy, because GeneratePrizes clears the list before the result is returned.
  model::LootPiece won = prizes[static_cast<size_t>(index)];
  won.GiveTo(savedGame.Account(), "fortune_wheel_reward");
  hero.Context().MarkChanged();
  // Saved only now, so that the payment, the prize and the used roll are stored together.
  savedGame.ForceSave();

  const AwardType type = hero.Context().tables.wheelAwards[static_cast<size_t>(index)].AwardType;
  hero.Context().analytics.ReportEvent(
      "wheel_spin", {{"award_type", engine::NameOf(type)}, {"payment_type", NameOf(method)}, {"spin_streak", ++spins}});
  GeneratePrizes();  // with another weapon
  return {index, {won.View()}};
}

}  // namespace wheel
