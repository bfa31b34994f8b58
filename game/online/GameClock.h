#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "game/online/NtpTime.h"

namespace online {

// The game's clock. It follows a time server if there is one, and otherwise the game server. So all computers of a
// player have the same day. Until a server has responded, it shows the time of the device.
class GameClock final : public engine::Clock, public engine::Listener {
 public:
  struct Server {
    std::string host;  // if empty, there is no time server
    int port = 123;
  };
  explicit GameClock(Server server) : server(std::move(server)) {}

  engine::DateTime Time() const override;  // UTC; the same during a whole frame

  // Both ask the time server, without waiting for the response.
  void Update(float delta);  // call every frame; asks at the start of the game, and then regularly
  void SyncTime();           // call when a paused game continues
  bool IsSyncing() const { return query.has_value(); }  // whether a response is still to come

  // Call this with the time that the game server has sent. No-op if there is a time server.
  void FollowGameServer(engine::DateTime now);

  std::optional<NtpTime> serverTime;  // the last response; nullopt before the first one

 private:
  bool HasServer() const;
  void TakeResponse();

  const Server server;
  std::optional<engine::Operation<NtpTime>> query;  // nullopt while none is running
  float untilNextQuery = 0;                         // seconds
  int quickRetries = 10;                            // left; only used until the first response

  mutable engine::DateTime cachedTime;
  mutable long cachedFrame = -1;  // the frame of the cached time; -1 for none
};

}  // namespace online
