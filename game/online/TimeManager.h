#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "game/foundation/ModelItem.h"
#include "game/online/NtpTime.h"

namespace online {

// The game's clock. Uses the device's time until a time server has responded.
class TimeManager final : public engine::Clock, public engine::Listener {
 public:
  struct Server {
    std::string host;  // if empty, uses the device's clock and never contacts a server
    int port = 123;
  };
  explicit TimeManager(Server server);

  engine::DateTime Time() const override;  // UTC

  void Update(float delta);  // call every frame
  void SyncTime();           // asks the server for the time, unless it has responded within the last minute
  bool IsSyncing() const { return query.has_value(); }

  foundation::ModelItem<std::optional<online::NtpTime>> NtpTime;  // the last response; nullopt before the first one

 private:
  void TakeResponse();  // of the query that has ended

  const Server server;
  std::optional<engine::Operation<online::NtpTime>> query;  // to the server; nullopt while none is running
  float sinceLastAttempt;                                   // seconds; doesn't count while a query is running
  int initialAttempts = 0;                                  // those before the first response

  // The time is the same during a whole frame.
  mutable engine::DateTime cachedTime;
  mutable long cachedFrame = 0;  // the frame for which it was cached; 0 for none
};

}  // namespace online
