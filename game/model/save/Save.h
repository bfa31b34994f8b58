#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Json.h"
#include "game/model/save/SavedItem.h"

// The format of the save. Existing saves use these short keys, so they can't change. Optional records are those missing
// from older saves. Ticks are those of engine::DateTime; other times are in Unix milliseconds unless noted.
namespace model::save {

// The number of an item's kind. Every item starts with it, under the key "itp".
template <int kind>
struct ItemKind {
  static constexpr int number = kind;
};

struct Gear {
  ItemKind<0> Kind;
  std::string ID;
  std::vector<float> Attributes;  // weight of each attribute; may be empty
  int Rarity = 0;
  KEYED_MEMBERS(("itp", Kind), ("iid", ID), ("stw", Attributes), ("rty", Rarity))
};

struct Resource {
  ItemKind<1> Kind;
  int Type = 0, Rarity = 0, Stack = 0;
  KEYED_MEMBERS(("itp", Kind), ("tpe", Type), ("rty", Rarity), ("cnt", Stack))
};

struct Frame {
  ItemKind<2> Kind;
  int Slot = 0, Rarity = 0, Stack = 0;
  KEYED_MEMBERS(("itp", Kind), ("slt", Slot), ("rty", Rarity), ("cnt", Stack))
};

struct Gem {
  ItemKind<3> Kind;
  int Attribute = 0, Level = 0, Stack = 0;
  KEYED_MEMBERS(("itp", Kind), ("art", Attribute), ("lvl", Level), ("cnt", Stack))
};

struct Token {
  ItemKind<4> Kind;
  int Type = 0, Stack = 0;
  KEYED_MEMBERS(("itp", Kind), ("tpe", Type), ("cnt", Stack))
};

template <int kind>
struct Currency {
  ItemKind<kind> Kind;
  int Amount = 0;
  KEYED_MEMBERS(("itp", Kind), ("amo", Amount))
};

struct Skill {
  std::string ID;
  int Level = 0;
  int Index = 0;  // the skill button, 0 to 2; -1 if not equipped
  KEYED_MEMBERS(("sid", ID), ("lvl", Level), ("ind", Index))
};

struct Dungeon {
  int Max = 0, Current = 0;
  int64_t Timer = 0;
  KEYED_MEMBERS(("max", Max), ("cur", Current), ("tme", Timer))
};

struct Tower {
  int MaxUnlocked = 0, MaxCompleted = 0;  // floors; -1 if none
  int64_t Timer = 0;                      // when the last token was gained
  KEYED_MEMBERS(("unl", MaxUnlocked), ("cmp", MaxCompleted), ("tme", Timer))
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
  KEYED_MEMBERS(("awr", Awards), ("fst", FirstTime), ("frr", FreeRollsRemaining), ("udt", LastUpdatedDayTag))
};

struct InvasionPortalsBossInfo {
  std::string ID;
  int Level = 0, LevelDelta = 0;
  int Status = 0;
  int RemainingTries = 0;
  std::vector<Item> Reward;
  bool RewardTaken = false;
  KEYED_MEMBERS(("bid", ID), ("lvl", Level), ("lvd", LevelDelta), ("sts", Status), ("rmt", RemainingTries),
                ("rwd", Reward), ("rwt", RewardTaken))
};

struct InvasionPortals {
  std::vector<InvasionPortalsBossInfo> Bosses;
  int64_t BossesGenerationDate = 0;  // ticks
  int VictoryStreak = 0;
  bool HasUnseenBosses = false;
  KEYED_MEMBERS(("bos", Bosses), ("bgd", BossesGenerationDate), ("vis", VictoryStreak), ("hub", HasUnseenBosses))
};

// How much of a daily quest is done, and how much of that was paid.
struct Quest {
  int ID = 0;
  int Complete = 0, Claimed = 0;
  KEYED_MEMBERS(("qid", ID), ("cmp", Complete), ("clm", Claimed))
};

// How many levels of an achievement were paid, and how many more were reached but not claimed yet.
struct Achievement {
  int ID = 0;
  int Paid = 0, Unclaimed = 0;
  KEYED_MEMBERS(("qid", ID), ("cmp", Paid), ("clm", Unclaimed))
};

struct Progress {
  save::Dungeon Dungeon;  // indices in the dungeon table; call Hero::SetCurrentDungeon to change them
  int LastEnteredDungeon = 0;
  std::optional<save::Dungeon> TowerObsolete;  // only read if `Tower` is empty
  std::optional<save::FortuneWheelDto> FortuneWheelDto;
  std::optional<save::Tower> Tower;
  save::Dungeon Maze;
  std::optional<save::InvasionPortals> InvasionPortals;
  std::vector<Quest> Daily;
  std::vector<Achievement> Achievements;
  KEYED_MEMBERS(("dun", Dungeon), ("ldn", LastEnteredDungeon), ("tow", TowerObsolete), ("wof", FortuneWheelDto),
                ("twr", Tower), ("mze", Maze), ("inv", InvasionPortals), ("dly", Daily), ("ach", Achievements))
};

struct Socket {
  std::optional<save::Gem> Gem;
  KEYED_MEMBERS(("gem", Gem))
};

struct Slot {
  int Type = 0;
  std::vector<Socket> Sockets;  // only unlocked ones
  int Quality = 0;
  std::optional<save::Gear> Gear;
  KEYED_MEMBERS(("stp", Type), ("soc", Sockets), ("qlt", Quality), ("ger", Gear))
};

struct GemStat {
  int Type = 0, Level = 0;
  int Attempts = 0;  // failed upgrades of such a gem since the last success
  KEYED_MEMBERS(("typ", Type), ("lvl", Level), ("atp", Attempts))
};

struct Stash {
  std::vector<Slot> Equipment;
  std::vector<Item> Inventory;  // only gear; anything else is skipped
  std::vector<Item> Resources, Consumables;
  int Capacity = 0;
  std::vector<int> Auto;  // what to do with found gear, by rarity
  std::vector<GemStat> GemStats;
  KEYED_MEMBERS(("eqp", Equipment), ("inv", Inventory), ("res", Resources), ("csb", Consumables), ("cap", Capacity),
                ("aut", Auto), ("gem", GemStats))
};

struct MarketOffer {
  std::string ID;
  bool Sold = false;
  int Currency = 0;
  float Discount = 0;
  save::Item Item;
  KEYED_MEMBERS(("iid", ID), ("sld", Sold), ("crs", Currency), ("dis", Discount), ("itm", Item))
};

struct MarketStock {
  int Soft = 0;  // the hero's gold
  int LuckCounter = 0;
  int64_t Timer = 0;  // when the market was last restocked
  std::vector<MarketOffer> Items;
  bool WasItemsViewedAfterFreeRefresh = false;
  KEYED_MEMBERS(("sft", Soft), ("lck", LuckCounter), ("tme", Timer), ("itm", Items),
                ("vwd", WasItemsViewedAfterFreeRefresh))
};

struct SpecialShop {
  std::vector<std::string> BoughtProductIDs;
  KEYED_MEMBERS(("bpr", BoughtProductIDs))
};

struct SpecialOffer {
  std::string ID;
  bool IsActive = false;
  int CooldownCount = 0;       // cooldowns that have begun
  bool ExpiredInGame = false;  // its time has ever been up during the game
  KEYED_MEMBERS(("oid", ID), ("act", IsActive), ("clc", CooldownCount), ("exp", ExpiredInGame))
};

struct SpecialOffers {
  std::vector<SpecialOffer> ViewedOffers;
  KEYED_MEMBERS(("vof", ViewedOffers))
};

struct DailyAdData {
  int ViewsCount = 0;
  int LastDayAdWatchedTag = 0;
  MEMBERS(ViewsCount, LastDayAdWatchedTag)
};

struct Hero {
  std::string Name;
  std::string ID;
  int SkillPoints = 0;
  std::vector<Skill> Skills;
  int64_t Experience = 0;
  std::string CompanionID;
  save::Progress Progress;
  save::Stash Stash;
  save::MarketStock Shop;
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
  int Level = 0;  // when it was saved, because the tables may have changed since; 0 in saves of earlier versions
  KEYED_MEMBERS(("nme", Name), ("cid", ID), ("skp", SkillPoints), ("sks", Skills), ("exp", Experience),
                ("com", CompanionID), ("prs", Progress), ("inv", Stash), ("shp", Shop), ("spc", SpecialShop),
                ("sof", SpecialOffers), ("ofl", Offline), ("lsl", LastSeenLevel), ("stg", TutorialStage),
                ("upd", LastUpdate), ("led", LastEntryDate), ("dec", DailyEntryCounter), ("eol", ExpOnCurrentLevel),
                ("dad", AdsData), ("lvl", Level))
};

// A pack that was bought during a promotion and contained more.
struct PromotedPurchase {
  std::string ProductID, PromotionID;
  int64_t EndOfDay = 0;  // on which it was bought, in Unix seconds
  KEYED_MEMBERS(("ProductID", ProductID), ("PromotionID", PromotionID), ("End", EndOfDay))
};

// Something the game server hasn't confirmed yet: the result of an arena fight, or tokens that were bought.
struct ArenaReport {
  std::string ID;
  int Hero = 0;  // class, as numbered by the server
  std::string Opponent;
  int Result = 0;
  int FightTokens = 0, RefreshTokens = 0;
  std::optional<std::string> Server;  // address of the only server that knows the opponent; empty if any server will do
  KEYED_MEMBERS(("rid", ID), ("her", Hero), ("opp", Opponent), ("res", Result), ("fgt", FightTokens),
                ("rfr", RefreshTokens), ("srv", Server))
};

struct PlayerSave {
  int64_t PlayerID = 0;
  std::string DeviceID;
  int Version = 0;
  std::vector<Hero> Characters;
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
  std::string ImportID;        // set by SaveProvider when it imports a file "Save"; otherwise empty
  KEYED_MEMBERS(("pid", PlayerID), ("did", DeviceID), ("ver", Version), ("chs", Characters), ("chr", CharacterSelected),
                ("hrd", Hard), ("ts", TutorialStep), ("te", TutorialEventPassed), ("ttr", TutorialStage),
                ("ttg", TutorialStageGlobal), ("raf", RateUs), ("led", LastEntryDate), ("dec", DailyEntryCounter),
                ("timers", PlayerTimers), ("upd", LastUpdate), ("grt", GrantedPurchases), ("prm", PromotedPurchases),
                ("sup", BeginnersPromotionEnd), ("grw", GrantedRewards), ("arn", ArenaReports), ("awx", AwayExperience),
                ("spn", Actions), ("tpr", Presents), ("imp", ImportID))
};

// The parts of a save that other classes read and change directly. Everything else belongs to model::Hero and
// model::Account, which have functions for it.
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
  KEYED_MEMBERS(("save", Save), ("purchases", Purchases))
};

}  // namespace model::save

template <>
struct engine::JsonForm<model::save::Item> {
  static void Read(const JsonValue& json, model::save::Item& item);
  static void Write(JsonWriter& json, const model::save::Item& item);
};

template <int kind>
struct engine::JsonForm<model::save::ItemKind<kind>> {
  static void Read(const JsonValue&, model::save::ItemKind<kind>&) {}  // already known
  static void Write(JsonWriter& json, const model::save::ItemKind<kind>&) { json.Integer(kind); }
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
