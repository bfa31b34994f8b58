#pragma once
#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "game/account/Rewards.h"
#include "game/app/Gates.h"
#include "game/model/account/Data.h"
#include "game/server/Server.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/GameTables.h"
#include "tests/support/Possessions.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"

// A dwarf whose account is on a game server, with everything that is needed to receive its rewards.
struct ServerAccountFixture : testing::Test {
  explicit ServerAccountFixture(int level = 1) {
    server.Answer = [this](const services::Request& request) { return real.Handle(request, context.now); };
    const auto registered = client.Send<online::RegistrationResponse>("registration", online::RegistrationRequest{});
    Play();
    client.Key = registered.Value().authToken;
    data->ParseSave();  // there is none yet, so this creates a new account
    model::Character& hero = data->Player().AddCharacter("dwarf_male", "Tester", {});
    if (level > 1) hero.SetExperience(GameTables().LevelingExperience.At(level));
    OpenShop();
  }

  void OpenShop() {
    data->Player().SelectCharacter("dwarf_male");
    constexpr int seed = 1;
    shop.emplace(*data, payments, store, gates, seed);
    rewards.emplace(client, *data, *shop);
  }
  // Restarts as if the program had been killed: anything unsaved is lost.
  void Restart() {
    rewards.reset();
    shop.reset();
    data = std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, files);
    data->LoadLocalSave();
    data->ParseSave();
    OpenShop();
  }
  void Play(int frames = 60) {
    for (int i = 0; i < frames; ++i) {
      client.Update();
      world.Frames();
      if (OnFrame) OnFrame();
    }
  }

  TestWorld world;
  TempFolder folder;
  engine::Settings settings{folder.path};
  engine::Files files{folder.path};
  TestContext context{GameTables()};
  server::Server real{engine::Files(folder.path / "server"), GameTables};
  FakeGameServer server;
  online::NetworkClient client{server};
  std::unique_ptr<model::Data> data =
      std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, files);
  app::Gates gates;
  shop::Payments payments;
  services::LocalStore store{{}, [](const std::string&) { return std::nullopt; }};  // saves nothing and sells nothing
  std::optional<shop::Shop> shop;
  std::optional<account::Rewards> rewards;
  std::function<void()> OnFrame;
};
