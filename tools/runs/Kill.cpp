#include "tools/runs/Kill.h"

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
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "game/ui/windows/GuiManager.h"
#include "services/Store.h"
#include "tests/support/CuriousPlayer.h"
#include "tests/support/NewPlayer.h"
#include "tools/runs/Damage.h"
#include "tools/runs/Processes.h"

namespace runs {

namespace {

constexpr double mostLost = 3.1;  // seconds, if no result screen was shown
constexpr int level = 40;         // everything is unlocked by then

// The state of the account at some moment, noted down before the program is killed.
struct Moment {
  double time = 0;
  size_t account = 0;  // hash of the save
  int64_t experience = 0;
  bool isShown = false;
};

Moment Note(model::save::PlayerSave account) {
  Moment moment{.time = engine::Time::RealNow()};
  for (auto& hero : account.Characters) {
    moment.experience += hero.Experience;
    hero.LastUpdate = {};  // changes even when nothing happens
  }
  moment.account = std::hash<std::string>()(engine::ToJson(account));
  return moment;
}

model::save::PlayerSave Read(const std::string& text) {
  return text.empty() ? model::save::PlayerSave() : engine::FromJson<model::save::LocalPlayerSave>(text).Save;
}

std::string Stored(const engine::Settings& settings) {
  return settings.Get(savedAccount);
}

// Notes down the state of the account at the end of each frame.
class Diary {
 public:
  explicit Diary(const std::filesystem::path& notes) : file(notes) {}

  void Write() {
    if (!app::App::HasGame() || app::App::Data().Player().Characters().empty()) return;
    const std::string now = ShownResult();
    const bool isNew = !now.empty() && now != shown;
    shown = now;
    // Some saves are written in the middle of a frame, before everything in it has happened.
    const std::string stored = Stored(engine::Settings::Current());
    if (stored != lastStored || isNew) Add(Note(Read(stored)), isNew);
    lastStored = stored;
    if (app::App::Data().Context().isChanged) Add(Note(app::App::Data().Player().Write()), false);
  }

 private:
  static std::string ShownResult() {
    const std::string state = app::App::FSM().StateName();
    if (state.ends_with("VictoryState") || state.starts_with("DefeatedBy") || state.ends_with("BlitzState"))
      return state;
    const ui::GuiManager* gui = app::App::Game().Gui();
    const ui::Window* top = gui ? gui->Top() : nullptr;
    return top && top->Owner().Name() == "OfflineProgressView" ? top->Owner().Name() : "";
  }

  void Add(const Moment& moment, bool isShown) {
    if (moment.account == last && !isShown) return;
    file << moment.time << ' ' << moment.account << ' ' << moment.experience << ' ' << isShown << std::endl;
    last = moment.account;
  }

  std::ofstream file;
  std::string shown, lastStored;
  size_t last = 0;
};

// Counts the program's own CPU time, so the load on the machine doesn't matter.
void KillAfter(double seconds) {
  sigevent event{};
  event.sigev_notify = SIGEV_SIGNAL;
  event.sigev_signo = SIGKILL;
  timer_t timer;
  const auto whole = static_cast<time_t>(seconds);
  const itimerspec once{{}, {whole, static_cast<long>((seconds - static_cast<double>(whole)) * 1e9)}};
  if (timer_create(CLOCK_PROCESS_CPUTIME_ID, &event, &timer) != 0 || timer_settime(timer, 0, &once, nullptr) != 0)
    throw std::runtime_error("Can't create a timer");
}

// For when the game server hasn't replied.
void AskAgain(PlayedGame& game) {
  const engine::Object* button = engine::FindShown("Panel/Reconnect");
  if (button && engine::Interface::Current().CanPress(*button)) game.Tap(*button);
}

void Enter(PlayedGame& game) {
  game.PlayUntil("choice or hall", 600, [&game] {
    AskAgain(game);
    return PlayedGame::State() == "CharacterSelectionState" || app::App::HasGame();
  });
}

void Learn(PlayedGame& game) {
  game.TakeLessons();
  Enter(game);
  NewPlayer player(game);
  player.Patience = 600;  // some fights are long
  player.OnTurn = [&game] { AskAgain(game); };
  if (!app::App::HasGame()) player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("TutorialEnded");
}

[[noreturn]] void PlayUntilKilled(const Options& options, const std::filesystem::path& notes, bool takesLessons) {
  PlayedGame game(options);
  Diary diary(notes);
  game.OnFrame = [&diary] {
    if (auto* store = app::App::Services().Find<services::LocalStore>()) store->Allowance = 10'000;
    diary.Write();
  };
  if (takesLessons)
    Learn(game);
  else if (Stored(engine::Settings::Current()).empty())
    game.Reach(level);
  CuriousPlayer player(game, *options.seed);
  player.FightFor = 20;
  while (true) player.Play(1);
}

std::vector<Moment> ReadNotes(const std::filesystem::path& notes) {
  std::ifstream file(notes);
  std::vector<Moment> moments;
  for (Moment moment; file >> moment.time >> moment.account >> moment.experience >> moment.isShown;)
    moments.push_back(moment);
  return moments;
}

// Returns the seconds between the saved state and the last one noted. A save that isn't among them is from the last
// frame.
double Compare(const std::vector<Moment>& moments, const Moment& kept) {
  const bool isKnown = std::ranges::find(moments, kept.account, &Moment::account) != moments.end();
  if (!isKnown && kept.experience >= moments.back().experience) return 0;
  size_t next = moments.size();  // the first state that was lost
  while (next > 0 && moments[next - 1].account != kept.account) {
    if (moments[next - 1].isShown) throw std::runtime_error("something that a result screen has shown was lost");
    --next;
  }
  const double lost = next == moments.size() ? 0 : moments.back().time - moments[next].time;
  if (lost > mostLost) throw std::runtime_error(fmt::format("{:.1f} s were lost", lost));
  return lost;
}

// Checks that the player receives everything they have paid for in the store.
class Receipts {
 public:
  explicit Receipts(const std::filesystem::path& data) : files(data) {}

  void Look(const std::string& save) {
    if (save.empty()) return;
    for (const auto& purchase : services::LocalStore(files, {}).Waiting()) paid.insert(purchase.Id);
    const auto granted = Read(save).GrantedPurchases;
    const std::set<std::string> known(granted.begin(), granted.end());
    if (known.size() != granted.size()) throw std::runtime_error("a purchase was delivered twice");
    if (!std::ranges::includes(known, given)) throw std::runtime_error("a purchase was taken back");
    given = known;
  }
  void ExpectAllGiven() const {
    if (!std::ranges::includes(given, paid)) throw std::runtime_error("a purchase was paid for, but never delivered");
  }
  size_t Count() const { return given.size(); }

 private:
  const engine::Files files;
  std::set<std::string> paid, given;
};

// Ends when the program is killed.
void PlayOneLife(Options options, const std::filesystem::path& notes, bool takesLessons, engine::Random& random) {
  const double lifetime = 0.1 + 1.5 * random.NextDouble();
  options.seed = random.Next();
  const int end = InProcess([&] {
    KillAfter(lifetime);
    PlayUntilKilled(options, notes, takesLessons);
  });
  if (!WIFSIGNALED(end) || WTERMSIG(end) != SIGKILL) throw std::runtime_error("the game ended by itself");
}

void PlayInPeace(const Options& options, bool takesLessons) {
  const int end = InProcess([&] {
    PlayedGame game(options);
    if (takesLessons) {
      Learn(game);
      game.StartAgain();  // the tutorial may have ended on the tower's next floor
    }
    Enter(game);
    game.EnterHall();  // via hero selection, if the program never lived long enough to get there
    game.Play(1);
  });
  if (end != 0) throw std::runtime_error("the game no longer starts");
}

}  // namespace

std::string KillAndGoOn(int seed, int kills, const std::string& server) {
  const TempFolder folder;
  const std::filesystem::path data = folder.path / "data", notes = folder.path / "notes";
  const Options options{.offscreen = true, .data = data, .server = server};
  setenv("TMPDIR", folder.path.c_str(), true);  // for files that killed processes leave behind
  const bool takesLessons = seed % 2 == 0;
  engine::Random random(seed);
  Receipts receipts(data);
  Moment before;
  double longest = 0;
  size_t moments = 0;
  for (int i = 0; i < kills; ++i) {
    std::filesystem::remove(notes);
    PlayOneLife(options, notes, takesLessons, random);
    const std::string save = Stored(engine::Settings(data));
    std::vector<Moment> noted = ReadNotes(notes);
    moments += noted.size();
    noted.insert(noted.begin(), before);
    before = Note(Read(save));
    before.time = 0;
    longest = std::max(longest, Compare(noted, before));
    receipts.Look(save);
  }
  PlayInPeace(options, takesLessons);
  receipts.Look(Stored(engine::Settings(data)));
  receipts.ExpectAllGiven();
  return fmt::format("seed {}: killed {} times in {} moments, at most {:.1f} s lost, {} purchases delivered", seed,
                     kills, moments, longest, receipts.Count());
}

}  // namespace runs
