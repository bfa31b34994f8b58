/*
 * Runs an account against a real server object in the same process. Requests pass from the client
 * through the fake server to that object, and Play keeps client and world going so that answers
 * can arrive. The constructor registers, creates the account and its hero, and then opens the shop
 * and the rewards, which both work on the same saved game.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "game/account/Rewards.h"
#include "game/app/Gates.h"
#include "game/model/account/SavedGame.h"
#include "game/server/Server.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"

// A dwarf whose account is on a game server, with everything that is needed to receive its rewards.
struct ServerAccountFixture : testing::Test {
  explicit ServerAccountFixture(int level = 1) {
    // The server takes its time from the test's clock, so a change to context.now applies to both
    // sides.
    server.answer = [this](const services::Request& request) { return real.Handle(request, context.now); };
    const auto registered = client.Send<online::RegistrationResponse>("registration", online::RegistrationRequest{});
    // The answer is read right below, so the client must be updated first.
    Play();
    client.key = registered.Value().authToken;
    savedGame->ParseSave();  // there is none yet, so this creates a new account
    model::Hero& hero = savedGame->Account().AddHero("dwarf_male", "Tester", {});
    if (level > 1) hero.SetExperience(GameTables().levelingExperience.At(level));
    OpenShop();
  }

  void OpenShop() {
    savedGame->Account().SelectHero("dwarf_male");
    shop.emplace(*savedGame, payments, store, gates);
    rewards.emplace(client, *savedGame, *shop);
  }
  // Restarts as if the program had been killed: anything unsaved is lost.
  void Restart() {
    // Taken down in reverse order: the rewards were given the shop, and both were given the saved
    // game.
    rewards.reset();
    shop.reset();
    // Files, context and the client's key outlive the restart, so the same account continues at
    // the same time.
    savedGame = std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, files);
    savedGame->LoadLocalSave();
    savedGame->ParseSave();
    OpenShop();
  }
  void Play(int frames = 60) {
    for (int i = 0; i < frames; ++i) {
      client.Update();
      world.Frames();
      if (onFrame) onFrame();
    }
  }

  // The order matters: files need the folder, the client its server, and the saved game the
  // context and files.
  TestWorld world;
  TempFolder folder;
  engine::Settings settings{folder.path};
  engine::Files files{folder.path};
  TestContext context{GameTables()};
  server::Server real{engine::Files(folder.path / "server"), GameTables};
  FakeGameServer server;
  online::NetworkClient client{server};
  std::unique_ptr<model::SavedGame> savedGame =
      std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, files);
  app::Gates gates;
  shop::Payments payments;
  services::LocalStore store{{}, [](const std::string&) { return std::nullopt; }, {}};  // saves and sells nothing
  std::optional<shop::Shop> shop;
  std::optional<account::Rewards> rewards;
  std::function<void()> onFrame;
};
