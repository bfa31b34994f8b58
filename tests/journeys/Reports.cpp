/*
 * Runs the game against a receiver that stores reports as files with one JSON object per line, and
 * checks what arrives there. A test writes the receiver's address into the data folder, restarts
 * the game so that it applies, plays, and then polls the files until an expected text appears.
 * Only after that are lines parsed and compared. The data folder outlives each restart, so tests
 * can also follow reports from one run of the game to the next.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <set>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/input/Application.h"
#include "game/account/SaveSync.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Shop.h"
#include "tests/bots/FightingBot.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/TestWebServer.h"

namespace {

// The fields that the tests look for in a line of a report.
struct Line {
  std::string event_name, user_id, new_state_id, boss_fight_result, transaction_type, parameters_json, action, location;
  int64_t timestamp = 0;
  int location_level = 0, amount = 0, sequence_number = 0;
  double time_offline = 0;  // seconds
  MEMBERS(event_name, user_id, new_state_id, boss_fight_result, transaction_type, parameters_json, action, location,
          timestamp, location_level, amount, sequence_number, time_offline)
};

// A game that sends its reports to somebody else's server.
struct Reports : Journey {
  // The data folder and the receiver are members, so they only exist once the base is constructed.
  // The game is therefore quit here before it changes to the new folder, and each test starts it
  // with Restart.
  Reports() : Journey({}) {
    Quit();
    UseData(data.path);
    create_directory(receiver.folder.path / "reports");
  }
  void TearDown() override { Quit(); }  // before its folder is deleted

  // Call this before Restart, as the tests do, so that the game starts with the address.
  void SendTo(const std::string& address) {
    engine::Files(data.path).Replace("services.xml",
                                     fmt::format("<services><Reports address=\"{}\"/></services>", address));
  }
  // A file that doesn't exist yet counts as empty, so conditions can search it before the first
  // report has arrived.
  std::string Text(const std::string& topic) const {
    const engine::Files files(receiver.folder.path / "reports");
    return files.Exists(topic) ? files.Read(topic) : "";
  }
  std::vector<Line> Lines(const std::string& topic) const {
    std::vector<Line> lines;
    // The pieces from Split are views into this text, so it has to stay alive during the loop.
    const std::string text = Text(topic);
    for (const std::string_view line : engine::Split(text, '\n'))
      if (!line.empty()) lines.push_back(engine::FromJson<Line>(line));
    return lines;
  }
  // Waits in real time, because reports are sent by a thread of their own while the game stands still.
  static void WaitUntil(const std::function<bool()>& condition) {
    for (int tries = 0; !condition(); ++tries) {
      // Gives up after 3000 tries of 10 ms, about 30 seconds. A failed assertion only leaves this
      // function, and the test itself goes on.
      ASSERT_LT(tries, 3000);
      usleep(10'000);
    }
  }

  TempFolder data;
  ServerProcess receiver;
};

// Files of the receiver. Their names don't depend on the version of the game.
constexpr const char *events = "qir_1.4.jsonl", *actions = "qir_1.4_actions.jsonl", *errors = "qir_1.4_errors.jsonl";

// Returns a reference into the vector, so callers that keep it must keep the vector too. A missing
// report throws, which ends the test, so a call whose result is ignored is still a check.
template <class Condition>
const Line& First(const std::vector<Line>& lines, Condition condition) {
  const auto found = std::ranges::find_if(lines, condition);
  if (found == lines.end()) throw std::runtime_error("No matching report");
  return *found;
}

}  // namespace

TEST_F(Reports, ReportsIncludeTheDungeonsDurationAndPurchases) {
  SendTo(receiver.Address());
  Restart();
  AcceptLegalDocuments();
  EnterLocation();
  const double start = engine::Time::RealNow();
  // The bot fights in place of a player, because the report on the boss has to come from a real
  // victory.
  FightingBot bot;
  PlayUntil("victory", 1800, [&] {
    bot.Update();
    return State() == "BossVictoryState";
  });
  const double duration = engine::Time::RealNow() - start;

  auto& shop = app::Session<shop::Shop>();
  // Enough gold for whatever the market offers, so that the purchase can't fail for lack of it.
  Hero().ChangeGold(1'000'000, "gift");
  const auto& goods = shop.market.GetProducts();
  const auto costsGold = [](const model::MarketOffer& offer) { return offer.currency == config::CurrencyEnum::Soft; };
  while (std::ranges::none_of(goods, costsGold)) shop.market.ReplaceItems();
  const auto offer = std::ranges::find_if(goods, costsGold);
  // Copied before the purchase, so that the comparison at the end doesn't depend on what buying
  // does to the offer.
  const std::string product = offer->id;
  const int price = offer->LowestPrice();
  shop.Buy(*offer);
  shop.Buy(shop.GetCrystalPacks().back());  // more expensive than the store's allowance
  Play(1);
  // The declined payment has to show up among the errors, apart from the reports on successful
  // purchases.
  WaitUntil([&] { return Text(errors).find("PaymentDeclined") != std::string::npos; });
  // Both secrets are copied from the running game, since the search for them comes after the
  // restart.
  const online::PlayerId player = *app::App::Service<account::SaveSync>().Player();
  const std::string key = app::App::Service<online::NetworkClient>().key;
  Restart();
  Play(1);
  WaitUntil([&] { return Text(events).find("in_game_payment") != std::string::npos; });

  const auto reports = Lines(events);
  const Line& entered = First(reports, [](const Line& line) { return line.new_state_id == "GameState"; });
  const Line& won = First(reports, [](const Line& line) { return line.boss_fight_result == "won"; });
  // The timestamps must be as far apart as the fight took in real time, give or take 5 seconds.
  EXPECT_NEAR(static_cast<double>(won.timestamp - entered.timestamp), duration, 5);
  EXPECT_EQ(entered.user_id, player.id) << "known since the registration, which was in the same session";
  EXPECT_EQ(won.location_level, 1);
  const Line& bought = First(reports, [](const Line& line) { return line.transaction_type == "in_game_payment"; });
  EXPECT_EQ(bought.event_name, "expense");
  EXPECT_EQ(bought.parameters_json, product);
  EXPECT_EQ(bought.amount, price);
  EXPECT_THAT(Text(actions), testing::HasSubstr("action_boss_lost"));  // the boss lost, so the player won
  EXPECT_THAT(Text(actions), testing::HasSubstr("add_experience"));

  // An empty string is found in every text, so the search below would fail for no good reason.
  ASSERT_FALSE(player.secret.empty() || key.empty());
  const std::string heroesInASave = "\"chs";
  // Looks through whatever the receiver stored, including files that no other check reads.
  for (const auto& file : std::filesystem::directory_iterator(receiver.folder.path / "reports")) {
    const std::string text = Text(file.path().filename());
    for (const std::string& hidden : {player.secret, key, heroesInASave})
      EXPECT_EQ(text.find(hidden), std::string::npos) << file.path();
  }
}

// The hero was in a dungeon, but the player is in the Hall when they get the loot.
TEST_F(Reports, LootFromTheTimeAwayIsReportedWithItsDungeonAndTime) {
  SendTo(receiver.Address());
  Restart();
  AcceptLegalDocuments();
  EnterLocation();
  // Copied while the hero is still in the dungeon, as the next start leads to the Hall.
  const std::string dungeon = app::App::Game().Location()->id;
  Quit();
  constexpr std::chrono::hours timeAway(20);  // the hero is paid for less
  // The clock moves while the game is closed, so the next start finds that 20 hours have passed.
  SetDate(engine::DateTime::UtcNow() + timeAway);
  Restart();
  EnterHall();
  Quit();  // sends the reports

  std::set<std::string> gains;
  WaitUntil([&] { return Text(actions).find("offline_loot") != std::string::npos; });
  for (const Line& line : Lines(actions)) {
    if (line.action != "offline_loot") continue;
    gains.insert(line.event_name);
    EXPECT_EQ(line.location, dungeon) << line.event_name;
    // 20 hours are 72000 seconds. The report must state this time rather than the shorter one that
    // is paid, with a minute to spare for quitting and restarting.
    EXPECT_NEAR(line.time_offline, engine::TotalSeconds(timeAway), 60) << line.event_name;
  }
  EXPECT_THAT(gains, testing::IsSupersetOf({"add_gold", "add_experience", "add_gear"}));
}

// Loot is only reported once a minute.
TEST_F(Reports, NoLootIsMissingAfterAChangeOfHeroes) {
  SendTo(receiver.Address());
  Restart();
  AcceptLegalDocuments();
  EnterHall();
  Hero().ChangeGold(1234, "loot");
  // Leaves the hero long before the minute is over, so the gold is still waiting to be reported.
  app::App::FSM().Event(app::Event::Reload);
  WaitForState("CharacterSelectionState");
  engine::Application::Pause(true);  // sends the reports

  WaitUntil([&] {
    const std::string text = Text(events);
    // The selection must come after the reload, as it may also appear earlier in the file. While
    // there is no ReloadingState, the inner search gives npos, and a search from there finds
    // nothing, so the waiting goes on.
    return text.find("CharacterSelectionState", text.find("ReloadingState")) != std::string::npos;
  });
  const auto reports = Lines(events);
  EXPECT_EQ(First(reports, [](const Line& line) { return line.transaction_type == "loot"; }).amount, 1234);
  std::set<int> numbers;
  // Inserting a number that is already in the set fails, which reveals a report that was sent
  // twice.
  for (const Line& line : reports) EXPECT_TRUE(numbers.insert(line.sequence_number).second) << line.sequence_number;
}

TEST_F(Reports, NothingIsSentBeforeTheLegalDocumentsAreAccepted) {
  SendTo(receiver.Address());
  EnableTutorial();
  Restart();
  // The documents are refused here, and accepted only further down.
  AcceptLegalDocuments(false);
  WaitForState("CharacterSelectionState");
  Play(1);
  // A second start could send what the first one had kept, so the folder is checked after both.
  Restart();
  WaitForState("CharacterSelectionState");
  Play(1);
  EXPECT_TRUE(is_empty(receiver.folder.path / "reports"));

  AcceptLegalDocuments();
  Restart();
  Play(1);
  WaitUntil([&] { return Text(events).find("install") != std::string::npos; });
  WaitUntil([&] { return Text(actions).find("tutorial_change_state") != std::string::npos; });
  // Throws if the state is missing from the reports, so the result isn't needed.
  First(Lines(events), [](const Line& line) { return line.new_state_id == "CharacterCreation.GreetingsState"; });
}

TEST_F(Reports, UnsentReportsSurviveAKilledGame) {
  // This server accepts connections but never answers, so the game can't consider a report
  // delivered.
  TestWebServer silent([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);  // blocks until the client disconnects
  });
  SendTo(silent.url);
  Restart();
  AcceptLegalDocuments();
  Quit();
  const std::string program = engine::ContentFolder().parent_path() / "buried_king";
  // The game runs as a process of its own, since killing it would otherwise end the test as well.
  const pid_t game = fork();
  if (game == 0) {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    execl(program.c_str(), program.c_str(), "--data", data.path.c_str(), nullptr);
    // Only reached if the program can't be started. The child must not go on with the test or run
    // the cleanup of its parent.
    _exit(127);
  }
  const engine::Files files(data.path);
  constexpr const char* buffer = "eventsbuffer.log";
  // Kills the game only when a request is under way and the buffer on the disk contains the state
  // that is looked for later.
  WaitUntil([&] {
    return !silent.Requests().empty() && files.Exists(buffer) &&
           files.Read(buffer).find("CharacterSelectionState") != std::string::npos;
  });
  // SIGKILL can't be handled, so the game has no chance to save anything at the end.
  kill(game, SIGKILL);
  // Once the process is gone, the file can't change any more while it is read.
  waitpid(game, nullptr, 0);
  const std::string buffered = files.Read(buffer);
  int count = 0;
  // Moves on by one character after each match. Otherwise, the search would find the same one
  // forever.
  for (size_t at = 0; (at = buffered.find("sequence_number", at)) != std::string::npos; ++at) ++count;

  SendTo(receiver.Address());
  Restart();
  Play(1);
  WaitUntil([&] { return Text(events).find("CharacterSelectionState") != std::string::npos; });
  const auto reports = Lines(events);
  // The reports from the buffer must arrive first, complete and in order: if 3 were buffered, the
  // first three lines have the numbers 1, 2 and 3. If fewer arrived, at() throws.
  for (int i = 0; i < count; ++i) EXPECT_EQ(reports.at(static_cast<size_t>(i)).sequence_number, i + 1);
}

TEST_F(Reports, NoReportsAreStoredWithoutAReceiver) {
  // Leaves a buffer from earlier on the disk. Since no address is set, the game has to remove it
  // and mustn't write a new one during a minute of play.
  engine::Files(data.path).Replace("eventsbuffer.log", "{}\n");
  Restart();
  AcceptLegalDocuments();
  EnterLocation();
  Play(60);
  Quit();
  EXPECT_FALSE(engine::Files(data.path).Exists("eventsbuffer.log"));
}
