#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "game/online/NtpTime.h"

namespace online {

// The game's clock. It follows a time server. Until the server has responded, it shows the time of the device.
class GameClock final : public engine::Clock, public engine::Listener {
 public:
  struct Server {
    std::string host;  // if empty, there is no server
    int port = 123;
  };
  explicit GameClock(Server server) : server(std::move(server)) {}

  engine::DateTime Time() const override;  // UTC; the same during a whole frame

  // Both ask the server, without waiting for the response.
  void Update(float delta);  // call every frame; asks at the start of the game, and then regularly
  void SyncTime();           // call when a paused game continues
  bool IsSyncing() const { return query.has_value(); }  // whether a response is still to come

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
