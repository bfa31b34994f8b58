#include "tools/runs/Kill.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <fstream>
#include <thread>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/app/App.h"
#include "game/flow/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

namespace runs {

namespace {

constexpr double mostLost = 3.1;  // seconds, when no result screen was there

// The account at the end of a frame, as the player who is about to be killed notes it down.
struct Moment {
  double time = 0;
  size_t account = 0;  // a hash of the save
  int64_t experience = 0;
  bool isShown = false;
};

Moment Note(const std::string& text) {
  Moment moment{.time = engine::Time::RealNow()};
  auto kept = engine::FromJson<model::save::LocalPlayerSave>(text);
  for (auto& hero : kept.Save.Characters) {
    moment.experience += hero.Experience;
    hero.LastUpdate = {};  // which goes on while nothing happens
  }
  moment.account = std::hash<std::string>()(engine::ToJson(kept));
  return moment;
}

std::string Stored(const engine::Settings& settings) {
  return settings.Get("local_player_save");
}

bool IsResult(const std::string& state) {
  return state.ends_with("VictoryState") || state.starts_with("DefeatedBy");
}

void GoOn(const std::string& state) {
  if (IsResult(state))
    app::App::FSM().Event(state.ends_with("VictoryState") ? flow::events::VictoryNext : flow::events::DefeatResume);
}

[[noreturn]] void PlayUntilKilled(const std::filesystem::path& data, int seed, const std::filesystem::path& notes) {
  std::ofstream file(notes);
  PlayedGame game({.offscreen = true, .seed = seed, .data = data});
  game.EnterLocation();
  ScriptedPlayer player;
  std::string state;
  size_t last = 0;
  while (true) {
    if (state == "GameState") player.Play();
    game.Frame();
    const bool isNew = state != app::App::FSM().StateName();
    state = app::App::FSM().StateName();
    const bool isShown = isNew && IsResult(state);
    // What a result shows was written in the middle of the frame, before others had done their part in it.
    const Moment now = Note(isShown ? Stored(engine::Settings::Current())
                                    : engine::ToJson(model::save::LocalPlayerSave{app::App::Data().Player().Write()}));
    if (now.account != last || isShown)
      file << now.time << ' ' << now.account << ' ' << now.experience << ' ' << isShown << std::endl;
    last = now.account;
    if (isShown) game.Play(1);
    GoOn(state);
  }
}

std::vector<Moment> ReadNotes(const std::filesystem::path& notes) {
  std::ifstream file(notes);
  std::vector<Moment> moments;
  for (Moment moment; file >> moment.time >> moment.account >> moment.experience >> moment.isShown;)
    moments.push_back(moment);
  return moments;
}

// The seconds between the moment that was kept and the last one. A save that nobody has noted is of the last frame.
double Compare(const std::vector<Moment>& moments, const std::string& text) {
  if (moments.empty()) return 0;
  const Moment kept = text.empty() ? Moment{} : Note(text);
  const bool isKnown = std::ranges::find(moments, kept.account, &Moment::account) != moments.end();
  if (!isKnown && kept.experience >= moments.back().experience) return 0;
  size_t next = moments.size();  // the first that was lost
  while (next > 0 && moments[next - 1].account != kept.account) {
    if (moments[next - 1].isShown) throw std::runtime_error("what a result screen has shown is lost");
    --next;
  }
  const double lost = next == moments.size() ? 0 : moments.back().time - moments[next].time;
  if (lost > mostLost) throw std::runtime_error(fmt::format("{:.1f} s are lost", lost));
  return lost;
}

}  // namespace

std::string KillAndGoOn(int seed, int kills) {
  const TempFolder folder;
  const std::filesystem::path data = folder.path / "data", notes = folder.path / "notes";
  engine::Random random(seed);
  double longest = 0;
  size_t moments = 0;
  for (int i = 0; i < kills; ++i) {
    const pid_t player = fork();
    if (player < 0) throw std::runtime_error("There is no process left");  // -1 would kill everybody's
    if (player == 0) PlayUntilKilled(data, random.Next(), notes);
    std::this_thread::sleep_for(std::chrono::duration<double>(0.3 + 2 * random.NextDouble()));
    kill(player, SIGKILL);
    waitpid(player, nullptr, 0);

    const engine::Settings settings(data);
    const std::vector<Moment> noted = ReadNotes(notes);
    longest = std::max(longest, Compare(noted, Stored(settings)));
    moments += noted.size();
  }
  return fmt::format("seed {}: killed {} times in {} moments, at most {:.1f} s lost", seed, kills, moments, longest);
}

}  // namespace runs
