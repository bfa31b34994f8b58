/*
 * Buys the things that the game sells and checks that each card, the window or panel that offers a
 * purchase, keeps its word. The test prepares a typical hero of a given class and level with
 * plenty of money, then runs one method for each kind of purchase that this level unlocks. Most of
 * these methods open a card, turn its texts into CardValues with a getter for the real value, and
 * hand them to Buy, which reads the getters before and after paying. Prices are treated as
 * negative promises. All kinds run in one game, so each begins with what the earlier ones have
 * left behind.
 */
#include <set>

#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/ui/Label.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/combat/HeroStats.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/SkillEffect.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/HeroRecords.h"
#include "game/config/ShopRecords.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/Workshop.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/arena/ArenaTokensWindow.h"
#include "game/ui/screens/craft/CraftScreen.h"
#include "game/ui/screens/craft/GemInfoWindow.h"
#include "game/ui/screens/craft/GemUpgradeWindow.h"
#include "game/ui/screens/items/ItemSharpeningWindow.h"
#include "game/ui/screens/items/ResourceUpgradeWindow.h"
#include "game/ui/screens/items/SlotInfoWindow.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/screens/skills/SkillInfoWindow.h"
#include "game/ui/screens/wheel/WheelScreen.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/wheel/Wheel.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/DisplayedNumber.h"
#include "tests/journeys/support/HeroJourney.h"

using config::GearTypeEnum;
using config::ParameterEnum;
using config::RarityEnum;
using engine::Translate;
using model::Gem;
using model::Resource;

namespace {

using Getter = std::function<double()>;  // a current value: a stat, an amount of items or money

// A number on a card, and the value that it promises. With a sign it is a change, otherwise the new value.
struct CardValue {
  // "+5" and "−12K" are compared with the difference that the purchase makes, "340" with the value
  // after it.
  std::string text;
  Getter current;
  // Tells whether a text without a sign promises anything: if it equals this one, the purchase
  // would change nothing.
  std::string now;  // the card's current value, if it has one
};

// Returns "−12K" for "12K" and for "1.2M / 12K", which first says how much the player has.
std::string PriceIn(const std::string& text) {
  // Searches from the end, so the price is the part after the last slash. The sign turns it into a
  // change, which Buy adds to the money that was there before.
  const size_t slash = text.rfind('/');
  return minusSign + (slash == std::string::npos ? text : text.substr(slash + 1));
}

// Buys everything that has a price, step by step, and compares what the card has promised with the result.
struct PurchaseValues : HeroJourney, testing::WithParamInterface<std::tuple<config::PlayerClass, int>> {
  PurchaseValues() : HeroJourney(app::StartOptions{.hero = std::get<config::PlayerClass>(GetParam())}) {}

  void SetUp() override {
    EnterLocation();
    const int level = std::get<int>(GetParam());
    model::MakeTypicalHero(Hero(), level, Tables());
    // Money is added only after the restart, when the hero is complete. The getters return it as
    // double, which represents 2'000'000'000 exactly, so even a price of 1 shows in the
    // difference.
    Restart();
    WaitForState("MenuState");
    Play(1);
    Hero().ChangeGold(2'000'000'000, "gift");
    Account().ChangeCrystals(1'000'000, "gift");
    Store().allowance = 1000;
    Store().ask = nullptr;  // accepts without asking
  }

  static const config::Tables& Tables() { return app::App::Service<config::Tables>(); }
  static model::Account& Account() { return app::App::SavedGame().Account(); }
  static model::Workshop Workshop() { return model::Workshop(Hero()); }
  static services::LocalStore& Store() { return app::App::Service<services::LocalStore>(); }
  static shop::Shop& Shop() { return app::Session<shop::Shop>(); }
  static combat::HeroStats& Stats() { return app::Session<combat::HeroStats>(); }

  // Current values
  static double Gold() { return Hero().Gold(); }
  static double Crystals() { return Account().Crystals(); }
  static double Bones() { return Store().Balance(); }
  static double Points() { return Hero().SkillPoints(); }
  static Getter Flat(ParameterEnum type) {
    // Asks for the stats on each call instead of keeping a reference, so the getter reads the
    // current session both before and after the purchase.
    return [type] { return Stats().Flat(type); };
  }
  static Getter Count(const model::Item& item) {
    // Keeps the type and not the item, so it counts everything of this type that the account has,
    // even after the item itself is used up.
    return [kind = item.TypeID()] { return PossessionsOf(Account())[kind]; };
  }

  // Texts of the cards
  static std::string TextOf(const engine::Object& card, const char* path) {
    return card.Find(path)->Need<engine::Label>().Text();
  }
  template <class Card>
  static const engine::Object& ContentOf() {
    return *Gui().GetWindow<Card>().Owner().Find("Content");
  }
  template <class Card, class... Subject>
  const engine::Object& Open(Subject&&... subject) {
    Gui().ShowPopup<Card>(std::forward<Subject>(subject)...);
    // The window gets a frame to fill in its texts before they are read.
    Frame();
    return ContentOf<Card>();
  }
  void Visit(app::Event event, const char* state) {
    Gui().CloseAll();
    app::App::FSM().ChangeState(app::State::Menu);
    // The base class is named because the template Open above hides its method of the same name.
    HeroJourney::Open(event, state);
  }

  // Reads all getters, pays, and reads them again. The texts were copied into the CardValues by
  // the caller, so it doesn't matter if paying closes or changes the card. `pay` must return only
  // when the result is there, which is why some callers play on for a moment.
  static void Buy(const std::string& what, const std::vector<CardValue>& card, const std::function<void()>& pay) {
    std::vector<double> before;
    for (const CardValue& promise : card) before.push_back(promise.current());
    pay();

    bool isPromised = false;
    for (size_t i = 0; i < card.size(); ++i) {
      const DisplayedNumber shown = ReadDisplayedNumber(card[i].text);
      const double current = card[i].current(), promised = shown.isChange ? before[i] + shown.value : shown.value;
      // The tolerance follows the text: a price shown as "12K" may be off by less than its step of
      // 1000, while a whole number with step 1 must match exactly. For fractions the float error
      // grows with the value, so a stat of 1000 is allowed another 0.0003.
      const double rounded = shown.step < 1 ? 3e-7 * current : 0;  // fractions have single precision
      EXPECT_LT(std::abs(current - promised), shown.step + rounded)
          << what << " promised " << card[i].text << ", but the value is " << current;
      // A price is a negative change and doesn't count. At least one line must announce a gain or
      // a value other than the present one.
      isPromised = isPromised || (shown.isChange ? shown.value > 0 : card[i].text != card[i].now);
    }
    EXPECT_TRUE(isPromised) << what << " has a price and promises nothing";
  }

  // The kinds of purchases
  void Skills();
  void Sharpness();
  void Sockets();
  void Gems();
  void BetterGems();
  void DoubleGems();
  void Gear();
  void Materials();
  void Goods();
  void Packs();
  void Specials();
  void WheelSpins();
  void ArenaTokens();

  // Helpers
  static const combat::Skill* FindCombatSkill(const std::string& skill);
  static double SkillValue(const std::string& skill, const std::string& line);
  static void ExpectBuffs(const std::string& skill);
  std::vector<CardValue> CardOf(const std::string& skill);
  void Sharpen(GearTypeEnum type);
  int TryUpgrade(const Gem& gem, double& expected);
  static void CheckDiscount(const std::string& price, const std::string& before, const std::string& discount);
  void BuyGood(const model::MarketOffer& offer, const engine::Object& good);
  void BuyPacks(const char* section, const std::vector<shop::CurrencyPack>& packs);
};

// Skills

const combat::Skill* PurchaseValues::FindCombatSkill(const std::string& skill) {
  const auto& skills = Stats().skills;
  const auto found = std::ranges::find(skills, skill, [](const auto& each) { return each->id; });
  // Null means that the hero hasn't learned the skill yet. SkillValue and CardOf rely on this to
  // tell the first purchase from an upgrade.
  return found == skills.end() ? nullptr : found->get();
}

// The skill's current value for a line of its card.
double PurchaseValues::SkillValue(const std::string& skill, const std::string& line) {
  const combat::Skill* combatSkill = FindCombatSkill(skill);
  if (!combatSkill) return 0;
  auto& hero = Fighter();
  if (line == Translate("uilabel_skillinfoview_cooldown"))
    return hero.Attacker().FindSkillState(*combatSkill)->ResultCooldown();

  // Calculates the damage of a cast without performing it, so no enemy is needed. The values are
  // taken from the first strike only.
  combat::AttackExecution cast(hero.Attacker().FindSkillState(*combatSkill)->skill, &hero);
  Stats().SetSkillDamage(cast.strikes, combatSkill->TotalDuration(), hero.Random());
  const combat::Strike& strike = cast.strikes.front();
  // The cards name an effect by the translation of its `uiid`, so the line's label decides which
  // duration is meant.
  for (const auto& effect : strike.payload->sideEffects) {
    if (line == Translate("skillinfo_" + effect->uiid)) return effect->duration;
  }
  // The only other line is the damage of a normal hit. Goblins neither fear nor resist any element.
  const auto goblin = app::Session<combat::StatsFactory>().GetMonster("goblin_melee", Hero().Level());
  // The strike may happen to be critical, so the multiplier is taken out again: 150 damage with a
  // multiplier of 1.5 is a normal hit of 100. A resistance of 0.1 would leave 90 of it.
  return strike.damage / strike.critMultiplier * (1 - goblin->fireDamageResistance);
}

// Effects that heroes cast on themselves must raise the stat.
void PurchaseValues::ExpectBuffs(const std::string& skill) {
  for (const combat::AttackPart& part : FindCombatSkill(skill)->parts) {
    for (const combat::Payload& payload : part.payloads) {
      for (const auto& effect : payload.sideEffects) {
        const auto* buff = dynamic_cast<const combat::ParameterEffect*>(effect.get());
        // Effects of other types, and those meant for enemies, don't change the hero's stats and
        // are skipped.
        if (!buff || !buff->isSelf) continue;
        const float before = Stats().Result(buff->type);
        Stats().AddEffect(effect);
        EXPECT_GT(Stats().Result(buff->type), before) << skill;
        // The next purchase compares stats as well, so the buff must not stay.
        Stats().RemoveEffect(*effect);
      }
    }
  }
}

std::vector<CardValue> PurchaseValues::CardOf(const std::string& skill) {
  const engine::Object& card = Open<ui::SkillInfoWindow>(ui::PickedSkill{skill});
  const bool isLearned = FindCombatSkill(skill) != nullptr;
  // The first level costs skill points, every further one gold.
  std::vector<CardValue> promises{
      {PriceIn(TextOf(card, "Buttons/Purchase/Price/Amount")), isLearned ? Getter(Gold) : Getter(Points)}};
  for (const auto& line : card.Find("Lines")->Children()) {
    if (!line->ActiveSelf()) continue;
    const std::string now = TextOf(*line, "Value"), next = TextOf(*line, "Next");
    // Before the skill is learned, its card shows the values of the first level under "Value".
    // Afterwards "Value" is the present one and "Next" is the promise. Without a present value any
    // text counts as a gain.
    promises.push_back({isLearned ? WithoutMarkup(next) : now,
                        [skill, name = TextOf(*line, "Name")] { return SkillValue(skill, name); },
                        isLearned ? now : ""});
  }
  return promises;
}

void PurchaseValues::Skills() {
  constexpr int points = 100;
  Hero().ResetSkills();
  // Set after the reset, so that exactly this number is available before the first skill is bought
  // and can be expected again at the end.
  Hero().OverrideSkillPoints(points);
  for (const auto& [id, skill] : Tables().playerAttacks.skillGroups) {
    if (skill.PlayerClass != Hero().playerClass || !Hero().IsSkillUnlockAllowed(id)) continue;
    Buy(id, CardOf(id), [&id = id] { Hero().UnlockSkill(id); });
    ExpectBuffs(id);
    for (int level = 2; Hero().IsSkillUpgradeAllowed(id); ++level) {
      Buy(fmt::format("{} {}", id, level), CardOf(id), [&id = id] { Hero().UpgradeSkill(id); });
      // Each upgrade must raise the level by exactly one. If not, the assertion leaves this
      // method, as the names of further levels would be wrong and the loop might not end.
      ASSERT_EQ(Hero().FindSkill(id)->Level(), level);
    }
  }
  Hero().ResetSkills();
  EXPECT_EQ(Hero().SkillPoints(), points) << "all points that were spent are returned";
}

// Slots

// Sharpening a slot raises the implicit stat of its gear: the one that all gear of this slot has.
void PurchaseValues::Sharpen(GearTypeEnum type) {
  model::GearSlot& slot = Hero().equipment.At(type);
  slot.sharpness.SetValue(0);
  while (!Tables().sharpening.IsMaxSharpness(slot.sharpness) &&
         Tables().sharpening.IsRequiredLevel(Hero().Level(), slot.sharpness + 1)) {
    // Provides the materials for the next step, so only the maximum and the hero's level end the
    // loop.
    Workshop().AddResourcesToSharpenSlot(type);
    const engine::Object& card = Open<ui::ItemSharpeningWindow>(type);
    const Resource soulShard(Resource::ResourceEnum::Soul);
    // The same step is checked in two ways: the gain against the hero's stat, and the result
    // against the slot's own value. The gain has no sign on the card, so a plus is added to have
    // it read as a change.
    Buy(fmt::format("{} +{}", engine::NameOf(type), slot.sharpness + 1),
        {{"+" + TextOf(card, "Stats/Implicit/Gain"), Flat(slot.ModType())},
         {.text = TextOf(card, "Stats/Implicit/Result"),
          .current = [&] { return slot.ImplicitWithSharpness(); },
          .now = TextOf(card, "Stats/Implicit/Now")},
         {PriceIn(TextOf(card, "Sharped/Cost/Gold/Amount")), Gold},
         {PriceIn(TextOf(card, "Sharped/Cost/Shards/Amount")), Count(soulShard)}},
        [type] { Workshop().SharpenSlot(type); });
  }
}

// Also with old gear in the slot, or none.
void PurchaseValues::Sharpness() {
  const model::Wearer wearer{Hero().playerClass, Hero().sex};
  for (const auto& [name, type] : engine::Members<GearTypeEnum>()) {
    const auto worn = Hero().equipment.At(type).Held();
    const auto old = Items().GetGear(type, RarityEnum::Common, 1, wearer);
    // The gear that the hero wore comes last, so the slot ends up as it was, only sharper.
    for (const auto& gear : {std::shared_ptr<model::Gear>(), old, worn}) {
      Hero().equipment.At(type).PlaceItem(gear);
      Sharpen(type);
    }
  }
}

void PurchaseValues::Sockets() {
  for (const auto& [name, type] : engine::Members<GearTypeEnum>()) {
    model::GearSlot& slot = Hero().equipment.At(type);
    // The typical hero may have open sockets already. They are locked again, and then the game
    // decides which ones this level may open.
    for (model::Socket& socket : slot.sockets) socket.wasUnlocked = false;
    Hero().equipment.CheckSocketsCanUnlock(Hero().Level());
    for (size_t i = 0; i < slot.sockets.size() && slot.sockets[i].canUnlock; ++i) {
      slot.sockets[i].socketedStone.SetValue(nullptr);
      Open<ui::SlotInfoWindow>(type);
      Play(0.4);
      Tap(fmt::format("SlotInfoWindow/Content/Sockets/Socket{}", i));
      WaitFor("MessageWindow/Content/Buttons/Confirm");
      Play(0.4);
      Buy(fmt::format("socket {} of {}", i, name),
          {{"+1", [&] { return slot.sockets[i].wasUnlocked; }},
           {PriceIn(TextOf(ContentOf<ui::MessageWindow>(), "Description")), Gold}},
          [this] { Tap("MessageWindow/Content/Buttons/Confirm"); });
    }
  }
}

// Gems

void PurchaseValues::Gems() {
  model::Socket& socket = Hero().equipment.At(GearTypeEnum::Weapon).sockets[0];
  for (const auto& [name, type] : engine::Members<Gem::GemTypeEnum>()) {
    for (int level = 1; level <= model::ItemPrices(Tables()).GemMaxLevel(type); ++level) {
      const auto gem = Items().GetGem(type, level);
      // An empty socket makes the whole bonus visible as a change. If a gem of +5 were replaced by
      // one of +8, the stat would rise only by 3 and contradict the card.
      socket.socketedStone.SetValue(nullptr);
      Give(gem);
      const std::string bonuses = TextOf(Open<ui::GemInfoWindow>(type, level), "Bonus");
      const auto lines = engine::Split(bonuses, '\n');
      std::vector<CardValue> card;
      for (size_t i = 0; i < gem->attributes.size(); ++i) {
        const auto kind = gem->attributes[i].type;
        // The lines of the text have the same order as the gem's attributes. If there are fewer
        // lines than attributes, `at` throws.
        card.push_back({std::string(lines.at(i)), [kind] { return Stats().attributeValues[kind].Value(); }});
      }
      Buy(fmt::format("{} {}", name, level), card, [&] { Workshop().AddGemInSocket(GearTypeEnum::Weapon, *gem, 0); });
    }
  }
}

// Returns the number of upgraded gems, one or none, and adds the chance on the card to `expected`. A failure costs the
// price but not the gem, and raises the chance of the next attempt.
int PurchaseValues::TryUpgrade(const Gem& gem, double& expected) {
  const int nextLevel = gem.Level() + 1, gemsUsed = gem.IsDouble() ? 2 : 1;
  const engine::Object& card =
      Open<ui::GemUpgradeWindow>(ui::GemUpgradeWindow::Step{.type = gem.gemType, .level = gem.Level()});
  const double chance = ReadDisplayedNumber(TextOf(card, "Gems/Arrow/Chance")).value;
  EXPECT_LE(chance, 1);
  EXPECT_EQ(card.Find("Risk")->ActiveSelf(), chance < 1) << "a warning is shown if the upgrade can fail";
  expected += chance;

  const auto upgraded = Items().GetGem(gem.gemType, nextLevel);
  const double gems = Count(gem)(), better = Count(*upgraded)();
  const float chanceBefore = Workshop().UpgradeGemChance(gem.gemType, nextLevel);
  bool hasSucceeded = false;
  // Makes both outcomes fit the promise of "+1". Before paying, this is 0, since nothing has
  // succeeded and the chance is unchanged. Afterwards it must be 1, either through success or
  // through a better chance.
  const auto hasProgress = [&] {
    return hasSucceeded || Workshop().UpgradeGemChance(gem.gemType, nextLevel) > chanceBefore;
  };
  Buy(gem.TypeID(), {{"+1", hasProgress}, {PriceIn(TextOf(card, "Costs/Cost/Amount")), Gold}},
      [&] { hasSucceeded = Workshop().UpgradeGem(gem.gemType, nextLevel) != nullptr; });
  // Only a success uses up gems, two if the gem is double. Buy has already checked the gold, which
  // is spent in both cases.
  EXPECT_EQ(Count(gem)(), hasSucceeded ? gems - gemsUsed : gems);
  EXPECT_EQ(Count(*upgraded)(), hasSucceeded ? better + 1 : better);
  return hasSucceeded;
}

// Upgrades must succeed as often as the card says.
void PurchaseValues::BetterGems() {
  // The deviation is largest at a chance of one half: the root of 100 * 0.5 * 0.5 is 5, and three
  // times that is 15.
  constexpr int tries = 100, tolerance = 15;  // three times the standard deviation
  for (const auto& [name, type] : engine::Members<Gem::GemTypeEnum>()) {
    for (int level = 1; level < model::ItemPrices(Tables()).GemMaxLevel(type); ++level) {
      const auto gem = Items().GetGem(type, level);
      // Enough even if all attempts succeed and each takes two gems.
      gem->SetQuantity(2 * tries);
      Give(gem);
      double expected = 0;
      int successes = 0;
      for (int i = 0; i < tries; ++i) successes += TryUpgrade(*gem, expected);
      // The chance changes after failures, so the successes are compared with the sum of the
      // chances shown, not with the first one times 100.
      EXPECT_NEAR(successes, expected, tolerance) << name << ' ' << level;
    }
  }
}

// A double gem is made of a Vitality gem and another one.
void PurchaseValues::DoubleGems() {
  const auto vitality = Items().GetGem(Gem::GemTypeEnum::Vitality, 1);
  for (const auto type : {Gem::GemTypeEnum::Strength, Gem::GemTypeEnum::Intelligence, Gem::GemTypeEnum::Dexterity}) {
    const auto gem = Items().GetGem(type, 1), doubleGem = Items().GetGem(model::ItemPrices::CombinationResult(type), 1);
    for (int i = 0; i < 4; ++i) Give(gem), Give(vitality);
    const engine::Object& card =
        Open<ui::GemUpgradeWindow>(ui::GemUpgradeWindow::Step{.type = type, .isMerging = true});
    EXPECT_EQ(TextOf(card, "Gems/Arrow/Chance"), "100%");
    Buy(doubleGem->TypeID(), {{"+1", Count(*doubleGem)}, {PriceIn(TextOf(card, "Costs/Cost/Amount")), Gold}},
        [&] { Workshop().CombineGem(*gem); });
    // One pair has just been merged. The card needs a frame to show how many the remaining gems
    // allow, because this number is the promise of the next purchase.
    Frame();
    Buy("all of " + doubleGem->TypeID(), {{"+" + TextOf(card, "Buttons/MakeAll/Text"), Count(*doubleGem)}},
        [&] { Workshop().CombineAllGems(*gem); });
  }
}

// Items

void PurchaseValues::Gear() {
  Visit(app::Event::ShowCraft, "CraftState");
  const engine::Object& card = *ContentOf<ui::CraftScreen>().Find("Chosen");
  for (const RarityEnum rarity : config::Rarity::GetRarities()) {
    Tap(fmt::format("CraftScreen/Content/Main/Tabs/{}", engine::NameOf(rarity)));
    for (const auto& [name, type] : engine::Members<GearTypeEnum>()) {
      Workshop().AddResourcesToCraftItem(type, rarity, Hero().Level());
      Tap(fmt::format("CraftScreen/Content/Main/Cards/{}", name));
      // The bonus on the card is compared with the best piece of this type in the inventory, or
      // with 0 if there is none.
      const auto bestValue = [type = type] {
        float best = 0;
        for (const auto& gear : Hero().inventory.Gears())
          if (gear->slot == type) best = std::max(best, gear->implicit.value);
        return best;
      };
      Buy(fmt::format("{} {}", engine::NameOf(rarity), name),
          {{TextOf(card, "Bonus"), bestValue}, {PriceIn(TextOf(card, "Craft/Price/Amount")), Gold}}, [this] {
            Tap("CraftScreen/Content/Chosen/Craft");
            WaitFor("CraftResultWindow/Content/Agree");
          });
      // Closes the result, so that the next tap reaches the craft screen again.
      Tap("CraftResultWindow/Content/Agree");
      Play(0.4);
    }
  }
}

void PurchaseValues::Materials() {
  for (const RarityEnum rarity : {RarityEnum::Common, RarityEnum::Rare, RarityEnum::Unique}) {
    const RarityEnum next = config::Rarity::Increase(rarity);
    const auto metal = Give(Items().GetResource(Resource::ResourceEnum::Metal, rarity, 10));
    const engine::Object& card = Open<ui::ResourceUpgradeWindow>(*metal);
    // The metal is itself part of the price, next to the gold, so its count must fall by what the
    // card demands.
    Buy(metal->TypeID(),
        {{"+1", Count(*Items().GetResource(Resource::ResourceEnum::Metal, next, 1))},
         {PriceIn(TextOf(card, "NeedResourceText")), Count(*metal)},
         {PriceIn(TextOf(card, "Buttons/One/Price/Amount")), Gold}},
        [&] { Workshop().UpgradeResource(*metal, next, 1); });
  }
}

// The shop

// The price must match the discount on the card or be lower. Allows for the rounding of the displayed numbers.
void PurchaseValues::CheckDiscount(const std::string& price, const std::string& before, const std::string& discount) {
  const DisplayedNumber old = ReadDisplayedNumber(before), change = ReadDisplayedNumber(discount);  // such as "−40%"
  // An old price of 500 with "−40%" gives 300. If the price is shown in steps of 1 and the
  // discount in steps of 0.01, then 1 + 500 * 0.01 / 2 = 3.5 is added, and everything below 303.5
  // passes.
  const double expected = old.value * (1 + change.value), rounding = old.step + old.value * change.step / 2;
  EXPECT_LT(ReadDisplayedNumber(price).value, expected + rounding) << before << ' ' << discount;
}

void PurchaseValues::BuyGood(const model::MarketOffer& offer, const engine::Object& good) {
  const std::string price = TextOf(good, "Buy/Amount");
  if (good.Find("Discount")->ActiveSelf())
    CheckDiscount(price, TextOf(good, "OldPrice/Text"), TextOf(good, "Discount/Text"));
  // The card of a piece of gear promises power instead of a number of items. Buying adds one piece
  // to the inventory, so the sum grows by the power of that piece.
  const auto power = [] {
    double sum = 0;
    for (const auto& gear : Hero().inventory.Gears()) sum += Hero().equipment.PowerOf(*gear);
    return sum;
  };
  const bool isGear = dynamic_cast<const model::Gear*>(offer.item.get()) != nullptr;
  const engine::Object& card = Open<ui::ConfirmBuyWindow>(ui::ConfirmBuyWindow::Offer(offer));
  Buy(offer.id,
      {{"+" + TextOf(card, isGear ? "Numbers/Power/Value" : "Cell/Number"),
        isGear ? Getter(power) : Count(*offer.item)},
       {PriceIn(price), offer.currency == config::CurrencyEnum::Soft ? Getter(Gold) : Getter(Crystals)}},
      [&] { Shop().Buy(offer); });
}

// Restocks, for a price, until every product has been on sale once.
void PurchaseValues::Goods() {
  Hero().equipment.At(config::GearTypeEnum::Ring).sharpness = 0;  // otherwise, nobody would sell soul shards
  std::set<std::string> available, bought;
  for (const auto& [id, product] : Tables().shopProducts) {
    if (product.SoftChance + product.HardChance > 0 && product.MinPlayerLevel <= Hero().Level()) available.insert(id);
  }
  Visit(app::Event::ShowShop, "ShopState");
  const engine::Object& market = *ContentOf<ui::ShopScreen>().Find("Main/Sections/View/All/Market");
  // The limit ends the search if some product never appears. The comparison after the loop then
  // fails and names the missing ones.
  for (int stock = 0; stock < 300 && bought != available; ++stock) {
    const std::vector<model::MarketOffer> goods = Shop().market.GetProducts();
    for (size_t i = 0; i < goods.size(); ++i) {
      // The cards stand in the same order as the offers. A product that was bought in an earlier
      // stock is skipped.
      if (bought.insert(goods[i].id).second) BuyGood(goods[i], market.Find("Cards")->Child(static_cast<int>(i)));
    }
    Frame();
    Buy("new goods",
        {{"+1", [&] { return Shop().market.GetProducts().front().item != goods.front().item; }},
         {PriceIn(TextOf(market, "Supply/Buttons/Refresh/Price/Amount")), Gold}},
        [] { Shop().RefreshMarket(); });
    Frame();
  }
  EXPECT_EQ(bought, available);
}

void PurchaseValues::BuyPacks(const char* section, const std::vector<shop::CurrencyPack>& packs) {
  Visit(app::Event::ShowShop, "ShopState");
  const engine::Object& cards = *ContentOf<ui::ShopScreen>().Find("Main/Sections/View/All")->Find(section);
  const bool isGold = packs.front().currency == config::PackCurrency::Gold;
  int index = 1;  // the first is a video
  for (const shop::CurrencyPack& pack : packs) {
    const engine::Object& card = cards.Child(index++);
    // Gold is paid with crystals, crystals are paid with the store's own money.
    Buy(pack.id,
        {{"+" + TextOf(card, "Quantity"), isGold ? Getter(Gold) : Getter(Crystals)},
         {PriceIn(TextOf(card, "Buy/Amount")), isGold ? Getter(Crystals) : Getter(Bones)}},
        [&] {
          Shop().Buy(pack);
          Play(0.5);
        });
  }
}

void PurchaseValues::Packs() {
  BuyPacks("Gold/Cards", Shop().GetGoldPacks());
  BuyPacks("Crystals/Cards", Shop().GetCrystalPacks());
  Shop().promotions.StartPromotionOnShopUnlock();
  // Bought a second time while the promotion runs. The packs are fetched again, so that they match
  // the cards that are shown now.
  BuyPacks("Crystals/Cards", Shop().GetCrystalPacks());
}

void PurchaseValues::Specials() {
  // Otherwise, the shop would sell no companions to the hero.
  Hero().SetCompanionID("");
  while (app::Session<shop::SpecialOffers>().StartNextOffer()) {  // until all of them are discounted
  }
  for (const config::SpecialProductsRow* product : Shop().special.FilteredShopListProducts()) {
    const engine::Object& card = Open<ui::SpecialOfferWindow>(*product);
    if (card.Find("Sheet/Sale")->ActiveSelf())
      CheckDiscount(TextOf(card, "Sheet/Buy/Text"), TextOf(card, "Sheet/OldPrice/Text"),
                    TextOf(card, "Sheet/Sale/Discount"));
    std::vector<CardValue> promises{{PriceIn(TextOf(card, "Sheet/Buy/Text")), Bones}};
    int line = 0;
    const std::string& companionOrSet = product->Parameter;
    // A parameter found among the companion buffs belongs to a companion, whose card lists one
    // line for each bonus in the order of the table. Otherwise the product is a set of gear, which
    // promises the hero's total power.
    if (const auto* bonuses = Tables().companionBuffs.Find(companionOrSet)) {
      for (const auto& bonus : *bonuses)
        promises.push_back({TextOf(card.Find("Sheet/Bonuses")->Child(line++), "Value"), Flat(bonus.Type)});
    } else {
      promises.push_back({TextOf(card, "Sheet/Power/Value"), [] { return Stats().GetPowerValue(); }});
    }
    Buy(product->ID, promises, [&] {
      Shop().Buy(*product);
      Play(0.5);
    });
  }
}

// Places

void PurchaseValues::WheelSpins() {
  Visit(app::Event::ShowWheel, "WheelState");
  const engine::Object& prizes = *ContentOf<ui::WheelScreen>().Find("Wheel/Prizes");
  const int price = app::Session<wheel::Wheel>().Price();
  std::set<int> wonPrizes;
  // Spins until each prize has been won once. Buy isn't used, because the prize is known only
  // after paying.
  for (int spin = 0; spin < 300 && std::ssize(wonPrizes) < prizes.ChildCount(); ++spin) {
    Frame();
    std::vector<std::string> shown;  // empty for gear, which is always one piece
    for (const auto& prize : prizes.Children()) shown.push_back(TextOf(*prize, "Name"));
    auto before = PossessionsOf(Account());
    const int index = app::Session<wheel::Wheel>().Spin(wheel::PaymentMethod::Crystals).index;
    // With the price taken off beforehand, prizes in crystals count in full: from 1000 crystals, a
    // price of 50 and a prize of 20 leave 970, and 970 - 950 is 20.
    before["crystals"] -= price;
    wonPrizes.insert(index);

    int won = 0;
    // Adds up the changes of all kinds, so a prize that went to the wrong kind isn't noticed, but
    // one with the wrong amount is. Kinds that are new to the player begin at 0.
    for (const auto& [kind, amount] : PossessionsOf(Account())) won += amount - before[kind];
    const std::string& text = shown[static_cast<size_t>(index)];
    const DisplayedNumber promised = ReadDisplayedNumber(text.empty() ? "1" : text);
    EXPECT_NEAR(won, promised.value, promised.step) << index;
  }
  EXPECT_EQ(std::ssize(wonPrizes), prizes.ChildCount());
}

void PurchaseValues::ArenaTokens() {
  using arena::Token;
  Visit(app::Event::ShowArena, "ArenaState");
  auto& arena = app::Session<arena::Arena>();
  Play(1);
  // Uses up the tokens first. From a count of 0 the text on the button means the same whether it
  // is read as a change or as a new value.
  while (arena.tokens.Count(Token::Refresh) > 0) {
    arena.RequestNewOpponents();
    Play(0.2);
  }
  const engine::Object& card = Open<ui::ArenaTokensWindow>(Token::Refresh, [] {});
  Buy("new opponents in the arena",
      {{TextOf(card, "Buttons/Buy/Text"), [&] { return arena.tokens.Count(Token::Refresh); }},
       {PriceIn(TextOf(card, "Buttons/Buy/Price/Amount")), Crystals}},
      [&] {
        arena.Buy(Token::Refresh, arena::PaymentMethod::Crystals);
        Play(1);  // for the server's answer
      });
}

}  // namespace

TEST_P(PurchaseValues, EveryPurchaseDeliversWhatItsCardPromises) {
  struct Kind {
    const char* name;
    int level;  // hero level that unlocks them
    void (PurchaseValues::*buy)();
  };
  constexpr Kind kinds[] = {
      {"skills", 1, &PurchaseValues::Skills},
      {"sharpness", 3, &PurchaseValues::Sharpness},
      {"sockets", 25, &PurchaseValues::Sockets},
      {"gems", 25, &PurchaseValues::Gems},
      {"better gems", 25, &PurchaseValues::BetterGems},
      {"double gems", 25, &PurchaseValues::DoubleGems},
      {"gear", 1, &PurchaseValues::Gear},
      {"materials", 1, &PurchaseValues::Materials},
      {"goods", 1, &PurchaseValues::Goods},
      {"packs", 1, &PurchaseValues::Packs},
      {"specials", 10, &PurchaseValues::Specials},
      {"wheel spins", 9, &PurchaseValues::WheelSpins},
      {"arena tokens", 12, &PurchaseValues::ArenaTokens},
  };
  for (const Kind& kind : kinds) {
    SCOPED_TRACE(kind.name);
    // At level 12, the sockets and the three kinds of gem purchases are skipped, as they need
    // level 25. The runs at 31 and 50 include everything.
    if (Hero().Level() >= kind.level) (this->*kind.buy)();
  }
}

using enum config::PlayerClass;
constexpr int levels[] = {12, 31, 50};  // early, in the middle and late in the game
INSTANTIATE_TEST_SUITE_P(, PurchaseValues, testing::Combine(testing::Values(Dwarf, Drow), testing::ValuesIn(levels)),
                         [](const auto& info) {
                           return fmt::format("{}{}", engine::NameOf(std::get<0>(info.param)), std::get<1>(info.param));
                         });
