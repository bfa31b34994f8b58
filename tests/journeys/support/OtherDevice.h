/*
 * Acts as a second device of the same player: it starts a session on the server, keeps the key and
 * the save from the response, and sends the save back on leaving, with whatever the test has
 * changed in it.
 */
#pragma once
#include "engine/data/Json.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/model/save/Save.h"
#include "game/online/Messages.h"
#include "game/server/Server.h"

// The player on another device, where they continue with the save that the server has.
struct OtherDevice {
  // By default it takes the player of the running game, who must be known by then.
  explicit OtherDevice(server::Server& server,
                       const online::PlayerId& player = *app::App::Service<account::SaveSync>().Player())
      : server(server) {
    const online::SessionStartRequest request{.deviceInfo = {.uniqueId = "another"}, .playerId = player};
    const auto response = engine::FromWire<online::SessionStartResponse>(Ask("session", engine::ToWire(request)));
    // Later requests carry this key, so it is stored before anything else is asked.
    key = response.authToken;
    save = engine::FromJson<model::save::PlayerSave>(response.playerProfile.playerSave);
  }
  std::string Ask(const std::string& path, const std::string& body) {
    return server.Handle({.path = path, .body = body, .key = key, .id = "visit"}, engine::DateTime::UtcNow()).body;
  }
  void Leave() { Ask("session/end", engine::ToWire(online::SessionEndRequest{.playerSave = engine::ToJson(save)})); }

  // Only a reference, so the server has to outlive this device.
  server::Server& server;
  std::string key;
  model::save::PlayerSave save;
};
