#pragma once
#include "engine/core/Operation.h"
#include "game/online/PlayerRecords.h"

namespace online {

struct Registration {
  PlayerId player;
  std::string authToken;  // opens his sessions
};

enum class ServerAnswer { Yes, No, Never };

// The player's account on the game server. A session is open while he plays. Answers come in a later frame.
class ProfileManager {
 public:
  engine::Operation<Registration> Register();
  engine::Operation<> StartSession();
  engine::Operation<> Sync();
  void EndSession() { userLoggedIn = false; }
  bool UserLoggedIn() const { return userLoggedIn; }

  ServerAnswer Answer = ServerAnswer::Yes;  // there is no server yet, so it is ordered here

 private:
  template <class T>
  engine::Operation<T> Ask(T wanted);

  bool userLoggedIn = false;
};

}  // namespace online
