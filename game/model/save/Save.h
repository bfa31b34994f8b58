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
  ItemKind<0> kind;
  std::string id;
  std::vector<float> attributes;  // weight of each attribute; may be empty
  int rarity = 0;
  KEYED_MEMBERS(("itp", kind), ("iid", id), ("stw", attributes), ("rty", rarity))
};

struct Resource {
  ItemKind<1> kind;
  int type = 0, rarity = 0, stack = 0;
  KEYED_MEMBERS(("itp", kind), ("tpe", type), ("rty", rarity), ("cnt", stack))
};

struct Frame {
  ItemKind<2> kind;
  int slot = 0, rarity = 0, stack = 0;
  KEYED_MEMBERS(("itp", kind), ("slt", slot), ("rty", rarity), ("cnt", stack))
};

struct Gem {
  ItemKind<3> kind;
  int attribute = 0, level = 0, stack = 0;
  KEYED_MEMBERS(("itp", kind), ("art", attribute), ("lvl", level), ("cnt", stack))
};

struct Token {
  ItemKind<4> kind;
  int type = 0, stack = 0;
  KEYED_MEMBERS(("itp", kind), ("tpe", type), ("cnt", stack))
};

template <int number>
struct Currency {
  ItemKind<number> kind;
  int amount = 0;
  KEYED_MEMBERS(("itp", kind), ("amo", amount))
};

struct Skill {
  std::string id;
  int level = 0;
  int index = 0;  // the skill button, 0 to 2; -1 if not equipped
  KEYED_MEMBERS(("sid", id), ("lvl", level), ("ind", index))
};

struct Dungeon {
  int max = 0, current = 0;
  int64_t timer = 0;
  KEYED_MEMBERS(("max", max), ("cur", current), ("tme", timer))
};

struct Tower {
  int maxUnlocked = 0, maxCompleted = 0;  // floors; -1 if none
  int64_t timer = 0;                      // when the last token was gained
  KEYED_MEMBERS(("unl", maxUnlocked), ("cmp", maxCompleted), ("tme", timer))
};

// Not used by the game. Kept as raw JSON, so that it survives in the save.
struct Award {
  std::string json;
};

struct FortuneWheelDto {
  std::vector<Award> awards;
  bool firstTime = false;
  int freeRollsRemaining = 0;
  int lastUpdatedDayTag = 0;
  KEYED_MEMBERS(("awr", awards), ("fst", firstTime), ("frr", freeRollsRemaining), ("udt", lastUpdatedDayTag))
};

struct InvasionPortalsBossInfo {
  std::string id;
  int level = 0, levelDelta = 0;
  int status = 0;
  int remainingTries = 0;
  std::vector<Item> reward;
  bool rewardTaken = false;
  KEYED_MEMBERS(("bid", id), ("lvl", level), ("lvd", levelDelta), ("sts", status), ("rmt", remainingTries),
                ("rwd", reward), ("rwt", rewardTaken))
};

struct InvasionPortals {
  std::vector<InvasionPortalsBossInfo> bosses;
  int64_t bossesGenerationDate = 0;  // ticks
  int victoryStreak = 0;
  bool hasUnseenBosses = false;
  KEYED_MEMBERS(("bos", bosses), ("bgd", bossesGenerationDate), ("vis", victoryStreak), ("hub", hasUnseenBosses))
};

// How much of a daily quest is done, and how much of that was paid.
struct Quest {
  int id = 0;
  int complete = 0, claimed = 0;
  KEYED_MEMBERS(("qid", id), ("cmp", complete), ("clm", claimed))
};

// How many levels of an achievement were paid, and how many more were reached but not claimed yet.
struct Achievement {
  int id = 0;
  int paid = 0, unclaimed = 0;
  KEYED_MEMBERS(("qid", id), ("cmp", paid), ("clm", unclaimed))
};

// A hero's arena tokens of one kind; see model/modes/ArenaTokens.h. The game server stores them in the same format.
struct ArenaTokens {
  int count = 0;
  int64_t since = 0;  // when the wait for the next free tokens began; 0 in saves of earlier versions and of new heroes
  MEMBERS(count, since)
};

struct Progress {
  Dungeon dungeon;  // indices in the dungeon table; call Hero::SetCurrentDungeon to change them
  int lastEnteredDungeon = 0;
  std::optional<Dungeon> towerObsolete;  // only read if `tower` is empty
  std::optional<FortuneWheelDto> fortuneWheelDto;
  std::optional<Tower> tower;
  Dungeon maze;
  std::optional<InvasionPortals> invasionPortals;
  std::vector<Quest> daily;
  std::vector<Achievement> achievements;
  ArenaTokens fightTokens, refreshTokens;
  // What the game server needs to know about the hero's arena, such as their stars. Only the server reads this text. It
  // is empty if the hero has never been there, and nullopt in saves of earlier versions.
  std::optional<std::string> arena;
  KEYED_MEMBERS(("dun", dungeon), ("ldn", lastEnteredDungeon), ("tow", towerObsolete), ("wof", fortuneWheelDto),
                ("twr", tower), ("mze", maze), ("inv", invasionPortals), ("dly", daily), ("ach", achievements),
                ("aft", fightTokens), ("art", refreshTokens), ("arn", arena))
};

struct Socket {
  std::optional<Gem> gem;
  KEYED_MEMBERS(("gem", gem))
};

struct Slot {
  int type = 0;
  std::vector<Socket> sockets;  // only unlocked ones
  int quality = 0;
  std::optional<Gear> gear;
  KEYED_MEMBERS(("stp", type), ("soc", sockets), ("qlt", quality), ("ger", gear))
};

struct GemStat {
  int type = 0, level = 0;
  int attempts = 0;  // failed upgrades of such a gem since the last success
  KEYED_MEMBERS(("typ", type), ("lvl", level), ("atp", attempts))
};

struct Stash {
  std::vector<Slot> equipment;
  std::vector<Item> inventory;  // only gear; anything else is skipped
  std::vector<Item> resources, consumables;
  int capacity = 0;
  std::vector<int> autoOperations;  // what to do with found gear, by rarity
  std::vector<GemStat> gemStats;
  KEYED_MEMBERS(("eqp", equipment), ("inv", inventory), ("res", resources), ("csb", consumables), ("cap", capacity),
                ("aut", autoOperations), ("gem", gemStats))
};

struct MarketOffer {
  std::string id;
  bool sold = false;
  int currency = 0;
  float discount = 0;
  Item item;
  KEYED_MEMBERS(("iid", id), ("sld", sold), ("crs", currency), ("dis", discount), ("itm", item))
};

struct MarketStock {
  int soft = 0;  // the hero's gold
  int luckCounter = 0;
  int64_t timer = 0;  // when the market was last restocked
  std::vector<MarketOffer> items;
  bool wasItemsViewedAfterFreeRefresh = false;
  KEYED_MEMBERS(("sft", soft), ("lck", luckCounter), ("tme", timer), ("itm", items),
                ("vwd", wasItemsViewedAfterFreeRefresh))
};

struct SpecialShop {
  std::vector<std::string> boughtProductIDs;
  KEYED_MEMBERS(("bpr", boughtProductIDs))
};

struct SpecialOffer {
  std::string id;
  bool isActive = false;
  int cooldownCount = 0;       // cooldowns that have begun
  bool expiredInGame = false;  // its time has ever been up during the game
  KEYED_MEMBERS(("oid", id), ("act", isActive), ("clc", cooldownCount), ("exp", expiredInGame))
};

struct SpecialOffers {
  std::vector<SpecialOffer> viewedOffers;
  KEYED_MEMBERS(("vof", viewedOffers))
};

struct DailyAdData {
  int ViewsCount = 0;
  int LastDayAdWatchedTag = 0;
  MEMBERS(ViewsCount, LastDayAdWatchedTag)
};

// See model::Rolls
struct Rolls {
  int seed = 0;                                   // random for each hero; 0 in saves of earlier versions
  engine::OrderedMap<std::string, int> attempts;  // how often the hero has made each of them
  KEYED_MEMBERS(("sed", seed), ("atp", attempts))
};

struct Hero {
  std::string name;
  std::string id;
  int skillPoints = 0;
  std::vector<Skill> skills;
  int64_t experience = 0;
  std::string companionID;
  Progress progress;
  Stash stash;
  MarketStock shop;
  std::optional<SpecialShop> specialShop;
  std::optional<SpecialOffers> specialOffers;
  int offline = 0;  // not used by the game
  int lastSeenLevel = 0;
  std::string tutorialStage;
  engine::DateTime lastUpdate;
  int64_t lastEntryDate = 0;  // ticks
  int dailyEntryCounter = 0;
  int64_t expOnCurrentLevel = 0;
  engine::OrderedMap<std::string, DailyAdData> adsData;  // by advertisement id
  int level = 0;  // when it was saved, because the tables may have changed since; 0 in saves of earlier versions
  Rolls rolls;
  // The part of `experience` that the hero has won while nobody played. From the rest, the game server estimates for
  // how long they were played.
  int64_t awayExperience = 0;
  int scrolls = 0;  // for the portal to the boss
  KEYED_MEMBERS(("nme", name), ("cid", id), ("skp", skillPoints), ("sks", skills), ("exp", experience),
                ("com", companionID), ("prs", progress), ("inv", stash), ("shp", shop), ("spc", specialShop),
                ("sof", specialOffers), ("ofl", offline), ("lsl", lastSeenLevel), ("stg", tutorialStage),
                ("upd", lastUpdate), ("led", lastEntryDate), ("dec", dailyEntryCounter), ("eol", expOnCurrentLevel),
                ("dad", adsData), ("lvl", level), ("rll", rolls), ("awx", awayExperience), ("scr", scrolls))
};

// A pack that was bought during a promotion and contained more.
struct PromotedPurchase {
  std::string ProductID, PromotionID;
  int64_t endOfDay = 0;  // on which it was bought, in Unix seconds
  KEYED_MEMBERS(("ProductID", ProductID), ("PromotionID", PromotionID), ("End", endOfDay))
};

// The result of an arena fight that the game server hasn't confirmed yet.
struct ArenaReport {
  std::string id;
  int hero = 0;  // class, as numbered by the server
  std::string opponent;
  int result = 0;
  std::string server;  // address of the only server that knows the opponent
  KEYED_MEMBERS(("rid", id), ("her", hero), ("opp", opponent), ("res", result), ("srv", server))
};

struct PlayerSave {
  int64_t playerID = 0;
  std::string deviceID;
  int version = 0;
  std::vector<Hero> characters;
  int characterSelected = 0;                      // -1 if none
  int hard = 0;                                   // crystals
  int tutorialStep = 0, tutorialEventPassed = 0;  // not used by the game
  std::optional<std::string> tutorialStage;       // old saves only; now stored with each hero
  std::string tutorialStageGlobal;
  bool rateUs = false;
  int64_t lastEntryDate = 0;  // old saves only, like `dailyEntryCounter`
  int dailyEntryCounter = 0;
  engine::OrderedMap<std::string, engine::DateTime> playerTimers;
  engine::DateTime lastUpdate;
  std::vector<std::string> grantedPurchases;  // ids of store purchases
  double spentInStore = 0;                    // on them; play money
  engine::DateTime firstAllowance;            // of play money
  std::vector<std::string> grantedRewards;    // ids of rewards from the game server
  std::vector<std::string> presents;          // reasons of those from the tutorial
  std::vector<PromotedPurchase> promotedPurchases;
  int64_t beginnersPromotionEnd = 0;  // Unix seconds; 0 if it has never run
  std::vector<ArenaReport> arenaReports;
  int64_t awayExperience = 0;  // of all heroes; only for earlier versions, which don't have it for each hero
  int actions = 0;             // how many deeds the player has done: see model::Deed
  std::string importID;        // set by SaveProvider when it imports a file "Save"; otherwise empty
  KEYED_MEMBERS(("pid", playerID), ("did", deviceID), ("ver", version), ("chs", characters), ("chr", characterSelected),
                ("hrd", hard), ("ts", tutorialStep), ("te", tutorialEventPassed), ("ttr", tutorialStage),
                ("ttg", tutorialStageGlobal), ("raf", rateUs), ("led", lastEntryDate), ("dec", dailyEntryCounter),
                ("timers", playerTimers), ("upd", lastUpdate), ("grt", grantedPurchases), ("prm", promotedPurchases),
                ("sup", beginnersPromotionEnd), ("grw", grantedRewards), ("arn", arenaReports), ("awx", awayExperience),
                ("spn", actions), ("tpr", presents), ("imp", importID), ("sst", spentInStore), ("alw", firstAllowance))
};

// The parts of a save that other classes read and change directly. Everything else belongs to model::Hero and
// model::Account, which have functions for it.
struct HeroRecord {
  Progress& progress;
  std::optional<SpecialShop>& specialShop;
  std::optional<SpecialOffers>& specialOffers;
  engine::OrderedMap<std::string, DailyAdData>& adsData;
  std::string& tutorialStage;
  engine::DateTime& lastUpdate;
  int64_t& awayExperience;
};
struct AccountRecord {
  std::string& tutorialStageGlobal;
  std::vector<std::string>& presents;
  bool& rateUs;
  std::vector<std::string>& grantedPurchases;
  double& spentInStore;
  engine::DateTime& firstAllowance;
  std::vector<std::string>& grantedRewards;
  std::vector<PromotedPurchase>& promotedPurchases;
  int64_t& beginnersPromotionEnd;
  std::vector<ArenaReport>& arenaReports;
  int& actions;
};

struct Nothing {};  // written as null, ignored when reading

// The record stored in the settings.
struct LocalPlayerSave {
  PlayerSave save;
  Nothing purchases;
  KEYED_MEMBERS(("save", save), ("purchases", purchases))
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
