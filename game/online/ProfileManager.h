#pragma once

namespace online {

// The player's account on the game server. A session is open while he plays.
class ProfileManager {
 public:
  void StartSession() { userLoggedIn = true; }
  void EndSession() { userLoggedIn = false; }
  bool UserLoggedIn() const { return userLoggedIn; }

 private:
  bool userLoggedIn = false;
};

}  // namespace online
