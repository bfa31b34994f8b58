#include "engine/core/Text.h"
#include "game/analytics/Report.h"
#include "game/config/Locations.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/shop/CurrencyPacks.h"
#include "game/shop/UsdPrices.h"

namespace analytics {

namespace {

model::Hero* HeroOf(const AnalyticsEvent& event) {
  return event.account.IsHeroSelected() ? &event.account.SelectedHero() : nullptr;
}

void AddDetails(const AnalyticsEvent& event, Report& report) {
  report.Add(event.details);
}

void AddPurchase(const AnalyticsEvent& event, Report& report) {
  AddDetails(event, report);
  model::Hero* hero = HeroOf(event);
  if (!hero) return;
  // New tables may lack a product that was paid for before. A price that no product has makes it stand out.
  constexpr double unknownPrice = 999;
  const std::string productId(event.Text("product_id"));
  report.Add("price_usd", shop::GetUsdPrice(hero->Context().tables, productId).value_or(unknownPrice));
}

void AddDungeon(const AnalyticsEvent& event, Report& report) {
  if (model::Hero* hero = HeroOf(event)) report.Add("dungeon_level", hero->Record().progress.lastEnteredDungeon + 1);
}
void AddVideo(const AnalyticsEvent& event, Report& report) {
  AddDetails(event, report);
  AddDungeon(event, report);
}
void AddTask(const AnalyticsEvent& event, Report& report) {
  report.Add("task_id", event.Text("task_type"));
  AddDungeon(event, report);
}

// The main dungeons all have the id "dungeon" and are distinguished by their level.
void AddFight(const AnalyticsEvent& event, Report& report, std::string_view result) {
  const std::string_view boss = event.Text("boss_id");
  report.Add("boss_id", boss.empty() ? "no Id" : boss);
  report.Add("boss_fight_result", result);
  if (!event.location) return;
  report.Add("boss_level", event.location->level);
  report.Add("location_level", event.location->LevelToDisplay());
  report.Add("location_id", event.location->layout == config::Layout::Dungeon ? "dungeon" : event.location->id);
}
void AddWonFight(const AnalyticsEvent& event, Report& report) {
  AddFight(event, report, "won");
}
void AddLostFight(const AnalyticsEvent& event, Report& report) {
  AddFight(event, report, "lost");
}

void AddNothing(const AnalyticsEvent&, Report&) {}

enum class Hero { IsReported, IsLeftOut };

struct Row {
  std::string_view event, report;
  void (*addDetails)(const AnalyticsEvent&, Report&) = AddDetails;
  Hero hero = Hero::IsReported;
};
constexpr Row rows[] = {
    {.event = "install", .report = "install", .hero = Hero::IsLeftOut},
    {.event = "screen_opened", .report = "screen_opened", .hero = Hero::IsLeftOut},
    {.event = "fsm_enter_state", .report = "fsm_enter_state", .hero = Hero::IsLeftOut},
    {.event = "iap_initialization", .report = "iap_initialization", .hero = Hero::IsLeftOut},
    {.event = "product_purchased", .report = "product_purchased", .addDetails = AddPurchase, .hero = Hero::IsLeftOut},
    {"download_bundle", "download_bundle"},
    {"product_promotion_bought", "product_promotion_bought"},
    {"level_up", "level_changed", AddNothing},
    {"boss_lost", "boss_fight_ended", AddWonFight},  // the boss lost, so the player won
    {"maze_boss_lost", "boss_fight_ended", AddWonFight},
    {"boss_fight_lost", "boss_fight_ended", AddLostFight},
    {"video_ad", "video_ad", AddVideo},
    {"task_done", "task_done", AddTask},
    {"wheel_spin", "wheel_spin"},
    {"arena_fight_ended", "arena_fight_ended"},
    {"refresh_enemy_list", "refresh_enemy_list"},
    {"arena_income", "income"},
    {"arena_expense", "expense"},
};

// The event is raised after gold or crystals have changed. This calculates how many there were before.
int AmountBefore(const AnalyticsEvent& event, std::string_view currency, int now) {
  if (event.name != currency) return now;
  // Loot is reported up to a minute late. By then, the player may already have spent some of it.
  if (event.reason == "loot" && currency == "gold") return now;
  return now - event.amount;
}

void AddHero(const AnalyticsEvent& event, Report& report) {
  model::Hero* hero = HeroOf(event);
  if (!hero) return;
  report.Add("character", engine::NameOf(hero->playerClass));
  report.Add("character_name", hero->name);
  report.Add("character_level", hero->Level());
  report.Add("soft", AmountBefore(event, "gold", hero->Gold()));
  // Crystals are reported even if there are none. They are sent as text, because the number 0 would be omitted.
  report.Add("hard", std::to_string(AmountBefore(event, "crystals", event.account.Crystals())));
}

Report ToCurrencyReport(const AnalyticsEvent& event) {
  Report report(event.amount < 0 ? "expense" : "income");
  report.Add("resource_type", event.name == "gold" ? "Soft" : "Hard");
  report.Add("amount", std::abs(event.amount));
  report.Add("transaction_type", event.reason);
  model::Hero* hero = HeroOf(event);
  if (hero && event.name == "gold" && event.reason == shop::insufficientOffer) {
    const auto packs = shop::GetGoldPacks(hero->Context().tables, hero->Level());
    report.Add("gem_exchange_rate", shop::GetCrystalsToGoldGoodRate(packs, event.amount));
  }
  report.Add("parameters_json", event.Text("key"));  // id of the product
  AddHero(event, report);
  return report;
}

}  // namespace

std::optional<Report> ToEventReport(const AnalyticsEvent& event) {
  if (event.name == "gold" || event.name == "crystals") return ToCurrencyReport(event);
  const auto row = std::ranges::find(rows, event.name, &Row::event);
  if (row == std::end(rows)) return {};
  Report report{std::string(row->report)};
  row->addDetails(event, report);
  if (row->hero == Hero::IsReported) AddHero(event, report);
  return report;
}

}  // namespace analytics
