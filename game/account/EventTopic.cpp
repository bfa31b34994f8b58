/*
 * Turns facts about the game into reports of events. ToEvent handles changes of gold and crystals
 * separately, as income or expense, and looks up all other facts in the table `rows`. A row names
 * the event, the function that adds its particulars, and whether TellHero then adds the state of
 * the hero. Facts that are in neither group give no report. What depends on a hero is left out
 * while none is selected.
 */
#include "engine/core/Text.h"
#include "game/account/Report.h"
#include "game/config/Locations.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/shop/CurrencyPacks.h"
#include "game/shop/UsdPrices.h"

namespace account {

namespace {

// Null while no character is selected, so callers must check it.
model::Character* HeroOf(const Fact& fact) {
  return fact.account.IsCharacterSelected() ? &fact.account.GetSelectedCharacter() : nullptr;
}

void TellDetails(const Fact& fact, Report& report) {
  report.Add(fact.details);
}

void TellPurchase(const Fact& fact, Report& report) {
  TellDetails(fact, report);
  model::Character* hero = HeroOf(fact);
  if (!hero) return;
  // The price is looked up through the hero's context, so without a hero the field is missing. A
  // product without a known price is reported with 0 instead.
  report.Add("price_usd", shop::GetUsdPrice(hero->Context().stuff, std::string(fact.Text("product_id"))).value_or(0));
}

void TellDungeon(const Fact& fact, Report& report) {
  // The stored number counts from 0: if it is 0, the report says 1.
  if (model::Character* hero = HeroOf(fact))
    report.Add("dungeon_level", hero->Record().Progress.LastEnteredDungeon + 1);
}
void TellVideo(const Fact& fact, Report& report) {
  TellDetails(fact, report);
  TellDungeon(fact, report);
}
// Passes on only the type of the task, under another name, and not the other details.
void TellTask(const Fact& fact, Report& report) {
  report.Add("task_id", fact.Text("task_type"));
  TellDungeon(fact, report);
}

// The main dungeons all have the id "dungeon" and are distinguished by their level.
void TellFight(const Fact& fact, Report& report, std::string_view result) {
  const std::string_view boss = fact.Text("boss_id");
  report.Add("boss_id", boss.empty() ? "no Id" : boss);
  report.Add("boss_fight_result", result);
  // Without a location, the report still tells the boss and the result.
  if (!fact.location) return;
  report.Add("boss_level", fact.location->Level);
  report.Add("location_level", fact.location->LevelToDisplay());
  report.Add("location_id", fact.location->Ground == config::Ground::Dungeon ? "dungeon" : fact.location->Id);
}
void TellWon(const Fact& fact, Report& report) {
  TellFight(fact, report, "won");
}
void TellLost(const Fact& fact, Report& report) {
  TellFight(fact, report, "lost");
}

// For rows that need no particulars. ToEvent calls `tell` without checking it, so a null pointer
// wouldn't do.
void TellNothing(const Fact&, Report&) {}

// A row that leaves out the last two fields passes on all details of the fact and tells about the
// hero.
struct Row {
  std::string_view fact, event;
  bool tellsHero = true;
  void (*tell)(const Fact&, Report&) = TellDetails;
};

// Several facts may lead to the same event: "boss_lost" means that the boss has lost, so it is
// reported as a fight that the player won. A fact must not be listed twice, because only its first
// row would be found.
constexpr Row rows[] = {
    {"install", "install", false},
    {"download_bundle", "download_bundle"},
    {"screen_opened", "screen_opened", false},
    {"fsm_enter_state", "fsm_enter_state", false},
    {"iap_initialization", "iap_initialization", false},
    {"product_purchased", "product_purchased", false, TellPurchase},
    {"product_promotion_bought", "product_promotion_bought"},
    {"level_up", "level_changed", true, TellNothing},
    {"boss_lost", "boss_fight_ended", true, TellWon},
    {"maze_boss_lost", "boss_fight_ended", true, TellWon},
    {"boss_fight_lost", "boss_fight_ended", true, TellLost},
    {"video_ad", "video_ad", true, TellVideo},
    {"task_done", "task_done", true, TellTask},
    {"wheel_spin", "wheel_spin"},
    {"arena_fight_ended", "arena_fight_ended"},
    {"refresh_enemy_list", "refresh_enemy_list"},
    {"arena_income", "income"},
    {"arena_expense", "expense"},
};

// Reports gold and crystals as they were before this gain or expense. Looted gold isn't subtracted, because it is
// reported late and may already be spent.
void TellHero(const Fact& fact, Report& report) {
  model::Character* hero = HeroOf(fact);
  if (!hero) return;
  // The amount is negative for an expense. After spending 30 of 100 gold, 70 - (-30) gives 100
  // again. For facts other than gold, nothing is subtracted here.
  const int gained = fact.name == "gold" && fact.reason != "loot" ? fact.amount : 0;
  report.Add("character", engine::NameOf(hero->Class));
  report.Add("character_name", hero->Name);
  report.Add("character_level", hero->Level());
  report.Add("soft", hero->Soft - gained);
  report.Add("hard", std::to_string(fact.account.Hard - (fact.name == "crystals" ? fact.amount : 0)));
}

// The sign only chooses the name of the event, and the amount is reported without it. An amount of
// 0 counts as income.
Report TellCurrency(const Fact& fact) {
  Report report(fact.amount < 0 ? "expense" : "income");
  report.Add("resource_type", fact.name == "gold" ? "Soft" : "Hard");
  report.Add("amount", std::abs(fact.amount));
  report.Add("transaction_type", fact.reason);
  model::Character* hero = HeroOf(fact);
  if (hero && fact.name == "gold" && fact.reason == shop::insufficientOffer) {
    const auto packs = shop::GetGoldPacks(hero->Context().stuff, hero->Level());
    // The rate depends on the packs offered at the hero's level, so it is only added if there is a
    // hero.
    report.Add("gem_exchange_rate", shop::GetCrystalsToGoldGoodRate(packs, fact.amount));
  }
  report.Add("parameters_json", fact.Text("key"));
  TellHero(fact, report);
  return report;
}

}  // namespace

std::optional<Report> ToEvent(const Fact& fact) {
  if (fact.name == "gold" || fact.name == "crystals") return TellCurrency(fact);
  const auto row = std::ranges::find(rows, fact.name, &Row::fact);
  // A new kind of fact stays unreported until it gets a row.
  if (row == std::end(rows)) return {};
  Report report{std::string(row->event)};
  row->tell(fact, report);
  if (row->tellsHero) TellHero(fact, report);
  return report;
}

}  // namespace account
