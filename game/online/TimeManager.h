#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "engine/core/Stopwatch.h"
#include "game/foundation/ModelItem.h"
#include "game/online/NtpTime.h"

namespace online {

// The game's clock: the time of a time server once it has answered, until then that of the device. It also measures how
// long the player has been playing. A pause of five minutes begins a new session.
class TimeManager final : public engine::Clock, public engine::Listener {
 public:
  struct Server {
    std::string host;  // none: the device's clock serves, and nothing leaves the machine
    int port = 123;
  };
  explicit TimeManager(Server server);

  engine::DateTime Time() const override;  // UTC
  int SessionTime() const;                 // in whole minutes

  void Update(float delta);  // each frame
  void SyncTime();           // asks the server, unless it answered within the last minute
  bool IsAsking() const { return query.has_value(); }
  void StartSession();
  void PauseSession();
  bool ContinueSession();  // false: the pause was so long that another has begun

  foundation::ModelItem<std::optional<online::NtpTime>> NtpTime;  // the last answer

 private:
  void UpdateTime();

  const Server server;
  std::optional<engine::Operation<online::NtpTime>> query;
  float timeUpdate;  // seconds since the last query ended
  int initialSyncTry = 0;

  mutable engine::DateTime dateTimeCache;
  mutable long currentTick = 0;  // the frame of the cached time

  engine::Stopwatch sessionStopWatch, pauseTime;
};

}  // namespace online
