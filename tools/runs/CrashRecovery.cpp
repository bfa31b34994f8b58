#include "tools/runs/CrashRecovery.h"

#include <fmt/format.h>
#include <sys/wait.h>

#include <algorithm>
#include <csignal>
#include <ctime>
#include <fstream>
#include <set>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/ui/windows/GuiManager.h"
#include "services/LocalStore.h"
#include "tests/bots/ExploringBot.h"
#include "tests/bots/TutorialBot.h"
#include "tools/runs/DamagedSaves.h"
#include "tools/runs/Processes.h"

namespace runs {

namespace {

constexpr double maxLoss = 3.1;  // seconds, if no result screen was shown
constexpr int level = 40;        // everything is unlocked by then

// The state of the account at one point in time, noted down before the program is killed.
struct AccountState {
  double time = 0;
  size_t hash = 0;  // of the save
  int64_t experience = 0;
  bool isShown = false;  // a result screen had just appeared, so this state must not be lost
};

AccountState StateOf(model::save::PlayerSave account) {
  AccountState state{.time = engine::Time::RealNow()};
  for (auto& hero : account.characters) {
    state.experience += hero.experience;
    hero.lastUpdate = {};  // changes even when nothing happens
  }
  state.hash = std::hash<std::string>()(engine::ToJson(account));
  return state;
}

model::save::PlayerSave Read(const std::string& text) {
  return text.empty() ? model::save::PlayerSave() : engine::FromJson<model::save::LocalPlayerSave>(text).save;
}

std::string StoredAccount(const engine::Settings& settings) {
  return settings.Get(accountKey);
}

// Notes down the state of the account at the end of each frame.
class AccountRecorder {
 public:
  explicit AccountRecorder(const std::filesystem::path& notes) : file(notes) {}

  void Write() {
    if (!app::App::HasGame() || app::App::SavedGame().Account().Heroes().empty()) return;
    const std::string result = ShownResult();
    const bool isNewResult = !result.empty() && result != lastResult;
    lastResult = result;
    // Some saves are written in the middle of a frame, before everything in it has happened.
    const std::string stored = StoredAccount(engine::Settings::Current());
    if (stored != lastStored || isNewResult) Add(StateOf(Read(stored)), isNewResult);
    lastStored = stored;
    if (app::App::SavedGame().Context().isChanged) Add(StateOf(app::App::SavedGame().Account().Write()), false);
  }

 private:
  static std::string ShownResult() {
    const std::string state = app::App::FSM().StateName();
    if (state.ends_with("VictoryState") || state.starts_with("DefeatedBy") || state.ends_with("BlitzState"))
      return state;
    const auto* gui = app::FindInSession<ui::GuiManager>();
    const ui::Window* top = gui ? gui->Top() : nullptr;
    return top && top->Owner().Name() == "OfflineProgressWindow" ? top->Owner().Name() : "";
  }

  void Add(const AccountState& state, bool isShown) {
    if (state.hash == lastHash && !isShown) return;
    file << state.time << ' ' << state.hash << ' ' << state.experience << ' ' << isShown << std::endl;
    lastHash = state.hash;
  }

  std::ofstream file;
  std::string lastResult, lastStored;
  size_t lastHash = 0;
};

// Counts the program's own CPU time, so the load on the machine doesn't matter.
void KillAfter(double seconds) {
  sigevent event{};
  event.sigev_notify = SIGEV_SIGNAL;
  event.sigev_signo = SIGKILL;
  timer_t timer;
  const auto wholeSeconds = static_cast<time_t>(seconds);
  const itimerspec once{{}, {wholeSeconds, static_cast<long>((seconds - static_cast<double>(wholeSeconds)) * 1e9)}};
  if (timer_create(CLOCK_PROCESS_CPUTIME_ID, &event, &timer) != 0 || timer_settime(timer, 0, &once, nullptr) != 0)
    throw std::runtime_error("Can't create a timer");
}

// Presses the button that appears if the game server hasn't replied.
void RetryConnection(GameDriver& game) {
  const engine::Object* button = engine::FindShown("Panel/Reconnect");
  if (button && engine::Interface::Current().CanPress(*button)) game.Tap(*button);
}

void Enter(GameDriver& game) {
  game.PlayUntil("choice or hall", 600, [&game] {
    RetryConnection(game);
    return GameDriver::State() == "CharacterSelectionState" || app::App::HasGame();
  });
}

void FinishTutorial(GameDriver& game) {
  game.EnableTutorial();
  Enter(game);
  TutorialBot bot(game);
  bot.stepTimeout = 600;  // some fights are long
  bot.beforeAction = [&game] { RetryConnection(game); };
  if (!app::App::HasGame()) bot.ChooseHero(config::PlayerClass::Drow);
  bot.PlayUntilStep("TutorialEnded");
}

[[noreturn]] void PlayUntilKilled(const Options& options, const std::filesystem::path& notes, bool playsTutorial) {
  GameDriver game(options);
  AccountRecorder recorder(notes);
  game.onFrame = [&recorder] {
    if (auto* store = app::App::Services().Find<services::LocalStore>()) store->allowance = 10'000;
    recorder.Write();
  };
  if (playsTutorial)
    FinishTutorial(game);
  else if (StoredAccount(engine::Settings::Current()).empty())
    game.LevelUpTo(level);
  ExploringBot bot(game, options.seed);
  bot.fightSeconds = 20;
  while (true) bot.Play(1);
}

std::vector<AccountState> ReadNotes(const std::filesystem::path& notes) {
  std::ifstream file(notes);
  std::vector<AccountState> states;
  for (AccountState state; file >> state.time >> state.hash >> state.experience >> state.isShown;)
    states.push_back(state);
  return states;
}

// Returns the seconds between the saved state and the last one noted. A save that isn't among them is from the last
// frame.
double Compare(const std::vector<AccountState>& states, const AccountState& saved) {
  const bool isKnown = std::ranges::find(states, saved.hash, &AccountState::hash) != states.end();
  if (!isKnown && saved.experience >= states.back().experience) return 0;
  size_t next = states.size();  // the first state that was lost
  while (next > 0 && states[next - 1].hash != saved.hash) {
    if (states[next - 1].isShown) throw std::runtime_error("something that a result screen has shown was lost");
    --next;
  }
  const double lost = next == states.size() ? 0 : states.back().time - states[next].time;
  if (lost > maxLoss) throw std::runtime_error(fmt::format("{:.1f} s were lost", lost));
  return lost;
}

// Checks that the player receives everything they have paid for in the store.
class Receipts {
 public:
  explicit Receipts(const std::filesystem::path& data) : files(data) {}

  void Check(const std::string& save) {
    if (save.empty()) return;
    for (const auto& purchase : services::LocalStore(files, {}, {}).PendingPurchases()) paid.insert(purchase.Id);
    const auto granted = Read(save).grantedPurchases;
    const std::set<std::string> uniqueIds(granted.begin(), granted.end());
    if (uniqueIds.size() != granted.size()) throw std::runtime_error("a purchase was delivered twice");
    if (!std::ranges::includes(uniqueIds, delivered)) throw std::runtime_error("a purchase was taken back");
    delivered = uniqueIds;
  }
  void ExpectAllDelivered() const {
    if (!std::ranges::includes(delivered, paid))
      throw std::runtime_error("a purchase was paid for, but never delivered");
  }
  size_t Count() const { return delivered.size(); }

 private:
  const engine::Files files;
  std::set<std::string> paid, delivered;
};

void PlayAndKill(Options options, const std::filesystem::path& notes, bool playsTutorial, engine::Random& random) {
  const double lifetime = 0.1 + 1.5 * random.NextDouble();
  options.seed = random.Next();
  const int end = RunInProcess([&] {
    KillAfter(lifetime);
    PlayUntilKilled(options, notes, playsTutorial);
  });
  if (!WIFSIGNALED(end) || WTERMSIG(end) != SIGKILL) throw std::runtime_error("the game ended by itself");
}

void PlayWithoutKill(const Options& options, bool playsTutorial) {
  const int end = RunInProcess([&] {
    GameDriver game(options);
    if (playsTutorial) {
      FinishTutorial(game);
      game.Restart();  // the tutorial may have ended on the tower's next floor
    }
    Enter(game);
    game.EnterHall();  // via hero selection, if the program never lived long enough to get there
    game.Play(1);
  });
  if (end != 0) throw std::runtime_error("the game no longer starts");
}

}  // namespace

std::string TestCrashRecovery(int seed, int kills, const std::string& server) {
  const TempFolder folder;
  const std::filesystem::path data = folder.path / "data", notes = folder.path / "notes";
  const Options options{.offscreen = true, .data = data, .server = server};
  setenv("TMPDIR", folder.path.c_str(), true);  // for files that killed processes leave behind
  const bool playsTutorial = seed % 2 == 0;
  engine::Random random(seed);
  Receipts receipts(data);
  AccountState lastSaved;
  double longestLoss = 0;
  size_t states = 0;
  for (int i = 0; i < kills; ++i) {
    std::filesystem::remove(notes);
    PlayAndKill(options, notes, playsTutorial, random);
    const std::string save = StoredAccount(engine::Settings(data));
    std::vector<AccountState> noted = ReadNotes(notes);
    states += noted.size();
    noted.insert(noted.begin(), lastSaved);
    lastSaved = StateOf(Read(save));
    lastSaved.time = 0;  // the next process starts its clock there
    longestLoss = std::max(longestLoss, Compare(noted, lastSaved));
    receipts.Check(save);
  }
  PlayWithoutKill(options, playsTutorial);
  receipts.Check(StoredAccount(engine::Settings(data)));
  receipts.ExpectAllDelivered();
  return fmt::format("seed {}: killed {} times, {} states compared, at most {:.1f} s lost, {} purchases delivered",
                     seed, kills, states, longestLoss, receipts.Count());
}

}  // namespace runs
