#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Json.h"

// The format of the save. Existing saves use these short keys, so they can't change. Optional records are those missing
// from older saves. Ticks are those of engine::DateTime; other times are in Unix milliseconds unless noted.
namespace model::save {

// Every item starts with the number of its kind, under the key "itp".
template <int kind>
struct ItemOf {
  static constexpr int number = kind;
  static void VisitKind(auto&& visit) {
    int itp = kind;  // already known when reading
    visit("itp", itp);
  }
};

struct Gear : ItemOf<0> {
  std::string ID;
  std::vector<float> Attributes;  // weight of each attribute; may be empty
  int Rarity = 0;
  static void Members(auto& gear, auto&& visit) {
    VisitKind(visit);
    visit("iid", gear.ID);
    visit("stw", gear.Attributes);
    visit("rty", gear.Rarity);
  }
};

struct Resource : ItemOf<1> {
  int Type = 0, Rarity = 0, Stack = 0;
  static void Members(auto& resource, auto&& visit) {
    VisitKind(visit);
    visit("tpe", resource.Type);
    visit("rty", resource.Rarity);
    visit("cnt", resource.Stack);
  }
};

struct Frame : ItemOf<2> {
  int Slot = 0, Rarity = 0, Stack = 0;
  static void Members(auto& frame, auto&& visit) {
    VisitKind(visit);
    visit("slt", frame.Slot);
    visit("rty", frame.Rarity);
    visit("cnt", frame.Stack);
  }
};

struct Gem : ItemOf<3> {
  int Attribute = 0, Level = 0, Stack = 0;
  static void Members(auto& gem, auto&& visit) {
    VisitKind(visit);
    visit("art", gem.Attribute);
    visit("lvl", gem.Level);
    visit("cnt", gem.Stack);
  }
};

struct Token : ItemOf<4> {
  int Type = 0, Stack = 0;
  static void Members(auto& token, auto&& visit) {
    VisitKind(visit);
    visit("tpe", token.Type);
    visit("cnt", token.Stack);
  }
};

template <int kind>
struct Currency : ItemOf<kind> {
  int Amount = 0;
  static void Members(auto& currency, auto&& visit) {
    ItemOf<kind>::VisitKind(visit);
    visit("amo", currency.Amount);
  }
};
using Gold = Currency<9>;
using Crystals = Currency<10>;

// `std::monostate` is an item of unknown kind.
using Item = std::variant<std::monostate, Gear, Resource, Frame, Gem, Token, Gold, Crystals>;

struct Skill {
  std::string ID;
  int Level = 0;
  int Index = 0;  // the skill button, 0 to 2; -1 if not equipped
  static void Members(auto& skill, auto&& visit) {
    visit("sid", skill.ID);
    visit("lvl", skill.Level);
    visit("ind", skill.Index);
  }
};

struct Dungeon {
  int Max = 0, Current = 0;
  int64_t Timer = 0;
  static void Members(auto& dungeon, auto&& visit) {
    visit("max", dungeon.Max);
    visit("cur", dungeon.Current);
    visit("tme", dungeon.Timer);
  }
};

struct Tower {
  int MaxUnlocked = 0, MaxCompleted = 0;  // floors; -1 if none
  int64_t Timer = 0;                      // when the last token was gained
  static void Members(auto& tower, auto&& visit) {
    visit("unl", tower.MaxUnlocked);
    visit("cmp", tower.MaxCompleted);
    visit("tme", tower.Timer);
  }
};

// Not used by the game. Kept as raw JSON, so that it survives in the save.
struct Award {
  std::string json;
};

struct FortuneWheelDto {
  std::vector<Award> Awards;
  bool FirstTime = false;
  int FreeRollsRemaining = 0;
  int LastUpdatedDayTag = 0;
  static void Members(auto& wheel, auto&& visit) {
    visit("awr", wheel.Awards);
    visit("fst", wheel.FirstTime);
    visit("frr", wheel.FreeRollsRemaining);
    visit("udt", wheel.LastUpdatedDayTag);
  }
};

struct InvasionPortalsBossInfo {
  std::string ID;
  int Level = 0, LevelDelta = 0;
  int Status = 0;
  int RemainingTries = 0;
  std::vector<Item> Reward;
  bool RewardTaken = false;
  static void Members(auto& boss, auto&& visit) {
    visit("bid", boss.ID);
    visit("lvl", boss.Level);
    visit("lvd", boss.LevelDelta);
    visit("sts", boss.Status);
    visit("rmt", boss.RemainingTries);
    visit("rwd", boss.Reward);
    visit("rwt", boss.RewardTaken);
  }
};

struct InvasionPortals {
  std::vector<InvasionPortalsBossInfo> Bosses;
  int64_t BossesGenerationDate = 0;  // ticks
  int VictoryStreak = 0;
  bool HasUnseenBosses = false;
  static void Members(auto& portals, auto&& visit) {
    visit("bos", portals.Bosses);
    visit("bgd", portals.BossesGenerationDate);
    visit("vis", portals.VictoryStreak);
    visit("hub", portals.HasUnseenBosses);
  }
};

// How much of a daily quest is done, and how much of that was paid.
struct Quest {
  int ID = 0;
  int Complete = 0, Claimed = 0;
  static void Members(auto& quest, auto&& visit) {
    visit("qid", quest.ID);
    visit("cmp", quest.Complete);
    visit("clm", quest.Claimed);
  }
};

// How many levels of an achievement were paid, and how many more were reached but not claimed yet.
struct Achievement {
  int ID = 0;
  int Paid = 0, Unclaimed = 0;
  static void Members(auto& achievement, auto&& visit) {
    visit("qid", achievement.ID);
    visit("cmp", achievement.Paid);
    visit("clm", achievement.Unclaimed);
  }
};

struct Progress {
  save::Dungeon Dungeon;  // indices in the dungeon table; call Character::SetCurrentLocation to change them
  int LastEnteredDungeon = 0;
  std::optional<save::Dungeon> TowerObsolete;  // only read if `Tower` is empty
  std::optional<save::FortuneWheelDto> FortuneWheelDto;
  std::optional<save::Tower> Tower;
  save::Dungeon Maze;
  std::optional<save::InvasionPortals> InvasionPortals;
  std::vector<Quest> Daily;
  std::vector<Achievement> Achievements;
  static void Members(auto& progress, auto&& visit) {
    visit("dun", progress.Dungeon);
    visit("ldn", progress.LastEnteredDungeon);
    visit("tow", progress.TowerObsolete);
    visit("wof", progress.FortuneWheelDto);
    visit("twr", progress.Tower);
    visit("mze", progress.Maze);
    visit("inv", progress.InvasionPortals);
    visit("dly", progress.Daily);
    visit("ach", progress.Achievements);
  }
};

struct Socket {
  std::optional<save::Gem> Gem;
  static void Members(auto& socket, auto&& visit) { visit("gem", socket.Gem); }
};

struct Slot {
  int Type = 0;
  std::vector<Socket> Sockets;  // only unlocked ones
  int Quality = 0;
  std::optional<save::Gear> Gear;
  static void Members(auto& slot, auto&& visit) {
    visit("stp", slot.Type);
    visit("soc", slot.Sockets);
    visit("qlt", slot.Quality);
    visit("ger", slot.Gear);
  }
};

struct GemStat {
  int Type = 0, Level = 0;
  int Attempts = 0;  // failed upgrades of such a gem since the last success
  static void Members(auto& stat, auto&& visit) {
    visit("typ", stat.Type);
    visit("lvl", stat.Level);
    visit("atp", stat.Attempts);
  }
};

struct Stash {
  std::vector<Slot> Equipment;
  std::vector<Item> Inventory;  // only gear; anything else is skipped
  std::vector<Item> Resources, Consumables;
  int Capacity = 0;
  std::vector<int> Auto;  // what to do with found gear, by rarity
  std::vector<GemStat> GemStats;
  static void Members(auto& stash, auto&& visit) {
    visit("eqp", stash.Equipment);
    visit("inv", stash.Inventory);
    visit("res", stash.Resources);
    visit("csb", stash.Consumables);
    visit("cap", stash.Capacity);
    visit("aut", stash.Auto);
    visit("gem", stash.GemStats);
  }
};

struct ShopItem {
  std::string ID;
  bool Sold = false;
  int Currency = 0;
  float Discount = 0;
  save::Item Item;
  static void Members(auto& item, auto&& visit) {
    visit("iid", item.ID);
    visit("sld", item.Sold);
    visit("crs", item.Currency);
    visit("dis", item.Discount);
    visit("itm", item.Item);
  }
};

struct Shop {
  int Soft = 0;  // the hero's gold
  int LuckCounter = 0;
  int64_t Timer = 0;  // when the market was last restocked
  std::vector<ShopItem> Items;
  bool WasItemsViewedAfterFreeRefresh = false;
  static void Members(auto& shop, auto&& visit) {
    visit("sft", shop.Soft);
    visit("lck", shop.LuckCounter);
    visit("tme", shop.Timer);
    visit("itm", shop.Items);
    visit("vwd", shop.WasItemsViewedAfterFreeRefresh);
  }
};

struct SpecialShop {
  std::vector<std::string> BoughtProductIDs;
  static void Members(auto& shop, auto&& visit) { visit("bpr", shop.BoughtProductIDs); }
};

struct SpecialOffer {
  std::string ID;
  bool IsActive = false;
  int CooldownCount = 0;       // cooldowns that have begun
  bool ExpiredInGame = false;  // its time has ever been up during the game
  static void Members(auto& offer, auto&& visit) {
    visit("oid", offer.ID);
    visit("act", offer.IsActive);
    visit("clc", offer.CooldownCount);
    visit("exp", offer.ExpiredInGame);
  }
};

struct SpecialOffers {
  std::vector<SpecialOffer> ViewedOffers;
  static void Members(auto& offers, auto&& visit) { visit("vof", offers.ViewedOffers); }
};

struct DailyAdData {
  int ViewsCount = 0;
  int LastDayAdWatchedTag = 0;
  MEMBERS(ViewsCount, LastDayAdWatchedTag)
};

struct Character {
  std::string Name;
  std::string ID;
  int SkillPoints = 0;
  std::vector<Skill> Skills;
  int64_t Experience = 0;
  std::string CompanionID;
  save::Progress Progress;
  save::Stash Stash;
  save::Shop Shop;
  std::optional<save::SpecialShop> SpecialShop;
  std::optional<save::SpecialOffers> SpecialOffers;
  int Offline = 0;  // not used by the game
  int LastSeenLevel = 0;
  std::string TutorialStage;
  engine::DateTime LastUpdate;
  int64_t LastEntryDate = 0;  // ticks
  int DailyEntryCounter = 0;
  int64_t ExpOnCurrentLevel = 0;
  engine::OrderedMap<std::string, DailyAdData> AdsData;  // by advertisement id
  static void Members(auto& hero, auto&& visit) {
    visit("nme", hero.Name);
    visit("cid", hero.ID);
    visit("skp", hero.SkillPoints);
    visit("sks", hero.Skills);
    visit("exp", hero.Experience);
    visit("com", hero.CompanionID);
    visit("prs", hero.Progress);
    visit("inv", hero.Stash);
    visit("shp", hero.Shop);
    visit("spc", hero.SpecialShop);
    visit("sof", hero.SpecialOffers);
    visit("ofl", hero.Offline);
    visit("lsl", hero.LastSeenLevel);
    visit("stg", hero.TutorialStage);
    visit("upd", hero.LastUpdate);
    visit("led", hero.LastEntryDate);
    visit("dec", hero.DailyEntryCounter);
    visit("eol", hero.ExpOnCurrentLevel);
    visit("dad", hero.AdsData);
  }
};

// A pack that was bought during a promotion and contained more.
struct PromotedPurchase {
  std::string ProductID, PromotionID;
  int64_t EndOfDay = 0;  // on which it was bought, in Unix seconds
  static void Members(auto& purchase, auto&& visit) {
    visit("ProductID", purchase.ProductID);
    visit("PromotionID", purchase.PromotionID);
    visit("End", purchase.EndOfDay);
  }
};

// Something the game server hasn't confirmed yet: the result of an arena fight, or tokens that were bought.
struct ArenaReport {
  std::string ID;
  int Hero = 0;  // class, as numbered by the server
  std::string Opponent;
  int Result = 0;
  int FightTokens = 0, RefreshTokens = 0;
  std::optional<std::string> Server;  // address of the only server that knows the opponent; empty if any server will do
  static void Members(auto& report, auto&& visit) {
    visit("rid", report.ID);
    visit("her", report.Hero);
    visit("opp", report.Opponent);
    visit("res", report.Result);
    visit("fgt", report.FightTokens);
    visit("rfr", report.RefreshTokens);
    visit("srv", report.Server);
  }
};

struct PlayerSave {
  int64_t PlayerID = 0;
  std::string DeviceID;
  int Version = 0;
  std::vector<Character> Characters;
  int CharacterSelected = 0;                      // -1 if none
  int Hard = 0;                                   // crystals
  int TutorialStep = 0, TutorialEventPassed = 0;  // not used by the game
  std::optional<std::string> TutorialStage;       // old saves only; now stored with each hero
  std::string TutorialStageGlobal;
  bool RateUs = false;
  int64_t LastEntryDate = 0;  // old saves only, like `DailyEntryCounter`
  int DailyEntryCounter = 0;
  engine::OrderedMap<std::string, engine::DateTime> PlayerTimers;
  engine::DateTime LastUpdate;
  std::vector<std::string> GrantedPurchases;  // ids of store purchases
  std::vector<std::string> GrantedRewards;    // ids of rewards from the game server
  std::vector<std::string> Presents;          // reasons of those from the tutorial
  std::vector<PromotedPurchase> PromotedPurchases;
  int64_t BeginnersPromotionEnd = 0;  // Unix seconds; 0 if it has never run
  std::vector<ArenaReport> ArenaReports;
  int64_t AwayExperience = 0;  // part of the heroes' experience, won while nobody played
  int Actions = 0;             // how often the player has gained, spent or changed something; see ActionCounter
  static void Members(auto& player, auto&& visit) {
    visit("pid", player.PlayerID);
    visit("did", player.DeviceID);
    visit("ver", player.Version);
    visit("chs", player.Characters);
    visit("chr", player.CharacterSelected);
    visit("hrd", player.Hard);
    visit("ts", player.TutorialStep);
    visit("te", player.TutorialEventPassed);
    visit("ttr", player.TutorialStage);
    visit("ttg", player.TutorialStageGlobal);
    visit("raf", player.RateUs);
    visit("led", player.LastEntryDate);
    visit("dec", player.DailyEntryCounter);
    visit("timers", player.PlayerTimers);
    visit("upd", player.LastUpdate);
    visit("grt", player.GrantedPurchases);
    visit("prm", player.PromotedPurchases);
    visit("sup", player.BeginnersPromotionEnd);
    visit("grw", player.GrantedRewards);
    visit("arn", player.ArenaReports);
    visit("awx", player.AwayExperience);
    visit("spn", player.Actions);
    visit("tpr", player.Presents);
  }
};

// The parts of a save that other classes read and change directly. Everything else belongs to model::Character and
// model::Player, which have functions for it.
struct HeroRecord {
  save::Progress& Progress;
  std::optional<save::SpecialShop>& SpecialShop;
  std::optional<save::SpecialOffers>& SpecialOffers;
  engine::OrderedMap<std::string, DailyAdData>& AdsData;
  std::string& TutorialStage;
  engine::DateTime& LastUpdate;
};
struct AccountRecord {
  std::string& TutorialStageGlobal;
  std::vector<std::string>& Presents;
  bool& RateUs;
  std::vector<std::string>& GrantedPurchases;
  std::vector<std::string>& GrantedRewards;
  std::vector<PromotedPurchase>& PromotedPurchases;
  int64_t& BeginnersPromotionEnd;
  std::vector<ArenaReport>& ArenaReports;
};

struct Nothing {};  // written as null, ignored when reading

// The record stored in the settings.
struct LocalPlayerSave {
  PlayerSave Save;
  Nothing Purchases;
  static void Members(auto& local, auto&& visit) {
    visit("save", local.Save);
    visit("purchases", local.Purchases);
  }
};

}  // namespace model::save

template <>
struct engine::JsonForm<model::save::Item> {
  static void Read(const JsonValue& json, model::save::Item& item);
  static void Write(JsonWriter& json, const model::save::Item& item);
};

template <>
struct engine::JsonForm<model::save::Award> {
  static void Read(const JsonValue& json, model::save::Award& award) { award.json = json.Source(); }
  static void Write(JsonWriter& json, const model::save::Award& award) { json.Source(award.json); }
};

template <>
struct engine::JsonForm<model::save::Nothing> {
  static void Read(const JsonValue&, model::save::Nothing&) {}
  static void Write(JsonWriter& json, const model::save::Nothing&) { json.Null(); }
};
