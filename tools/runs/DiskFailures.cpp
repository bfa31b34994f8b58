/*
 * Checks that purchases survive a killed program and a full disk. TestDiskFailures first prepares
 * a player's files and counts the changes that a shopping trip makes to them. PlayWithFault then
 * repeats the trip on a fresh copy with a fault at one of these changes, and Check opens the
 * result in another process and compares what was paid with what was received. The games run in
 * processes of their own, so that a killed one doesn't end the test and the fault set by
 * Disk::Watch ends with its process.
 */
#include "tools/runs/DiskFailures.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <fstream>

#include "engine/data/Settings.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/shop/Shop.h"
#include "services/LocalStore.h"
#include "tests/bots/GameDriver.h"
#include "tools/runs/DamagedSaves.h"
#include "tools/runs/Disk.h"
#include "tools/runs/Processes.h"

namespace runs {

namespace {

namespace fs = std::filesystem;

constexpr double allowance = 10'000;
constexpr int level = 15;
constexpr const char* companion = "companion_moth";

// Both the purchases and the check afterwards come through here, so both set the same allowance,
// and both fail if the hero is below the level that Prepare gave them.
shop::Shop& GoToShop(GameDriver& game) {
  game.EnterLocation();
  model::Hero& hero = app::App::SavedGame().Hero();
  if (hero.Level() < level) throw std::runtime_error("the hero is lost");
  hero.UpdateLastSeenLevel();  // otherwise, special offers would wait until a popup for it is closed
  app::App::FSM().ChangeState(app::State::Menu);
  game.Play(0.5);
  auto& store = app::App::Service<services::LocalStore>();
  store.allowance = allowance;
  store.ask = nullptr;  // purchases need no confirmation
  return app::Session<shop::Shop>();
}

// The companion is bought between two equal crystal packs, so faults can hit either kind of
// product, and the second pack shows whether a repeated purchase is delivered as well.
void PlayAndBuy(const fs::path& data) {
  GameDriver game({.offscreen = true, .data = data});
  shop::Shop& shop = GoToShop(game);
  const auto buy = [&](const auto& what) {
    shop.Buy(what);
    game.Play(0.2);
  };
  buy(shop.GetCrystalPacks().front());
  buy(app::App::Service<config::Tables>().specialShopProducts.At(companion));
  buy(shop.GetCrystalPacks().front());
}

// An account saved by an older version, next to a poorer one in today's format.
void Prepare(const fs::path& data) {
  std::string old;
  {
    GameDriver game({.offscreen = true, .data = data});
    game.EnterLocation();
    model::Hero& hero = app::App::SavedGame().Hero();
    // One point above what the table lists for this level.
    hero.SetExperience(app::App::Service<config::Tables>().levelingExperience.At(level) + 1);
    old = engine::ToJson(app::App::SavedGame().Account().Write());
  }
  // The game has ended with the block above, so it can't overwrite these files any more. GoToShop
  // would find no hero of the right level if the game preferred this poorer account to the old
  // one.
  engine::Settings(data).Set(accountKey, R"({"save":{"hrd":0}})");
  engine::Files(data).Replace("Save", old);
}

// The player must have exactly what the store was paid for. They have no other crystals, and the companion is on offer.
void Check(const fs::path& data) {
  GameDriver game({.offscreen = true, .data = data});
  game.SetDate(engine::DateTime::UtcNow() + std::chrono::minutes(10));  // later than the game was played
  const shop::Shop& shop = GoToShop(game);
  model::Account& account = app::App::SavedGame().Account();
  const auto& store = app::App::Service<services::LocalStore>();
  const shop::CurrencyPack pack = shop.GetCrystalPacks().front();
  const auto& bought = account.SelectedHero().Record().specialShop->boughtProductIDs;
  const auto& moth = app::App::Service<config::Tables>().specialShopProducts.At(companion);
  // Turns crystals back into money. If a pack of 100 costs 5, then 200 crystals are worth 5 * 200
  // / 100 = 10.
  const double crystals = store.PriceOf(pack.id)->amount * account.Crystals() / pack.quantity;
  // Counts duplicates too, so a companion that was delivered twice for one payment makes the sums
  // differ.
  const double companions = moth.DiscountPriceUsd * static_cast<double>(std::ranges::count(bought, companion));
  const double paid = allowance - store.Balance(), received = crystals + companions;
  // Both directions fail: paid but not received, and received but not paid. The tolerance is for
  // rounding in the division.
  if (std::abs(paid - received) > 0.001)
    throw std::runtime_error(fmt::format("{:.2f} paid, {:.2f} received", paid, received));
  if (!store.PendingPurchases().empty()) throw std::runtime_error("the store still has undelivered purchases");
}

std::string PlayWithFault(const fs::path& prepared, Disk::Fault fault, int change) {
  const TempFolder folder;
  const fs::path data = folder.path / "data";
  // Set before the processes start, so that they inherit it.
  setenv("TMPDIR", folder.path.c_str(), true);  // for files that killed processes leave behind
  fs::copy(prepared, data);
  const std::string description =
      fmt::format("{} at change {}", fault == Disk::Fault::Stop ? "killed" : "full", change);
  const int end = RunInProcess([&] {
    Disk::Watch(data, fault, change);
    PlayAndBuy(data);
  });
  const bool wasKilled = WIFSIGNALED(end) && WTERMSIG(end) == SIGKILL;
  // Being killed is fine only if that was the fault to test. With a full disk, the game has to
  // keep running and end normally.
  if (end != 0 && !(wasKilled && fault == Disk::Fault::Stop))
    throw std::runtime_error(description + ": the game has failed");
  if (RunInProcess([&] { Check(data); }) != 0) throw std::runtime_error(description);
  return description;
}

}  // namespace

int TestDiskFailures(int count) {
  const TempFolder folder;
  const fs::path prepared = folder.path / "prepared", counted = folder.path / "counted", note = folder.path / "note";
  const auto countChanges = [&] {
    fs::copy(prepared, counted);
    Disk::Watch(counted);
    PlayAndBuy(counted);
    // The count exists only in the child process, so it goes to the parent through a file. That
    // file is outside the watched folder and isn't counted itself.
    std::ofstream(note) << Disk::Changes();
  };
  const bool hasFailed = RunInProcess([&] { Prepare(prepared); }) != 0 || RunInProcess(countChanges) != 0;
  // Stays 0 if the note can't be read, which counts as a failure below.
  int changes = 0;
  std::ifstream(note) >> changes;
  if (hasFailed || changes == 0) throw std::runtime_error("the game fails even without disk errors");
  fmt::print("{} changes\n", changes);
  count = std::min(count, changes);
  return RunInParallel(2 * count, [&](int index) {
    // Two runs in a row share a change, one for each fault. With 100 changes and a count of 10,
    // the indices 0 and 1 take change 1, 2 and 3 take change 11, and 18 and 19 take change 91. The
    // product is computed in 64 bits so that it can't overflow.
    const int change = 1 + static_cast<int>(static_cast<int64_t>(index / 2) * changes / count);
    return PlayWithFault(prepared, index % 2 ? Disk::Fault::Fill : Disk::Fault::Stop, change);
  });
}

}  // namespace runs
