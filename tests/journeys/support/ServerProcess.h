#pragma once
#include <sys/types.h>

#include <string>

#include "tests/support/TempFolder.h"

// A game server in a separate process, as somebody might run it for others. Keeps its port and folder when it is
// stopped and started again.
class ServerProcess {
 public:
  ServerProcess();
  ~ServerProcess() { Stop(); }

  void Start();  // returns once the server is listening
  void Stop();
  std::string Address() const { return "http://localhost:" + std::to_string(port); }

  const TempFolder folder;

 private:
  int port = 0;
  pid_t process = 0;
};
