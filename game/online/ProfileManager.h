#pragma once
#include <optional>

#include "engine/core/Operation.h"
#include "game/online/PlayerRecords.h"
#include "services/Answer.h"

namespace online {

struct Registration {
  PlayerId player;
  std::string authToken;  // opens his sessions
};

// The player's account on the game server. A session is open while he plays. Answers come in a later frame.
class ProfileManager {
 public:
  static std::optional<PlayerId> Player();  // none before he has registered
  static void Keep(const Registration& registration);

  engine::Operation<Registration> Register();
  engine::Operation<> StartSession();
  engine::Operation<> Sync();
  void EndSession() { userLoggedIn = false; }
  bool UserLoggedIn() const { return userLoggedIn; }

  services::Answer Answer = services::Answer::Yes;  // there is no server yet, so it is ordered here

 private:
  template <class T>
  engine::Operation<T> Ask(T wanted);

  bool userLoggedIn = false;
};

}  // namespace online
